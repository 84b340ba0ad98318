/*
 * Reports what players do with private servers: creating one, entering one, and sending or
 * accepting an invitation. Entering adds a theme parameter; the other events add none and are told
 * apart by their names. Each event is complete once constructed.
 */
#pragma once

#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent::PrivateServer {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The player is on a private server with this theme.
class EnteredPrivateServerEvent final : public BaseAnalyticsEvent {
public:
    explicit EnteredPrivateServerEvent(std::int32_t serverThemeId) {
        using Vostra::VXCore::Analytics::AnalyticsExtensions;
        Parameters.Add("theme", AnalyticsExtensions::IntToParameterString(serverThemeId));
    }

    std::string Name() const override { return "entered_private_server"; }
};

// The reported name puts the verb first, unlike the class name and the invitation events, so it
// can't be derived from the class.
class PrivateServerCreatedEvent final : public BaseAnalyticsEvent {
public:
    std::string Name() const override { return "created_private_server"; }
};

class PrivateServerInvitationAcceptedEvent final : public BaseAnalyticsEvent {
public:
    std::string Name() const override { return "private_server_invitation_accepted"; }
};

// Carries no id of the invited player or the server, so it can't be matched here to a
// PrivateServerInvitationAcceptedEvent.
class PrivateServerInvitationSentEvent final : public BaseAnalyticsEvent {
public:
    std::string Name() const override { return "private_server_invitation_sent"; }
};

}
