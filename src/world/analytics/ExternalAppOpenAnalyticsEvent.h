#pragma once

#include "foundation/analytics/BaseAnalyticsEvent.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::BaseAnalyticsEvent;

// The player follows a link to another app. The code that opens the link calls Finish once it is known what
// was opened.
class ExternalAppOpenAnalyticsEvent final : public BaseAnalyticsEvent {
public:
    ExternalAppOpenAnalyticsEvent(std::string origin, std::string app)
        : _origin(std::move(origin))
        , _app(std::move(app)) {}

    void SetOpenType(std::string openType) { _openType = std::move(openType); }

    // Fills the parameters.
    void Finish() {
        Parameters.Set("openType", _openType);
        Parameters.Set("origin", _origin);
        Parameters.Set("externalAppName", _app);
    }

    std::string Name() const override { return "external_app_open"; }

private:
    std::string _openType;
    std::string _origin;
    std::string _app;
};

}
