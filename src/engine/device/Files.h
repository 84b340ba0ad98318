#pragma once

#include "engine/values/Bytes.h"

#include <filesystem>
#include <string>

namespace Engine {

// The folder where the game keeps its files, without a slash at its end. It exists, and is its owner's alone.
std::string DataFolder();

// Moves the game to another folder, from now on. Tests do that before anything is stored.
void SetDataFolder(const std::filesystem::path& folder);

// The whole file; throws IoError if it cannot be read.
Bytes ReadFile(const std::filesystem::path& path);
std::string ReadTextFile(const std::filesystem::path& path);

// Writes the file in one step: whatever happens meanwhile, the file has either its old content or the new.
// Its folder must exist. Throws IoError if that fails.
void WriteFile(const std::filesystem::path& path, ByteView content);
void WriteTextFile(const std::filesystem::path& path, std::string_view content);

}
