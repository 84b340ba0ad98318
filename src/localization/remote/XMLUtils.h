#pragma once

#include <string_view>

namespace QLCore::Localization::Utils {

class XMLUtils {
public:
    XMLUtils() = delete;

    // Whether a text begins as XML does, and without a document type definition; one that does not is logged.
    // A table that breaks further on is found out when it is parsed.
    static bool IsXMLValid(std::string_view xmlText);
};

}
