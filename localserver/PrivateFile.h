#pragma once

#include <filesystem>
#include <functional>
#include <istream>
#include <string_view>

namespace LocalServer {

// Reads a file with readContent. One that can't be understood is renamed, so that the servers begin without it.
// Returns false if there is none.
bool ReadPrivateFile(const std::filesystem::path& file, const std::function<void(std::istream&)>& readContent);

// Writes a file that only its owner can read. If this fails, the old content remains.
void WritePrivateFile(const std::filesystem::path& file, std::string_view content);

}
