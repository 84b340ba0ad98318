#pragma once

#include <filesystem>
#include <functional>
#include <istream>
#include <string_view>

namespace LocalServer {

// Lets readContent read a file, if there is one. If that fails, the file is renamed, so that the servers
// begin without it and don't replace it.
void ReadPrivateFile(
    const std::filesystem::path& file, const std::function<void(std::istream&)>& readContent);

// Writes a file that only its owner can read. If this fails, the old content remains.
void WritePrivateFile(const std::filesystem::path& file, std::string_view content);

}
