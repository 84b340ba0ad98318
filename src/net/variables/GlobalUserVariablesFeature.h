#pragma once

#include "net/variables/UserVariablesFeature.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

// User variables that all users of the server see.
class GlobalUserVariablesFeature final
    : public Vostra::VXCore::Gravelwing::Runtime::Scripts::GravelwingVariableFeatures::UserVariablesFeature {
public:
    // The feature is active while the caller holds the result.
    static Engine::Ref<GlobalUserVariablesFeature> Install(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::shared_ptr<const IUserVariableSerializer> serializer = {});

    GlobalUserVariablesFeature(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::shared_ptr<const IUserVariableSerializer> serializer);

private:
    bool ShouldSetVariable() const override;
    void EmitEvent(std::string_view slug, Engine::ByteView data) override;
};

}
