#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"

#include <filesystem>

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

// Takes pictures that nobody sees being taken, and keeps them in a folder: a signed PNG file for each, and an
// index that tells what they show.
class ThumbGeneratorController : public Engine::Component {
public:
    Engine::Handle<Engine::Camera> _renderCamera;
    // The only light in the pictures.
    Engine::Handle<Engine::Light> _light;

    void OnCreated() override;

protected:
    ThumbGeneratorController();

    // The names of the folder and of the index in it.
    virtual std::string ThumbConfigDirName() const = 0;
    virtual std::string ThumbConfigFileName() const = 0;
    // Takes over the index as it was stored, or begins with an empty one.
    virtual void InitThumbConfigs(const std::optional<std::string>& thumbConfigs) = 0;

    // What the camera sees now.
    virtual Engine::Ref<Engine::Texture> GenerateThumbTexture(Engine::Camera& renderCamera);

    std::filesystem::path GetThumbFilePath(const std::string& id) const;
    void RecreateThumbDirPath() const;
    void CreateThumbDirPathIfNeeded() const;
    void SaveThumbDictionary(const std::string& thumbsConfig) const;
    // Gives the file's signature, without which it can't be read again.
    std::string SaveThumbTexture(const Engine::Texture& texture, const std::string& id) const;
    // None if there is no such file, or not the one with this signature.
    Engine::Ref<Engine::Texture> GetThumbTexture(
        const std::string& id, const std::optional<std::string>& secureHash) const;
    void DeleteThumbTexture(const std::string& id) const;

private:
    std::filesystem::path GetThumbDirPath() const;
    std::filesystem::path GetThumbConfigFilePath() const;
    void InitThumbDictionary();

    // The files are read only in the run that has written them, so each run has a key of its own.
    const std::string _hashKey;
};

}
