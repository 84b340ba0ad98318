#pragma once

#include "engine/core/Counted.h"
#include "social/news/NewsData.h"

namespace Quenlow::Zimbary::Gameplay::News {

// Follows the links of cards that stand in the world.
class InteractableOutdoorController : public Engine::Counted {
public:
    // Opens the web page to which the card leads. Links of other kinds do nothing.
    virtual void ProcessAction(const CardData& card);

private:
    static void HandleHttpsClick(const CardData& card);

    // Nothing opens the store's popups from here yet.
    static void HandleStoreClick(const std::string&) {}
};

}
