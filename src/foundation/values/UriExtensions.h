#pragma once

#include "engine/values/OrderedMap.h"
#include "engine/values/Uri.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

class UriExtensions {
public:
    UriExtensions() = delete;

    // The parameters of a URL's query, without decoding. Of several with the same name, the last one counts.
    // Without a query, the result has one entry with an empty name and value.
    static Engine::OrderedMap<std::string, std::string> ParseQueryString(const Engine::Uri& uri);
};

}
