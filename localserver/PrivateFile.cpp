#include "localserver/PrivateFile.h"

#include <cstdio>
#include <fstream>
#include <stdexcept>

#include <stdlib.h>
#include <unistd.h>

namespace LocalServer {

bool ReadPrivateFile(const std::filesystem::path& file, const std::function<void(std::istream&)>& readContent) {
    if (!std::filesystem::exists(file))
        return false;
    try {
        std::ifstream stream(file);
        readContent(stream);
        return true;
    } catch (const std::exception& error) {
        const std::string kept = file.string() + ".damaged";
        std::fprintf(stderr, "%s is damaged, and now called %s: %s\n", file.c_str(), kept.c_str(), error.what());
        std::filesystem::rename(file, kept);
        return false;
    }
}

void WritePrivateFile(const std::filesystem::path& file, std::string_view content) {
    // A new file, which only its owner can read from the start, replaces the old one.
    std::string temporary = file.string() + ".XXXXXX";
    const int descriptor = mkstemp(temporary.data());
    const bool isWritten = descriptor >= 0 && write(descriptor, content.data(), content.size()) ==
                                                  static_cast<ssize_t>(content.size());
    if (descriptor >= 0)
        close(descriptor);
    std::error_code failure;
    if (isWritten)
        std::filesystem::rename(temporary, file, failure);
    if (isWritten && !failure)
        return;
    if (descriptor >= 0)
        unlink(temporary.c_str());
    throw std::runtime_error("The local servers cannot write to " + file.string());
}

}
