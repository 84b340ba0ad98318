#pragma once

#include "engine/values/Bytes.h"

#include <filesystem>
#include <string>

namespace Engine {

// The folder where the game keeps its files, without a slash at its end. It always exists. If the game
// creates it, only its owner has access.
std::string DataFolder();

// Sets another data folder, and creates it if needed. Tests do that before anything is stored.
void SetDataFolder(const std::filesystem::path& folder);

// Reads the whole file. Throws IoError if it cannot be read.
Bytes ReadFile(const std::filesystem::path& path);
// Like ReadFile, for a text.
std::string ReadTextFile(const std::filesystem::path& path);

// Whether a written file must survive a loss of power, for which the writer waits several milliseconds. Files
// that can be downloaded or drawn again need not.
enum class Flush : bool { No, Yes };

// Writes the file atomically: after a crash it has either its old content or the new one. After a loss of
// power this holds only with Flush::Yes. The file's folder must exist. Throws IoError if writing fails.
void WriteFile(const std::filesystem::path& path, ByteView content, Flush flush = Flush::Yes);
// Like WriteFile, for a text. The file is always flushed.
void WriteTextFile(const std::filesystem::path& path, std::string_view content);

}
