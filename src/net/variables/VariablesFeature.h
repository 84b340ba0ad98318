#pragma once

#include "engine/core/Log.h"
#include "engine/values/Format.h"
#include "engine/values/OrderedMap.h"
#include "net/Subscription.h"
#include "net/transport/GravelwingClient.h"
#include "net/variables/DisposeAction.h"
#include "net/variables/UserVariable.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

// The result of a query for a variable. T is one of the VariableOf classes.
template <class T>
struct VariableResult {
    struct Found {
        T Value;
    };

    struct WrongType {};

    struct Inexistent {};

    std::variant<Inexistent, WrongType, Found> Outcome;
};

// The variables that users publish on a connection: small named values that other users see.
class VariablesFeature : public Engine::Counted {
public:
    using VariableMap = Engine::OrderedMap<std::string, Model::UserVariableValue>;

    // Calls the handler with the user's id and the value when any user's variable of this name changes, on
    // the receiving thread. A value that is not a T is logged as an error instead. The subscription ends when
    // the result is disposed.
    template <class T>
    Gravelwing::Util::DisposeAction OnVariableChange(
        std::string_view variableName, const Engine::Callback<void(int, const T&)>& handler) {
        return Subscribe(variableName, [name = std::string(variableName), call = MakeWeakCallback(handler)](
                                           int userId, const Model::UserVariableValue& value) {
            if (const auto* typed = dynamic_cast<const T*>(value.get()))
                call(userId, *typed);
            else
                Engine::Log::Error(Engine::Format("Wrong type for variable {0}: {1}", name, value));
        });
    }

    template <class T>
    VariableResult<T> GetVariable(int userId, std::string_view variableName) const {
        const std::optional<Model::UserVariableValue> value = Find(userId, variableName);
        if (!value)
            return {};
        if (const auto* typed = dynamic_cast<const T*>(value->get()))
            return {typename VariableResult<T>::Found{*typed}};
        return {typename VariableResult<T>::WrongType()};
    }

    // The variable of the local user.
    template <class T>
    VariableResult<T> GetVariable(std::string_view variableName) const {
        const std::optional<int> localUser = Client->PlayerId();
        return localUser ? GetVariable<T>(*localUser, variableName) : VariableResult<T>();
    }

    // Returns the value of a user's variable, or the default if it is missing or has another type. Without a
    // user id, the local user's.
    template <Model::VariableContent T>
    T GetOrDefault(std::optional<int> userId, std::string_view variableName, T defaultValue) const {
        using Variable = Model::VariableOf<T>;
        const VariableResult<Variable> result =
            userId ? GetVariable<Variable>(*userId, variableName) : GetVariable<Variable>(variableName);
        const auto* found = std::get_if<typename VariableResult<Variable>::Found>(&result.Outcome);
        return found ? found->Value.Value : std::move(defaultValue);
    }

    // Sets a variable of the local user and publishes it.
    virtual void SetVariable(std::string_view variableName, Model::UserVariableValue variable) = 0;

    void PutVariable(int userId, std::string_view variableName, Model::UserVariableValue data);
    void PutVariableAndTriggerHandlers(const UserVariable& variable);

protected:
    using Handlers = Engine::SharedEvent<void(int, const Model::UserVariableValue&)>;

    explicit VariablesFeature(Engine::Ref<Gravelwing::GravelwingClient> client)
        : Client(std::move(client)) {}

    VariableMap VariablesOf(int userId) const;
    // Removes and returns all variables of a user.
    std::optional<VariableMap> TakeVariables(int userId);
    void ClearVariables();

    const Engine::Ref<Gravelwing::GravelwingClient> Client;

private:
    Gravelwing::Util::DisposeAction Subscribe(
        std::string_view variableName, Engine::Callback<void(int, const Model::UserVariableValue&)> handler);
    std::optional<Model::UserVariableValue> Find(int userId, std::string_view variableName) const;

    // Guards the two maps. Never held while handlers run.
    mutable std::mutex _lock;
    Engine::OrderedMap<int, VariableMap> VisibleVariables;
    std::map<std::string, std::shared_ptr<Handlers>, std::less<>> VariableHandlers;
};

}
