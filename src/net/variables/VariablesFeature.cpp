/*
 * Stores variables by user id and name, and tells the subscribers of a name about new values. One
 * mutex guards both the values and the handler lists. Lookups return copies, so no reference into
 * the maps outlives the lock. A value is stored before its handlers run, so a handler that queries
 * the variable finds it already updated.
 */
#include "net/variables/VariablesFeature.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

using Model::UserVariableValue;

void VariablesFeature::PutVariable(int userId, std::string_view variableName, UserVariableValue data) {
    const std::lock_guard lock(_lock);
    VisibleVariables[userId].Set(std::string(variableName), std::move(data));
}

void VariablesFeature::PutVariableAndTriggerHandlers(const UserVariable& variable) {
    PutVariable(variable.UserId, variable.Key, variable.Data);
    // PutVariable has released the lock by now; a std::mutex must not be locked twice by one
    // thread.
    std::unique_lock lock(_lock);
    const auto found = VariableHandlers.find(variable.Key);
    if (found == VariableHandlers.end())
        return;
    // This shared reference keeps the handler list alive once the lock is released.
    const std::shared_ptr<Handlers> handlers = found->second;
    lock.unlock();
    handlers->Raise(variable.UserId, variable.Data);
}

VariablesFeature::VariableMap VariablesFeature::VariablesOf(int userId) const {
    const std::lock_guard lock(_lock);
    return VisibleVariables.ValueOr(userId, {});
}

std::optional<VariablesFeature::VariableMap> VariablesFeature::TakeVariables(int userId) {
    const std::lock_guard lock(_lock);
    return VisibleVariables.Take(userId);
}

void VariablesFeature::ClearVariables() {
    const std::lock_guard lock(_lock);
    VisibleVariables.Clear();
}

Gravelwing::Util::DisposeAction VariablesFeature::Subscribe(
    std::string_view variableName, Engine::Callback<void(int, const UserVariableValue&)> handler) {
    const std::lock_guard lock(_lock);
    std::shared_ptr<Handlers>& handlers = VariableHandlers[std::string(variableName)];
    if (!handlers)
        handlers = std::make_shared<Handlers>();
    handlers->Subscribe(handler);
    // The action owns a share of the handler list and doesn't refer to this feature, so it can
    // outlive it.
    return Gravelwing::Util::DisposeAction([handlers, handler] { handlers->Unsubscribe(handler); });
}

std::optional<UserVariableValue> VariablesFeature::Find(int userId, std::string_view variableName) const {
    const std::lock_guard lock(_lock);
    const VariableMap* variables = VisibleVariables.Find(userId);
    const UserVariableValue* value = variables ? variables->Find(variableName) : nullptr;
    return value ? std::optional(*value) : std::nullopt;
}

}
