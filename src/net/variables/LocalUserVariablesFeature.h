#pragma once

#include "net/variables/UserVariablesFeature.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

// User variables that the users in the same room see. They are cleared when the user leaves the room.
class LocalUserVariablesFeature final
    : public Vostra::VXCore::Gravelwing::Runtime::Scripts::GravelwingVariableFeatures::UserVariablesFeature {
public:
    // The feature is active while the caller holds the result.
    static Engine::Ref<LocalUserVariablesFeature> Install(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::shared_ptr<const IUserVariableSerializer> serializer = {});

    LocalUserVariablesFeature(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::shared_ptr<const IUserVariableSerializer> serializer);

private:
    bool ShouldSetVariable() const override;
    void EmitEvent(std::string_view slug, Engine::ByteView data) override;
};

}
