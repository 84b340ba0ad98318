#pragma once

#include "engine/core/Counted.h"
#include "social/news/NewsData.h"

namespace Quenlow::Zimbary::Gameplay::News {

// Handles clicks on cards in the world.
class InteractableOutdoorController : public Engine::Counted {
public:
    // Opens the web page that the card links to. Other kinds of links do nothing.
    virtual void ProcessAction(const CardData& card);

private:
    static void HandleHttpsClick(const CardData& card);

    // Store links are recognised but not supported yet.
    static void HandleStoreClick(const std::string&) {}
};

}
