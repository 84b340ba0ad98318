/*
 * Reports a friendship request or the answer to it, built from a small parameters object.
 */
#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// Declared ahead because the event's constructor takes it, while its definition needs the enum
// nested in the event.
struct FriendshipStatusParameters;

// The player has asked for a friendship, or answered.
class FriendshipStatusEvent final : public BaseAnalyticsEvent {
public:
    enum class FriendshipRequestStatus { Accept = 0, Reject = 1, SendRequest = 2 };

    explicit FriendshipStatusEvent(const FriendshipStatusParameters& parameters);

    std::string Name() const override { return "friendship_status"; }
};

struct FriendshipStatusParameters {
    std::string FriendId;
    // The default is the enumerator with value 0, Accept, so a caller who sends a request or
    // rejects one must set this.
    FriendshipStatusEvent::FriendshipRequestStatus RequestStatus{};
};

inline FriendshipStatusEvent::FriendshipStatusEvent(const FriendshipStatusParameters& parameters) {
    Parameters.Add("friendID", parameters.FriendId);
    Parameters.Add("friendshipRequestStatus", Engine::ToText(parameters.RequestStatus));
}

}
