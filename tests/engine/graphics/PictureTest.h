#pragma once

#include "engine/device/DeviceInfo.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

// A test that draws real pictures off screen and looks at their colours. The camera stands at the origin.
class PictureTest : public EngineTest {
protected:
    static constexpr int Width = 160;
    static constexpr int Height = 120;

    PictureTest() {
        using namespace Engine;
        Part<DeviceInfo>().SetScreenSize(Width, Height);
        Part<Graphics>().OpenOffscreen();
        Camera = &NewNode("Camera").Add<Engine::Camera>();
        Camera->Node().SetTag("MainCamera");
        Camera->SetClearMode(ClearMode::Color);
        Camera->SetBackgroundColor(Color::Black);
    }

    // The screen after another frame.
    Engine::Image Draw() {
        Turn();
        return Engine::Part<Engine::Graphics>().ReadScreen();
    }

    static Engine::Ref<Engine::Material> Plain(const Engine::Color& color) {
        using namespace Engine;
        const auto material = Make<Material>(Part<BuiltInShaders>().Unlit());
        material->SetMainColor(color);
        return material;
    }

    static Engine::MeshRenderer& AddBox(
        const Engine::Vector3& position, Engine::Ref<Engine::Material> material, float size = 1) {
        using namespace Engine;
        SceneNode& node = NewNode("Box");
        node.Transform().SetPosition(position);
        node.Transform().SetLocalScale(Vector3(size));
        auto& renderer = node.Add<MeshRenderer>();
        renderer.SetMesh(Part<Primitives>().Box());
        renderer.SetSharedMaterial(std::move(material));
        return renderer;
    }

    // The colour where the camera sees a point of the world.
    Engine::Color32 Seen(const Engine::Image& image, const Engine::Vector3& point) const {
        return At(image, Engine::Vector2(Camera->WorldToScreen(point)));
    }

    // The colour at a place on the screen, from the lower left.
    static Engine::Color32 At(const Engine::Image& image, const Engine::Vector2& place) {
        return image.At(static_cast<int>(place.x), image.Height() - 1 - static_cast<int>(place.y));
    }

    Engine::Handle<Engine::Camera> Camera;
};

// Compares colours with a tolerance, because drivers round differently.
MATCHER_P(IsNear, expected, "") {
    const Engine::Color32 color = expected;
    const auto isNear = [](int a, int b) { return std::abs(a - b) <= 6; };
    *result_listener << fmt::format("which is ({}, {}, {}, {})", arg.R, arg.G, arg.B, arg.A);
    return isNear(arg.R, color.R) && isNear(arg.G, color.G) && isNear(arg.B, color.B) &&
           isNear(arg.A, color.A);
}

inline void PrintTo(const Engine::Color32& color, std::ostream* stream) {
    *stream << fmt::format("({}, {}, {}, {})", color.R, color.G, color.B, color.A);
}
