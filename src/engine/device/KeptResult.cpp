#include "engine/device/KeptResult.h"

#include "engine/core/Error.h"
#include "engine/device/Files.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <fmt/format.h>
#include <fstream>
#include <openssl/evp.h>

namespace Engine {

namespace {

namespace fs = std::filesystem;

constexpr std::size_t DigestSize = 32;

Bytes DigestOf(ByteView content) {
    Bytes digest(DigestSize);
    EVP_Digest(content.data(), content.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    return digest;
}

}

// Each build of a program has a folder of its own. Its first process deletes those of earlier builds.
fs::path KeptResult::Folder() {
    const char* const root = std::getenv("KEPT_RESULTS");
    if (!root || !*root)
        return {};
    const auto build = fs::last_write_time("/proc/self/exe").time_since_epoch().count();
    const fs::path program = fs::path(root) / program_invocation_short_name;
    const fs::path folder = program / std::to_string(build);
    std::error_code ignored;
    if (fs::create_directories(folder, ignored)) {
        for (const fs::directory_entry& other : fs::directory_iterator(program, ignored)) {
            if (other.path() != folder)
                fs::remove_all(other.path(), ignored);
        }
    }
    return folder;
}

fs::path KeptResult::PathFor(const fs::path& folder, std::initializer_list<ByteView> inputs) {
    std::string digests;
    for (const ByteView input : inputs)
        digests += TextOf(DigestOf(input));
    std::string name;
    for (const std::uint8_t byte : DigestOf(BytesOf(digests)))
        name += fmt::format("{:02x}", byte);
    return folder / name;
}

Bytes KeptResult::ReadContent() const {
    if (_path.empty())
        return {};
    try {
        const Bytes file = ReadFile(_path);
        const auto end = file.begin() + static_cast<std::ptrdiff_t>(std::min(DigestSize, file.size()));
        Bytes content(end, file.end());
        return std::ranges::equal(DigestOf(content), std::span(file.begin(), end)) ? content : Bytes();
    } catch (const IoError&) {
        return {};
    }
}

// If another process reads the file before it is whole, or the disk is full, the digest does not match.
void KeptResult::WriteContent(ByteView content) const {
    std::ofstream file(_path, std::ios::binary);
    file << TextOf(DigestOf(content)) << TextOf(content);
}

}
