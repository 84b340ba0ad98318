/*
 * Keeps the local store of variables in step with the server. A local change is serialized, stored
 * and emitted as an event; a received event is decoded, stored and passed to the handlers of the
 * variable's name. Remove and Transfer both end in RemoveVariables, which empties the user's entry
 * before the callback hears of it. The base class locks the store, and the lock here guards only
 * the callback.
 */
#include "net/variables/UserVariablesFeature.h"

#include "net/transport/BigEndian.h"

namespace Vostra::VXCore::Gravelwing::Runtime::Scripts::GravelwingVariableFeatures {

using Base::UserVariable;
using ::Gravelwing::BigEndianBinaryReader;

UserVariablesFeature::UserVariablesFeature(Engine::Ref<::Gravelwing::GravelwingClient> client,
    std::shared_ptr<const Base::IUserVariableSerializer> serializer, std::string eventSlug)
    : VariablesFeature(std::move(client))
    , _serializer(
          serializer ? std::move(serializer) : std::make_shared<Base::DefaultUserVariableSerializer>())
    , _eventSlug(std::move(eventSlug)) {}

void UserVariablesFeature::SetVariable(
    std::string_view variableName, Base::Model::UserVariableValue variable) {
    const std::optional<int> localUser = Client->PlayerId();
    if (!localUser || !ShouldSetVariable())
        return;
    // Serialized before anything is stored, so a value that cannot be written changes nothing
    // locally either.
    const Engine::Bytes data =
        UserVariable{*localUser, std::string(variableName), variable}.Serialize(*_serializer);
    if (data.empty())
        return;
    // Stores without raising the handlers, unlike the paths for received events.
    PutVariable(*localUser, variableName, std::move(variable));
    EmitEvent(_eventSlug, data);
}

void UserVariablesFeature::SetVariablesRemovedCallback(
    Engine::Callback<void(int, const VariableMap&)> callback) {
    const std::lock_guard lock(_callbackLock);
    _variablesRemovedCallback = std::move(callback);
}

void UserVariablesFeature::Update(Engine::ByteView data) {
    PutVariableAndTriggerHandlers(UserVariable::Deserialize(data, *_serializer));
}

void UserVariablesFeature::UpdateMany(Engine::ByteView data) {
    for (const UserVariable& variable : UserVariable::DeserializeMultiple(data, *_serializer))
        PutVariableAndTriggerHandlers(variable);
}

void UserVariablesFeature::Remove(Engine::ByteView data) {
    RemoveVariables(BigEndianBinaryReader(data).ReadInt32());
}

void UserVariablesFeature::Transfer(Engine::ByteView data) {
    BigEndianBinaryReader reader(data);
    const int from = reader.ReadInt32();
    const int to = reader.ReadInt32();
    // Otherwise the removal at the end would delete the variables that were just transferred.
    if (from == to)
        return;
    // Loops over a copy, so handlers may change the store meanwhile.
    for (const auto& [name, value] : VariablesOf(from))
        PutVariableAndTriggerHandlers({to, name, value});
    RemoveVariables(from);
}

void UserVariablesFeature::RemoveVariables(int userId) {
    const std::optional<VariableMap> removed = TakeVariables(userId);
    std::unique_lock lock(_callbackLock);
    // Copied under the lock and called after it is released, so the callback may replace itself
    // without a deadlock.
    const auto callback = _variablesRemovedCallback;
    lock.unlock();
    if (removed && callback)
        callback(userId, *removed);
}

}
