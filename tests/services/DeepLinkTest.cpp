#include "services/links/DeepLink.h"

#include "engine/device/Links.h"
#include "support/EngineTest.h"

namespace {

using namespace Quenlow::Zimbary::Gameplay::DeepLinks;
using Engine::Make;
using Engine::Ref;
using testing::ElementsAre;

std::string Describe(const std::optional<ADeepLinkEvent>& event) {
    if (!event)
        return "none";
    if (std::holds_alternative<DeepLinkSignOutEvent>(*event))
        return "sign out";
    const auto& source = std::get<DeepLinkReferralEvent>(*event).Source;
    if (!source)
        return "referral";
    if (const auto* url = std::get_if<ReferralSource::Url>(&source->Kind))
        return "referral by " + url->Uri.ToString();
    const auto& partner = std::get<ReferralSource::PartnerApp>(source->Kind);
    return "referral by " + Engine::ToText(partner.App) + " of " + partner.UserId.value_or("nobody");
}

class DeepLinkTest : public EngineTest {
protected:
    static Engine::Links& Links() { return Engine::Part<Engine::Links>(); }

    // Makes a link service that adds each event which it raises to the list.
    static Ref<DeepLink> Listen(std::vector<std::string>& events) {
        const auto service = Make<DeepLink>();
        service->SubscribeToActivated([&events](const auto& event) { events.push_back(Describe(event)); });
        return service;
    }
};

TEST_F(DeepLinkTest, ReadsLinksOfItsOwnScheme) {
    const std::vector<std::pair<std::string, std::string>> cases = {
        {"ql-zimbary:///sign-out", "sign out"},
        {"QL-Zimbary://any.host/sign-out?x=y", "sign out"},
        {"ql-zimbary:/sign-out", "sign out"},
        {"ql-zimbary:///settings", "none"},
        {"ql-zimbary:///Sign-Out", "none"},
        {"ql-zimbary:///referral", "referral"},
        {"ql-zimbary:///referral?source=mav-rix&userId=42", "referral by MavRix of 42"},
        {"ql-zimbary:///referral?userId=42&source=tessa-leaf", "referral by Tessaleaf of 42"},
        {"ql-zimbary:///referral?source=mav-rix", "referral by MavRix of nobody"},
        {"ql-zimbary:///referral?source=https://a.example/b?c=d", "referral by https://a.example/b?c=d"},
        {"ql-zimbary:///referral?source=https%3A%2F%2Fa.example", "referral"},
        {"ql-zimbary:///referral?source=", "referral"},
    };
    for (const auto& [link, event] : cases) {
        std::vector<std::string> events;
        const auto service = Listen(events);
        Links().Activate(link);
        EXPECT_THAT(events, ElementsAre(event)) << link;
    }
}

TEST_F(DeepLinkTest, RemembersTheLastLink) {
    Links().SetStartLink("ql-zimbary:///sign-out");
    std::vector<std::string> events;
    const auto service = Listen(events);
    EXPECT_THAT(events, ElementsAre("sign out"));

    // Links that are not the game's own change nothing.
    Links().Activate("https://a.example/referral");
    Links().Activate("no link");
    // A new subscription raises the last event again for all subscribers.
    const DeepLink::Handler second = [&](const auto&) { events.emplace_back("second"); };
    service->SubscribeToActivated(second);
    EXPECT_THAT(events, ElementsAre("sign out", "sign out", "second"));

    events.clear();
    service->UnsubscribeFromActivated(second);
    Links().Activate("ql-zimbary:///unknown");
    service->SubscribeToActivated(second);
    EXPECT_THAT(events, ElementsAre("none"));

    service->Dispose();
    Links().Activate("ql-zimbary:///sign-out");
    EXPECT_THAT(events, ElementsAre("none"));
}

}
