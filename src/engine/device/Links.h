#pragma once

#include "engine/core/Event.h"

#include <string>

namespace Engine {

// Opens web pages outside the game, and receives links that lead into it: Part<Links>().
class Links {
public:
    Links();

    // Shows a web page in the system's browser. Anything but an http or https address is refused with an
    // ArgumentError.
    void OpenWebPage(const std::string& address);

    // Sets the function that shows web pages, in place of the system's browser.
    void SetBrowser(Callback<void(const std::string& address)> browser) { _browser = std::move(browser); }

    // The link that started the game, or none.
    const std::string& StartLink() const { return _startLink; }

    void SetStartLink(std::string link) { _startLink = std::move(link); }

    // Raised when the player follows a link into the running game.
    EventPort<void(const std::string& link)>& Activated() { return _activated; }

    void Activate(const std::string& link) { _activated.Raise(link); }

private:
    Callback<void(const std::string&)> _browser;
    std::string _startLink;
    Event<void(const std::string&)> _activated;
};

}
