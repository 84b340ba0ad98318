/*
 * Splits a URL's query into names and values, at each & and at the first = of a part.
 */
#include "foundation/values/UriExtensions.h"

#include "engine/values/Text.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Extensions {

Engine::OrderedMap<std::string, std::string> UriExtensions::ParseQueryString(const Engine::Uri& uri) {
    std::string_view query = uri.Query();
    if (query.starts_with('?'))
        query.remove_prefix(1);
    Engine::OrderedMap<std::string, std::string> values;
    for (const std::string& part : Engine::Split(query, "&")) {
        // Without =, find gives npos and min turns it into the length. So a=b=c gives a and b=c,
        // while a alone gives a and an empty value.
        const std::size_t end = std::min(part.find('='), part.size());
        values.Set(part.substr(0, end), end == part.size() ? "" : part.substr(end + 1));
    }
    return values;
}

}
