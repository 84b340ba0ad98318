#pragma once

#include "net/transport/Feature.h"
#include "net/variables/VariablesFeature.h"

namespace Vostra::VXCore::Gravelwing::Runtime::Scripts::GravelwingVariableFeatures {

namespace Base = ::Multiplayer::Scripts::Server::GravelwingVariableFeatures;

// What the variables of a room and those of the whole server have in common: they are published and received
// as events.
class UserVariablesFeature : public Base::VariablesFeature,
                             public ::Multiplayer::Scripts::Server::GravelwingFeatures::Feature {
public:
    // Does nothing where nobody would see the variable. A value that cannot be written changes nothing,
    // neither here nor elsewhere.
    void SetVariable(std::string_view variableName, Base::Model::UserVariableValue variable) override;

    // Called with a user's id and all his variables when he loses them, on the thread that received it.
    void SetVariablesRemovedCallback(Engine::Callback<void(int, const VariableMap&)> callback);

protected:
    UserVariablesFeature(Engine::Ref<::Gravelwing::GravelwingClient> client,
        std::shared_ptr<const Base::IUserVariableSerializer> serializer, std::string eventSlug);

    // Whether somebody would see a variable now.
    virtual bool ShouldSetVariable() const = 0;
    virtual void EmitEvent(std::string_view slug, Engine::ByteView data) = 0;

    // What the server tells of variables.
    void Update(Engine::ByteView data);
    void UpdateMany(Engine::ByteView data);
    void Remove(Engine::ByteView data);
    void Transfer(Engine::ByteView data);

private:
    void RemoveVariables(int userId);

    const std::shared_ptr<const Base::IUserVariableSerializer> _serializer;
    const std::string _eventSlug;
    std::mutex _callbackLock;
    Engine::Callback<void(int, const VariableMap&)> _variablesRemovedCallback;
};

}
