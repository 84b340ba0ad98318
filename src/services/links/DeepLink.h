#pragma once

#include "engine/core/Event.h"
#include "engine/tasks/Disposable.h"
#include "engine/values/OrderedMap.h"
#include "engine/values/Uri.h"

#include <variant>

namespace Quenlow::Zimbary::Gameplay::DeepLinks {

// Apps of the same maker.
enum class PartnerApp { MavRix = 0, Tessaleaf = 1 };

// Where a player comes from.
struct ReferralSource {
    struct PartnerApp {
        DeepLinks::PartnerApp App;
        // Who the player is in that app, if it says so.
        std::optional<std::string> UserId;
    };

    struct Url {
        Engine::Uri Uri;
    };

    std::variant<PartnerApp, Url> Kind;
};

// The player wants to be signed out.
struct DeepLinkSignOutEvent {};

struct DeepLinkReferralEvent {
    // None if the link does not tell, or not in a way that can be read.
    std::optional<ReferralSource> Source;
};

using ADeepLinkEvent = std::variant<DeepLinkSignOutEvent, DeepLinkReferralEvent>;

// Reads the links that lead into the game: those with the scheme "ql-zimbary". The last one is remembered, so
// that the link that started the game reaches whoever listens later.
class DeepLink final : public Engine::Counted, public Engine::IDisposable {
public:
    // None for a link whose path means nothing here.
    using Handler = Engine::Callback<void(const std::optional<ADeepLinkEvent>&)>;

    DeepLink();
    void Dispose() override;

    // If an event is remembered, every handler hears it inside this call, the earlier ones once more.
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
