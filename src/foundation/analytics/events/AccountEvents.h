#pragma once

#include "foundation/analytics/AnalyticsExtensions.h"
#include "foundation/analytics/events/AccountParameters.h"
#include "foundation/analytics/events/DefaultEvent.h"

namespace Vostra::VXCore::Analytics::DefaultEvents {

class OpenEvent final : public DefaultEvent<DefaultEventsTypes::OpenEvent> {
public:
    explicit OpenEvent(bool isWarm) {
        Parameters.Add("isWarm", AnalyticsExtensions::BooleanToParameterString(isWarm));
    }

    std::string Name() const override { return "open"; }
};

class SignUpEvent final : public DefaultEvent<DefaultEventsTypes::SignUpEvent> {
public:
    SignUpEvent(bool success, AccountFailure::Reason failureReason) {
        Parameters.Add("success", AnalyticsExtensions::BooleanToParameterString(success));
        if (!success)
            Parameters.Add("failureReason", AccountFailure::EnumToString(failureReason));
    }

    std::string Name() const override { return "sign_up"; }
};

class SignOutEvent final : public DefaultEvent<DefaultEventsTypes::SignOutEvent> {
public:
    std::string Name() const override { return "sign_out"; }
};

class LinkCredentialsEvent final : public DefaultEvent<DefaultEventsTypes::LinkCredentialsEvent> {
public:
    // Unlike SignUpEvent, it has a failureReason even on success: None.
    LinkCredentialsEvent(
        CredentialType::Type credentialType, bool success, AccountFailure::Reason failureReason) {
        Parameters.Add("credentialType", CredentialType::EnumToString(credentialType));
        Parameters.Add("success", AnalyticsExtensions::BooleanToParameterString(success));
        Parameters.Add("failureReason", AccountFailure::EnumToString(failureReason));
    }

    std::string Name() const override { return "link_credentials"; }
};

}
