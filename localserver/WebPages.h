#pragma once

#include "localserver/HttpService.h"

namespace LocalServer {

// The maker's pages for players, as the settings screen opens them in a browser: "/terms", "/privacy",
// "/privacy-delete" and "/support".
class WebPages {
public:
    WebPages();

    // Without a slash at its end.
    std::string Url() const { return _service.Url(); }

private:
    const HttpService _service;
};

}
