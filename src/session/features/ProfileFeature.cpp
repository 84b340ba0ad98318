#include "session/features/ProfileFeature.h"

#include "engine/tasks/Waits.h"
#include "protocol/onboarding.pb.h"
#include "protocol/profile.pb.h"
#include "session/ProtobufExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Server::ServerBehaviour {

using namespace Engine;

namespace {

// In seconds.
constexpr double ReplyTimeout = 10;

// Waits for a reply. If the server does not answer in time, throws IoError, whose message is the key of a
// localised text.
template <class Response>
Task<Response> WithTimeout(Task<Response> request) {
    const CancellationToken limit = CancelledAfter(ReplyTimeout);
    try {
        co_return co_await AttachToken(request, limit);
    } catch (const CancelledError&) {
        if (!limit.IsCancelled())
            throw;
    }
    throw IoError("ConnectionFailMessageKey");
}

// The message of the failure, or an empty text after a success.
template <class Response>
Task<std::string> FailureMessageOf(Task<Response> request) {
    try {
        co_await WithTimeout(request);
        co_return "";
    } catch (const CancelledError&) {
        throw;
    } catch (...) {
        co_return MessageOf(std::current_exception());
    }
}

}

ProfileFeature::ProfileFeature(Ref<IServer> server)
    : Feature(std::move(server)) {}

void ProfileFeature::SendLegalInfoAgreement(bool personalizedAdsAgreed) const {
    Generated::UpdateLegalInfoAgreement message;
    message.set_personalizedadsagreement(personalizedAdsAgreed);
    SendToRoom(EventKeys::UpdateLegalInfoAgreement, message);
}

Task<> ProfileFeature::CreateInitialProfile(
    ProfileSystem::Dna dna, std::vector<int> equippedItems, std::string nickname) const {
    Generated::CompleteOnboardingRequest request;
    *request.mutable_dna() = ProtobufExtensions::ToProtobuf(dna);
    request.set_nickname(nickname);
    request.mutable_equippeditems()->Add(equippedItems.begin(), equippedItems.end());
    co_await WithTimeout(_server->SendRoomRequest<Generated::CompleteOnboardingResponse>(
        EventKeys::CompleteOnboarding, request));
}

Task<std::string> ProfileFeature::CheckIsValidNickname(std::string nickname) const {
    Generated::CheckNicknameRequest request;
    request.set_nickname(nickname);
    return FailureMessageOf(
        _server->SendRoomRequest<Generated::CheckNicknameResponse>(EventKeys::CheckNickname, request));
}

Task<std::string> ProfileFeature::UpdateRoleNickname(std::string roleNickname) const {
    Generated::UpdateRoleNicknameRequest request;
    request.set_rolenickname(roleNickname);
    return FailureMessageOf(_server->SendRoomRequest<Generated::UpdateRoleNicknameResponse>(
        EventKeys::UpdateRoleNickname, request));
}

}
