#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

// An address such as "https://host:80/path?query#fragment", or the relative part of one. Its parts are kept
// as they were written: nothing is decoded.
class Uri {
public:
    // Throws FormatError if the text is no address.
    explicit Uri(std::string_view text);

    static std::optional<Uri> TryParse(std::string_view text);

    // The address of another path on the same server: with the same scheme, host and port, and nothing else.
    Uri WithPath(std::string_view path) const;

    // Whether the address has a scheme.
    bool IsAbsolute() const { return !_scheme.empty(); }

    // The scheme in lower case, without the colon; empty if the address is relative.
    const std::string& Scheme() const { return _scheme; }

    // The host in lower case, or an empty text.
    const std::string& Host() const { return _host; }

    // The port, or none if the address does not name one.
    std::optional<int> Port() const { return _port; }

    // The path. After a host it is at least "/".
    const std::string& Path() const { return _path; }

    // The query with its question mark, or an empty text.
    const std::string& Query() const { return _query; }

    // The fragment with its number sign, or an empty text.
    const std::string& Fragment() const { return _fragment; }

    // The original text, without white space at the ends.
    const std::string& ToString() const { return _text; }

    friend bool operator==(const Uri& a, const Uri& b) { return a._text == b._text; }

private:
    void ReadAuthority(std::string_view authority);

    std::string _text;
    std::string _scheme;
    std::string _host;
    std::optional<int> _port;
    std::string _path;
    std::string _query;
    std::string _fragment;
};

}
