/*
 * Compares a status text with the names of Inactive and Error, ignoring case, and falls back to
 * Active for everything else.
 */
#include "privateserver/api/PrivateServerMetadata.h"

#include "engine/values/Text.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::API::Data {

ActivityPublicationStatus PublicationStatusFrom(const std::string& text) {
    using enum ActivityPublicationStatus;
    for (const ActivityPublicationStatus status : {Inactive, Error}) {
        if (Engine::EqualsIgnoringCase(text, Engine::ToText(status)))
            return status;
    }
    return Active;
}

}
