#pragma once

#include "net/transport/Feature.h"
#include "net/variables/VariablesFeature.h"

namespace Vostra::VXCore::Gravelwing::Runtime::Scripts::GravelwingVariableFeatures {

namespace Base = ::Multiplayer::Scripts::Server::GravelwingVariableFeatures;

// Base of the features for room variables and server variables. Both publish and receive variables as events.
class UserVariablesFeature : public Base::VariablesFeature,
                             public ::Multiplayer::Scripts::Server::GravelwingFeatures::Feature {
public:
    // Does nothing while no other user could see the variable, or if the value cannot be written.
    void SetVariable(std::string_view variableName, Base::Model::UserVariableValue variable) override;

    // The callback receives a user's id and all variables of the user when they are removed. It runs on the
    // receiving thread.
    void SetVariablesRemovedCallback(Engine::Callback<void(int, const VariableMap&)> callback);

protected:
    UserVariablesFeature(Engine::Ref<::Gravelwing::GravelwingClient> client,
        std::shared_ptr<const Base::IUserVariableSerializer> serializer, std::string eventSlug);

    // Whether other users could see a variable now.
    virtual bool ShouldSetVariable() const = 0;
    virtual void EmitEvent(std::string_view slug, Engine::ByteView data) = 0;

    // Handles the server's event that sets one variable of a user.
    void Update(Engine::ByteView data);
    // Handles the server's event that sets several variables of a user.
    void UpdateMany(Engine::ByteView data);
    // Handles the server's event that removes all variables of a user.
    void Remove(Engine::ByteView data);
    // Handles the server's event that moves all variables from one user id to another.
    void Transfer(Engine::ByteView data);

private:
    void RemoveVariables(int userId);

    const std::shared_ptr<const Base::IUserVariableSerializer> _serializer;
    const std::string _eventSlug;
    std::mutex _callbackLock;
    Engine::Callback<void(int, const VariableMap&)> _variablesRemovedCallback;
};

}
