#include "engine/values/Bytes.h"

#include "engine/core/Error.h"

#include <limits>

#include <openssl/evp.h>

namespace Engine {

namespace {

int CheckedLength(std::size_t length) {
    // The Base64 text is a third longer than the bytes, and its length must fit into an int, too.
    if (length > std::numeric_limits<int>::max() / 2)
        throw ArgumentOutOfRangeError("length");
    return static_cast<int>(length);
}

}

std::string ToBase64(ByteView bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(), CheckedLength(bytes.size()));
    return text;
}

Bytes FromBase64(std::string_view text) {
    std::string characters(text);
    std::erase_if(characters, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
    const std::size_t content = std::min(characters.find('='), characters.size());
    const std::size_t padding = characters.size() - content;
    const bool isPadded = padding <= 2 && characters.find_first_not_of('=', content) == std::string::npos;

    Bytes bytes(characters.size() / 4 * 3);
    // The library's decoder accepts padding anywhere, counts it as content, and ignores some characters at
    // the end. So the padding is checked here.
    if (characters.size() % 4 != 0 || !isPadded ||
        EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(characters.data()),
            CheckedLength(characters.size())) != static_cast<int>(bytes.size()))
        throw FormatError("The input is not a valid Base-64 string.");
    bytes.resize(bytes.size() - padding);
    return bytes;
}

}
