#include "boot/ScreenPictures.h"

#include "engine/device/Files.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/scene/Scene.h"
#include "engine/ui/WorldText.h"

#include <fmt/format.h>

using namespace Engine;

ScreenPictures::ScreenPictures(const std::string& name) {
    if (const char* const folder = std::getenv("SCREEN_PICTURES")) {
        _folder = std::filesystem::path(folder) / name;
        std::filesystem::create_directories(_folder);
    }
}

bool ScreenPictures::Lacks(const std::string& texts) {
    return !_folder.empty() && _texts.insert(texts).second;
}

void ScreenPictures::Keep(const std::string& name, const Image& picture) {
    constexpr int Width = 960;
    const Image small = picture.Scaled(Width, Width * picture.Height() / picture.Width());
    WriteFile(_folder / fmt::format("{:03} {}.png", ++_count, name), small.EncodePng());
}

void ScreenPictures::TakeSigns() {
    if (_folder.empty())
        return;
    Camera& camera = *Camera::Main();
    const auto texture = Make<RenderTexture>(960, 540);
    camera.SetTargetTexture(texture);
    for (const auto& sign : FindAll<WorldText>()) {
        if (!Lacks(sign->Text()))
            continue;
        const Transform& place = sign->Transform();
        const Vector3 middle = place.Position();
        const Vector3 edge = place.ToWorld({sign->Size() * 0.5f, 0});
        camera.Transform().SetPosition(middle - place.Forward() * (0.5f + 2.5f * Distance(middle, edge)));
        camera.Transform().SetRotation(place.Rotation());
        Part<Graphics>().Draw(camera);
        Keep("Sign", texture->ReadPixels());
    }
    camera.SetTargetTexture(nullptr);
}
