#include "content/Settings.h"

#include "content/sounds/Sounds.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "world/configuration/GlobalAudios.h"
#include "world/entities/EntitySystemSettings.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

namespace {

Ref<Configuration::NetworkingConfiguration> Networking() {
    const auto networking = Make<Configuration::NetworkingConfiguration>();
    networking->_protocolVersion = "1.0.0";
    return networking;
}

Ref<Configuration::GlobalAudios> Audios() {
    const auto audios = Make<Configuration::GlobalAudios>();
    audios->_grabHoldableClickAudio = Ref(&AssetOf(BuildClick));
    audios->_releaseHoldableClickAudio = Ref(&AssetOf(BuildPop));
    audios->_slotInteractClickAudio = Ref(&AssetOf(BuildClick));
    return audios;
}

}

void BuildSettings(Configuration::Settings& settings) {
    settings._configurationSections = {Networking(), Audios(), Make<Entities::EntitySystemSettings>()};
}

}
