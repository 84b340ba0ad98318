#pragma once

#include "localserver/HttpService.h"

namespace LocalServer {

// The pages that the game opens in a browser: "/terms", "/privacy", "/privacy-delete" and "/support" for
// players, and "/store/apps/details", which stands for the page of any app in the store.
class WebPages {
public:
    WebPages();

    // The server's address, without a slash at its end.
    std::string Url() const { return _service.Url(); }

private:
    const HttpService _service;
};

}
