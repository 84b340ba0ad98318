/*
 * Renders cameras to textures and keeps them as PNG files, signed with a key that each controller
 * draws for itself. Saving returns the signature, and loading needs it again, so the derived class
 * has to remember it for each id. The folder and index names come from virtual methods, so paths
 * can't be built in this constructor, and the index is read in OnCreated instead.
 */
#include "avatar/portraits/ThumbGeneratorController.h"

#include "avatar/portraits/StudioLight.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "foundation/security/SecurityUtils.h"

#include <random>

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

using namespace Engine;
using Utils::Security::SecurityUtils;

namespace {

std::string NewKey() {
    constexpr int length = 57;
    std::random_device source;
    std::uniform_int_distribution<int> letters('a', 'z');
    std::string key;
    // The 57 letters become 76 characters of Base64, without padding.
    for (int i = 0; i < length; ++i)
        key += static_cast<char>(letters(source));
    return ToBase64(BytesOf(key));
}

// Ids come from the server: one that is unsafe as a file name is replaced by its hash.
std::string FileNameOf(const std::string& id, std::string_view key) {
    // "player_7" stays as it is, while "a/b", an empty id or one of 65 characters is hashed. The
    // key doesn't change within a controller, so the same id gives the same name there.
    constexpr std::size_t longest = 64;
    const bool isPlain = std::ranges::all_of(id, [](char letter) {
        return (letter >= '0' && letter <= '9') || (letter >= 'A' && letter <= 'Z') ||
               (letter >= 'a' && letter <= 'z') || letter == '-' || letter == '_';
    });
    return !id.empty() && id.size() <= longest && isPlain ? id : SecurityUtils::HMACSHA256(BytesOf(id), key);
}

}

ThumbGeneratorController::ThumbGeneratorController()
    : _hashKey(NewKey()) {}

void ThumbGeneratorController::OnCreated() {
    InitThumbDictionary();
    _renderCamera->SetEnabled(false);
}

void ThumbGeneratorController::InitThumbDictionary() {
    try {
        const std::filesystem::path file = GetThumbConfigFilePath();
        InitThumbConfigs(std::filesystem::exists(file) ? std::optional(ReadTextFile(file)) : std::nullopt);
    } catch (...) {
        Log::Error(MessageOf(std::current_exception()));
        // This may be the second call, if the first one threw on the text it was given; an
        // override must then discard what it had read so far.
        InitThumbConfigs(std::nullopt);
    }
}

Ref<Texture> ThumbGeneratorController::GenerateThumbTexture(Camera& renderCamera) {
    Avatar::DrawInStudio(renderCamera, *_light);
    // The camera needs a target texture. Its pixels go to a texture of their own, so the next
    // picture doesn't change this one.
    return Make<Texture>(renderCamera.TargetTexture()->ReadPixels());
}

std::filesystem::path ThumbGeneratorController::GetThumbDirPath() const {
    return std::filesystem::path(DataFolder()) / ThumbConfigDirName();
}

std::filesystem::path ThumbGeneratorController::GetThumbConfigFilePath() const {
    return GetThumbDirPath() / ThumbConfigFileName();
}

std::filesystem::path ThumbGeneratorController::GetThumbFilePath(const std::string& id) const {
    return GetThumbDirPath() / (FileNameOf(id, _hashKey) + ".png");
}

void ThumbGeneratorController::RecreateThumbDirPath() const {
    // Fails if the generator of a scene that was just closed is still writing a file there.
    std::error_code ignored;
    std::filesystem::remove_all(GetThumbDirPath(), ignored);
    // Also works if the old folder could not be removed, since an existing folder is no error
    // here.
    CreateThumbDirPathIfNeeded();
}

void ThumbGeneratorController::CreateThumbDirPathIfNeeded() const {
    std::filesystem::create_directories(GetThumbDirPath());
}

void ThumbGeneratorController::SaveThumbDictionary(const std::string& thumbsConfig) const {
    try {
        WriteTextFile(GetThumbConfigFilePath(), thumbsConfig);
    } catch (...) {
        Log::Info(MessageOf(std::current_exception()));
    }
}

Task<std::string> ThumbGeneratorController::SaveThumbTexture(Ref<Texture> texture, std::string id) const {
    // The worker gets its own copy of the pixels and the path, so it touches neither the texture
    // nor this controller.
    const Bytes file = co_await RunOnWorker([picture = texture->Pixels(), path = GetThumbFilePath(id)] {
        Bytes png = picture.EncodePng();
        WriteFile(path, png, Flush::No);
        // The signature is made from the very bytes that were written, without reading the file
        // back.
        return png;
    });
    co_return SecurityUtils::HMACSHA256(file, _hashKey);
}

Ref<Texture> ThumbGeneratorController::GetThumbTexture(
    const std::string& id, const std::optional<std::string>& secureHash) const {
    return SecurityUtils::SecureLoadPNG(GetThumbFilePath(id), secureHash, _hashKey);
}

void ThumbGeneratorController::DeleteThumbTexture(const std::string& id) const {
    // A missing file is no error; other failures throw.
    std::filesystem::remove(GetThumbFilePath(id));
}

}
