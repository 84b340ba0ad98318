#pragma once

#include "net/variables/UserVariablesFeature.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

// Variables that the users of the current room see. They are gone when the user leaves it.
class LocalUserVariablesFeature final
    : public Vostra::VXCore::Gravelwing::Runtime::Scripts::GravelwingVariableFeatures::UserVariablesFeature {
public:
    // It works for as long as the caller keeps it.
    static Engine::Ref<LocalUserVariablesFeature> Install(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::shared_ptr<const IUserVariableSerializer> serializer = {});

    LocalUserVariablesFeature(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::shared_ptr<const IUserVariableSerializer> serializer);

private:
    bool ShouldSetVariable() const override;
    void EmitEvent(std::string_view slug, Engine::ByteView data) override;
};

}
