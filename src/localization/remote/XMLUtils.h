#pragma once

#include <string_view>

namespace QLCore::Localization::Utils {

class XMLUtils {
public:
    XMLUtils() = delete;

    // Whether a text begins like XML and has no document type definition. If not, an error is logged. The
    // rest of the text is checked only when it is parsed.
    static bool IsXMLValid(std::string_view xmlText);
};

}
