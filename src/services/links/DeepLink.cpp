/*
 * Turns links that the device hands to the game into typed events and passes them to subscribers.
 * The constructor subscribes to new links and then sends the start link down the same path, so
 * both are checked, parsed, stored in _last and raised alike. Subscribers that come later are
 * served from _last. Dispose ends the subscription that the constructor made with the links
 * service.
 */
#include "services/links/DeepLink.h"

#include "engine/core/Runtime.h"
#include "engine/device/Links.h"
#include "foundation/values/UriExtensions.h"

namespace Quenlow::Zimbary::Gameplay::DeepLinks {

using Engine::Links;
using Engine::Part;
using Engine::Uri;

DeepLink::DeepLink() {
    auto& links = Part<Links>();
    links.Activated().Subscribe(this, &DeepLink::OnDeepLinkActivated);
    OnDeepLinkActivated(links.StartLink());
}

void DeepLink::Dispose() {
    Part<Links>().Activated().Unsubscribe(this, &DeepLink::OnDeepLinkActivated);
}

void DeepLink::SubscribeToActivated(const Handler& handler) {
    ActivatedInternal.Subscribe(handler);
    // Copied, because a handler may activate another link.
    if (const std::optional<ADeepLinkEvent> last = _last)
        ActivatedInternal.Raise(last);
}

void DeepLink::UnsubscribeFromActivated(const Handler& handler) {
    ActivatedInternal.Unsubscribe(handler);
}

void DeepLink::OnDeepLinkActivated(const std::string& url) {
    const std::optional<Uri> uri = Uri::TryParse(url);
    // A malformed or foreign link ends here, before _last changes, so the earlier event stays
    // available.
    if (!uri || !IsValidAuthority(*uri))
        return;
    const Query query = Utils::Extensions::UriExtensions::ParseQueryString(*uri);
    std::optional<ADeepLinkEvent> event;
    if (uri->Path() == "/sign-out")
        event = DeepLinkSignOutEvent();
    else if (uri->Path() == "/referral")
        event = DeepLinkReferralEvent{ParseSource(query)};
    // An unknown path overwrites the earlier event with none, so later subscribers get nothing
    // until a known link arrives.
    _last = event;
    ActivatedInternal.Raise(event);
}

bool DeepLink::IsValidAuthority(const Uri& uri) {
    return uri.Scheme() == "ql-zimbary";
}

std::optional<ReferralSource> DeepLink::ParseSource(const Query& query) {
    const std::string* source = query.Find("source");
    if (!source)
        return {};
    if (*source == "mav-rix")
        return ReferralSource{ReferralSource::PartnerApp{PartnerApp::MavRix, GetUserId(query)}};
    if (*source == "tessa-leaf")
        return ReferralSource{ReferralSource::PartnerApp{PartnerApp::Tessaleaf, GetUserId(query)}};
    // Other sources must be absolute addresses: a bare word such as "friends" has no scheme and
    // gives none.
    const std::optional<Uri> uri = Uri::TryParse(*source);
    if (!uri || !uri->IsAbsolute())
        return {};
    return ReferralSource{ReferralSource::Url{*uri}};
}

std::optional<std::string> DeepLink::GetUserId(const Query& query) {
    const std::string* userId = query.Find("userId");
    return userId ? std::optional(*userId) : std::nullopt;
}

}
