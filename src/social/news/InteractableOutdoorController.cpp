/*
 * Decides what a click on a card does from the part of its link before the first colon. An unknown
 * kind is ignored silently, while a known kind with an unsuitable link is logged.
 */
#include "social/news/InteractableOutdoorController.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/Links.h"
#include "engine/values/Text.h"

namespace Quenlow::Zimbary::Gameplay::News {

namespace {

// The card type by its name, in upper or lower case, or by its number.
std::optional<CardType> TypeOf(const std::string& kind) {
    for (const CardType type : {CardType::https, CardType::store}) {
        if (Engine::EqualsIgnoringCase(kind, Engine::EnumeratorName(type)))
            return type;
    }
    // Any number is accepted, even one without an enumerator: "7" gives a type that matches no
    // branch in ProcessAction and ends in the log.
    if (const std::optional<int> number = Engine::TryParse<int>(kind))
        return static_cast<CardType>(*number);
    return {};
}

bool IsSecurePage(const std::string& url) {
    return Engine::ToLower(url).starts_with("https://");
}

}

void InteractableOutdoorController::ProcessAction(const CardData& card) {
    const std::vector<std::string> parts = Engine::Split(card.url, ":");
    const std::optional<CardType> type = TypeOf(parts.front());
    if (!type)
        return;
    // The type alone is not enough, since "0:page" also counts as https. Only a link that really
    // starts with the secure scheme is opened.
    if (type == CardType::https && IsSecurePage(card.url))
        HandleHttpsClick(card);
    else if (type == CardType::store)
        HandleStoreClick(parts.size() > 1 ? Engine::ToLower(parts[1]) : std::string());
    else
        Engine::Log::Error(
            "[InfluencerNewsOutdoorController:ProcessAction()] -> News Card has a bad url " + card.url);
}

void InteractableOutdoorController::HandleHttpsClick(const CardData& card) {
    Engine::Part<Engine::Links>().OpenWebPage(card.url);
}

}
