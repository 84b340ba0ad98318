/*
 * Splits an address into its parts without decoding them. The constructor cuts from the outside
 * inwards: fragment, query, scheme, then path, and hands what is left between "//" and the path to
 * ReadAuthority for port and host. Bad input ends in a FormatError, which TryParse turns into
 * none.
 */
#include "engine/values/Uri.h"

#include "engine/core/Error.h"
#include "engine/values/Text.h"

#include <algorithm>

namespace Engine {

namespace {

[[noreturn]] void ThrowInvalid() {
    throw FormatError("Invalid URI: The format of the URI could not be determined.");
}

// Cuts the text off at the first of these characters, and returns the part from there on.
std::string CutFrom(std::string_view& text, std::string_view characters) {
    // Without a match the end is the text's size, so the text stays whole and the rest is empty.
    const std::size_t end = std::min(text.find_first_of(characters), text.size());
    const std::string rest(text.substr(end));
    text = text.substr(0, end);
    return rest;
}

bool IsScheme(std::string_view text) {
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    return !text.empty() && isLetter(text[0]) && std::ranges::all_of(text, [&](char c) {
        return isLetter(c) || (c >= '0' && c <= '9') || c == '+' || c == '-' || c == '.';
    });
}

}

Uri::Uri(std::string_view text)
    : _text(Trim(text)) {
    // The cast keeps the bytes of non-ASCII characters, negative where char is signed, from
    // counting as control characters.
    if (std::ranges::any_of(_text, [](char c) { return static_cast<unsigned char>(c) < ' ' || c == 0x7F; }))
        ThrowInvalid();
    std::string_view rest = _text;
    // The fragment goes first because it may contain a question mark: "/a#b?c" has no query.
    _fragment = CutFrom(rest, "#");
    _query = CutFrom(rest, "?");

    // A colon ends the scheme, unless it comes after the first slash.
    const std::size_t colon = rest.find(':');
    // Without a slash, find gives the largest value, so the colon in "mailto:x" still counts; the
    // one in "/a:b" does not.
    if (colon != std::string_view::npos && colon < rest.find('/')) {
        if (!IsScheme(rest.substr(0, colon)))
            ThrowInvalid();
        _scheme = ToLower(rest.substr(0, colon));
        rest.remove_prefix(colon + 1);
    }
    if (!_scheme.empty() && rest.starts_with("//")) {
        rest.remove_prefix(2);
        _path = CutFrom(rest, "/");
        if (_path.empty())
            _path = "/";
        ReadAuthority(rest);
    } else {
        _path = rest;
    }
    if ((_scheme == "http" || _scheme == "https") && _host.empty())
        ThrowInvalid();
}

std::optional<Uri> Uri::TryParse(std::string_view text) {
    try {
        return Uri(text);
    } catch (const FormatError&) {
        return {};
    }
}

Uri Uri::WithPath(std::string_view path) const {
    const std::string port = _port ? ":" + std::to_string(*_port) : "";
    return Uri(_scheme + "://" + _host + port + std::string(path));
}

void Uri::ReadAuthority(std::string_view authority) {
    if (const std::size_t at = authority.rfind('@'); at != std::string_view::npos)
        authority.remove_prefix(at + 1);
    // A numeric address in square brackets contains colons, too.
    const std::size_t bracket = authority.starts_with('[') ? authority.find(']') : 0;
    if (bracket == std::string_view::npos)
        ThrowInvalid();
    // In "[::1]:80" the search starts at the bracket, position 4, and finds the colon at 5.
    if (const std::size_t colon = authority.find(':', bracket); colon != std::string_view::npos) {
        const std::string_view port = authority.substr(colon + 1);
        if (!port.empty()) {
            // The digits are checked first because TryParse would also accept "+80" or white
            // space. A number too large for int gives none and is refused below.
            _port = port.find_first_not_of("0123456789") == std::string_view::npos
                        ? Engine::TryParse<int>(port)
                        : std::nullopt;
            if (!_port || *_port > 65535)
                ThrowInvalid();
        }
        authority = authority.substr(0, colon);
    }
    if (authority.find_first_of(" <>\"\\^`{|}") != std::string_view::npos)
        ThrowInvalid();
    _host = ToLower(authority);
}

}
