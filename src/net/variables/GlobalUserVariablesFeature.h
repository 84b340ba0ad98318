#pragma once

#include "net/variables/UserVariablesFeature.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

// Variables that all users of the server see.
class GlobalUserVariablesFeature final
    : public Vostra::VXCore::Gravelwing::Runtime::Scripts::GravelwingVariableFeatures::UserVariablesFeature {
public:
    // It works for as long as the caller keeps it.
    static Engine::Ref<GlobalUserVariablesFeature> Install(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::shared_ptr<const IUserVariableSerializer> serializer = {});

    GlobalUserVariablesFeature(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::shared_ptr<const IUserVariableSerializer> serializer);

private:
    bool ShouldSetVariable() const override;
    void EmitEvent(std::string_view slug, Engine::ByteView data) override;
};

}
