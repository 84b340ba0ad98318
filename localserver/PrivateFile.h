#pragma once

#include <filesystem>
#include <string_view>

namespace LocalServer {

// Writes a file that only its owner can read. If this fails, the old content remains.
void WritePrivateFile(const std::filesystem::path& file, std::string_view content);

}
