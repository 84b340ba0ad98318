#include "localserver/PrivateFile.h"

#include <cstdio>
#include <fstream>
#include <stdexcept>

#include <stdlib.h>
#include <unistd.h>

namespace LocalServer {

void ReadPrivateFile(
    const std::filesystem::path& file, const std::function<void(std::istream&)>& readContent) {
    if (!std::filesystem::exists(file))
        return;
    try {
        std::ifstream stream(file);
        readContent(stream);
    } catch (const std::exception& error) {
        // What was kept earlier stays.
        std::string kept = file.string() + ".damaged";
        for (int number = 2; std::filesystem::exists(kept) && !std::filesystem::is_empty(kept); ++number)
            kept = file.string() + ".damaged" + std::to_string(number);
        std::fprintf(
            stderr, "%s is damaged, and now called %s: %s\n", file.c_str(), kept.c_str(), error.what());
        std::filesystem::rename(file, kept);
    }
}

void WritePrivateFile(const std::filesystem::path& file, std::string_view content) {
    // A new file, which only its owner can read from the start, replaces the old one.
    std::string temporary = file.string() + ".XXXXXX";
    const int descriptor = mkstemp(temporary.data());
    // Some file systems would leave an empty file after a loss of power, if it were renamed before its
    // content is on the disk.
    const bool isWritten =
        descriptor >= 0 &&
        write(descriptor, content.data(), content.size()) == static_cast<ssize_t>(content.size()) &&
        fsync(descriptor) == 0;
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
