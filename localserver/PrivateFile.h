#pragma once

#include <filesystem>
#include <string_view>

namespace LocalServer {

// Writes a file that only its owner can read. Whatever happens meanwhile, it has either its old content or
// the new.
void WritePrivateFile(const std::filesystem::path& file, std::string_view content);

}
