#pragma once

#include "engine/values/OrderedMap.h"
#include "engine/values/Uri.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

class UriExtensions {
public:
    UriExtensions() = delete;

    // The names and values of an address's query, exactly as they were written. Of values with the same name
    // the last counts. Without a query there is one pair of empty texts.
    static Engine::OrderedMap<std::string, std::string> ParseQueryString(const Engine::Uri& uri);
};

}
