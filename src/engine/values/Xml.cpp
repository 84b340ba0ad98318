/*
 * Reads XML with the expat library, which calls back into this code as it meets markup. ParseXml
 * collects a document through Begin, Add and End, which share a Reading as the parser's user data.
 * BeginsAsXml instead stops the parser at the first markup and reports which kind of handler was
 * reached.
 */
#include "engine/values/Xml.h"

#include "engine/values/Text.h"

#include <expat.h>
#include <memory>

namespace Engine {

namespace {

using Parser = std::unique_ptr<std::remove_pointer_t<XML_Parser>, decltype(&XML_ParserFree)>;

// A parser that reads UTF-8, whatever encoding the document declares.
template <class T>
Parser MakeParser(T& user) {
    Parser parser(XML_ParserCreate("UTF-8"), &XML_ParserFree);
    // The parser keeps this pointer, so the object must stay in place for as long as the parser is
    // used.
    XML_SetUserData(parser.get(), &user);
    return parser;
}

bool Parse(const Parser& parser, std::string_view text) {
    // Expat takes the length as an int.
    if (text.size() > static_cast<std::size_t>(std::numeric_limits<int>::max()))
        throw FormatError("The document is too long.");
    // The last argument marks the text as complete, so an unclosed element is an error.
    return XML_Parse(parser.get(), text.data(), static_cast<int>(text.size()), true) == XML_STATUS_OK;
}

// Depth counts the open elements: 0 outside the root, 1 directly in it, more inside one of its
// elements.
struct Reading {
    XmlDocument Document;
    int Depth = 0;
};

// Deeper elements get no entry of their own and only raise the depth. The root's attributes are
// not kept.
void Begin(void* user, const char* name, const char** attributes) {
    auto& [document, depth] = *static_cast<Reading*>(user);
    if (depth == 0) {
        document.Root = name;
    } else if (depth == 1) {
        XmlDocument::Element& element = document.Elements.emplace_back();
        element.Name = name;
        // Expat passes names and values in turn, with a null at the end.
        for (; *attributes; attributes += 2)
            element.Attributes.emplace(attributes[0], attributes[1]);
    }
    ++depth;
}

void End(void* user, const char*) {
    --static_cast<Reading*>(user)->Depth;
}

// Expat may deliver one text in several pieces, so each is appended. In "<r><a>x<b>y</b></a></r>"
// the element "a" gets "xy"; text directly in the root is dropped.
void Add(void* user, const char* text, int length) {
    auto& [document, depth] = *static_cast<Reading*>(user);
    if (depth > 1)
        document.Elements.back().Text.append(text, static_cast<std::size_t>(length));
}

struct FirstMarkup {
    XML_Parser Parser = nullptr;
    bool IsFound = false;

    // Called for the first markup. The rest of the text is not needed.
    static void OnFound(void* user) {
        auto& first = *static_cast<FirstMarkup*>(user);
        first.IsFound = true;
        // Stopping makes XML_Parse report an error, even for valid markup.
        XML_StopParser(first.Parser, false);
    }
};

}

std::string XmlDocument::Element::Attribute(std::string_view name) const {
    const auto found = Attributes.find(name);
    return found == Attributes.end() ? "" : found->second;
}

std::string XmlDocument::TextOf(std::string_view name) const {
    const auto found = std::ranges::find(Elements, name, &Element::Name);
    return found == Elements.end() ? "" : found->Text;
}

XmlDocument ParseXml(std::string_view text) {
    Reading reading;
    const Parser parser = MakeParser(reading);
    XML_SetElementHandler(parser.get(), Begin, End);
    XML_SetCharacterDataHandler(parser.get(), Add);
    if (!Parse(parser, text)) {
        throw FormatError(Format("{0} at line {1}", XML_ErrorString(XML_GetErrorCode(parser.get())),
            XML_GetCurrentLineNumber(parser.get())));
    }
    // The move is written out because a member of a local variable is not moved implicitly.
    return std::move(reading.Document);
}

bool BeginsAsXml(std::string_view text) {
    if (IsBlank(text))
        return true;
    FirstMarkup first;
    const Parser parser = MakeParser(first);
    first.Parser = parser.get();
    XML_SetStartElementHandler(
        parser.get(), [](void* user, const char*, const char**) { FirstMarkup::OnFound(user); });
    XML_SetCommentHandler(parser.get(), [](void* user, const char*) { FirstMarkup::OnFound(user); });
    XML_SetProcessingInstructionHandler(
        parser.get(), [](void* user, const char*, const char*) { FirstMarkup::OnFound(user); });
    XML_SetXmlDeclHandler(
        parser.get(), [](void* user, const char*, const char*, int) { FirstMarkup::OnFound(user); });
    // A document type stops the parser without setting IsFound. After an XML declaration it is no
    // longer reached, so such a text counts as valid.
    XML_SetStartDoctypeDeclHandler(parser.get(), [](void* user, const char*, const char*, const char*, int) {
        XML_StopParser(static_cast<FirstMarkup*>(user)->Parser, false);
    });
    // The result is ignored, as a deliberate stop also counts as failure. If an error comes before
    // any markup, no handler runs and IsFound stays false.
    Parse(parser, text);
    return first.IsFound;
}

}
