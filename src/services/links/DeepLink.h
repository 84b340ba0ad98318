#pragma once

#include "engine/core/Event.h"
#include "engine/tasks/Disposable.h"
#include "engine/values/OrderedMap.h"
#include "engine/values/Uri.h"

#include <variant>

namespace Quenlow::Zimbary::Gameplay::DeepLinks {

// Apps by the same publisher.
enum class PartnerApp { MavRix = 0, Tessaleaf = 1 };

// What led the player to the game.
struct ReferralSource {
    struct PartnerApp {
        DeepLinks::PartnerApp App;
        // The player's id in that app, if the link contains it.
        std::optional<std::string> UserId;
    };

    struct Url {
        Engine::Uri Uri;
    };

    std::variant<PartnerApp, Url> Kind;
};

// Requests that the player is signed out.
struct DeepLinkSignOutEvent {};

struct DeepLinkReferralEvent {
    // None if the link has no source, or an unreadable one.
    std::optional<ReferralSource> Source;
};

using ADeepLinkEvent = std::variant<DeepLinkSignOutEvent, DeepLinkReferralEvent>;

// Parses links with the scheme "ql-zimbary", which open the game. The last event is stored, so that later
// subscribers also get the link that started the game.
class DeepLink final : public Engine::Counted, public Engine::IDisposable {
public:
    // Receives none for a link whose path is unknown.
    using Handler = Engine::Callback<void(const std::optional<ADeepLinkEvent>&)>;

    DeepLink();
    void Dispose() override;

    // If an event is stored, this call raises it for all handlers, also for those that have had it before.
    void SubscribeToActivated(const Handler& handler);
    void UnsubscribeFromActivated(const Handler& handler);

private:
    using Query = Engine::OrderedMap<std::string, std::string>;

    void OnDeepLinkActivated(const std::string& url);
    static bool IsValidAuthority(const Engine::Uri& uri);
    static std::optional<ReferralSource> ParseSource(const Query& query);
    static std::optional<std::string> GetUserId(const Query& query);

    Engine::Event<void(const std::optional<ADeepLinkEvent>&)> ActivatedInternal;
    std::optional<ADeepLinkEvent> _last;
};

}
