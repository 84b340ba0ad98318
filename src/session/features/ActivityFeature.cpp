#include "session/features/ActivityFeature.h"

#include "protocol/MapField.h"
#include "session/ProtobufExtensions.h"
#include "world/entities/messages/ActivityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Entities::EntityId;
using Entities::Messages::ActivityMessage;

namespace {

// Throws FormatError if the pay is missing, since the job would look unpaid.
ActivityFeature::ActivityDescription ToValue(const Generated::TimedActivityDescription& description) {
    if (!description.has_rewardperminute())
        throw FormatError("The description of a job does not tell what it pays.");
    return {ProtobufExtensions::ToValue(description.rewardperminute()), description.maxminutes()};
}

}

ActivityFeature::ActivityFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    OnRoom(EventKeys::ActivityStartedNotification, &ActivityFeature::OnStarted);
    OnRoom(EventKeys::ActivityStatuses, &ActivityFeature::OnStatuses);
    OnRoom(EventKeys::ActivityEndedNotification, &ActivityFeature::OnEnded);
}

void ActivityFeature::OnStarted(const Generated::ActivityStartedNotification& notification) {
    const Generated::TimedActivityDescription& description = notification.description();
    Dispatch<ActivityMessage>(EntityId(notification.entityid()),
        ProtobufExtensions::ToValue(description.activityid()),
        ActivityMessage::ActivityDetails{
            ToValue(description), notification.starttimestamp(), notification.expectedendtimestamp()});
}

void ActivityFeature::OnStatuses(const Generated::ActivityStatuses& statuses) {
    for (const auto& [entity, activity] : ToOrderedMap(statuses.statuses()))
        Dispatch<ActivityMessage>(EntityId(entity), ProtobufExtensions::ToValue(activity));
}

void ActivityFeature::OnEnded(const Generated::ActivityEndedNotification& notification) {
    Dispatch<ActivityMessage>(EntityId(notification.entityid()), std::nullopt);
}

Task<ActivityFeature::ActivityDescription> ActivityFeature::DescribeActivity(ActivityId activity) const {
    Generated::ActivityDescriptionRequest request;
    request.set_activityid(ProtobufExtensions::ToProtobuf(activity));
    const auto reply = co_await _server->SendRoomRequest<Generated::ActivityDescriptionResponse>(
        EventKeys::ActivityDescription, request);
    co_return ToValue(reply.description());
}

void ActivityFeature::SendChangeActivity(std::optional<ActivityId> activity) const {
    (activity ? StartActivity(*activity) : EndActivity()).Forget();
}

Task<> ActivityFeature::StartActivity(ActivityId activity) const {
    Generated::StartActivityRequest request;
    request.set_activityid(ProtobufExtensions::ToProtobuf(activity));
    co_await _server->SendRoomRequest<Generated::StartActivityResponse>(EventKeys::StartActivity, request);
}

Task<> ActivityFeature::EndActivity() const {
    const auto reply = co_await _server->SendRoomRequest<Generated::EndActivityResponse>(
        EventKeys::EndActivity, Generated::EndActivityRequest());
    if (!reply.has_reward())
        throw FormatError("The end of a job does not tell what it has paid.");
    const Ref<ProfileSystem::PrivateProfile> profile = _profileService->Profile();
    profile->SetWallet(profile->Wallet() + ProtobufExtensions::ToValue(reply.reward()));
}

}
