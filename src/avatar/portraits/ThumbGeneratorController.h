#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"

#include <filesystem>

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

// Takes pictures with cameras that are not shown on the screen, and stores them in a folder: one signed PNG
// file per picture, and an index of what they show.
class ThumbGeneratorController : public Engine::Component {
public:
    Engine::Handle<Engine::Camera> _renderCamera;
    // The only light in the pictures.
    Engine::Handle<Engine::Light> _light;

    void OnCreated() override;

protected:
    ThumbGeneratorController();

    // The names of the folder and of the index file in it.
    virtual std::string ThumbConfigDirName() const = 0;
    virtual std::string ThumbConfigFileName() const = 0;
    // Reads the stored index; none if there is no index file.
    virtual void InitThumbConfigs(const std::optional<std::string>& thumbConfigs) = 0;

    // Renders what the camera sees.
    virtual Engine::Ref<Engine::Texture> GenerateThumbTexture(Engine::Camera& renderCamera);

    std::filesystem::path GetThumbFilePath(const std::string& id) const;
    void RecreateThumbDirPath() const;
    void CreateThumbDirPathIfNeeded() const;
    void SaveThumbDictionary(const std::string& thumbsConfig) const;
    // Writes the file on another thread. Returns its signature, which is needed to read it again.
    Engine::Task<std::string> SaveThumbTexture(Engine::Ref<Engine::Texture> texture, std::string id) const;
    // Returns none if the file is missing or doesn't match the signature.
    Engine::Ref<Engine::Texture> GetThumbTexture(
        const std::string& id, const std::optional<std::string>& secureHash) const;
    void DeleteThumbTexture(const std::string& id) const;

private:
    std::filesystem::path GetThumbDirPath() const;
    std::filesystem::path GetThumbConfigFilePath() const;
    void InitThumbDictionary();

    // The key for the signatures. Files are only read in the run that wrote them, so each run has a key of
    // its own.
    const std::string _hashKey;
};

}
