#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// An XML document with the structure of the game's data: a root, and below it elements with attributes and
// text.
struct XmlDocument {
    struct Element {
        std::string Name;
        std::map<std::string, std::string, std::less<>> Attributes;
        // All text inside, also that of deeper elements.
        std::string Text;

        // The attribute's value, or an empty text.
        std::string Attribute(std::string_view name) const;
    };

    std::string Root;
    std::vector<Element> Elements;

    // The text of the first element of this name, or an empty one.
    std::string TextOf(std::string_view name) const;
};

// Reads a document. Throws FormatError if it is not well-formed.
XmlDocument ParseXml(std::string_view text);

// Whether the first markup of the text is valid XML and not a document type definition. The rest of the text
// is not checked. A blank text counts as valid.
bool BeginsAsXml(std::string_view text);

}
