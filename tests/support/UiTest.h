#pragma once

#include "engine/input/Input.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/Widgets.h"
#include "support/EngineTest.h"

// A test that uses the interface as a player does: its clicks, drags and keys go through the input devices.
// The screen has 1920 x 1080 pixels.
class UiTest : public EngineTest {
protected:
    // A canvas whose object is inactive: nothing on it wakes before the test activates it.
    static Engine::Canvas& MakeHiddenCanvas() {
        Engine::Canvas& canvas = Engine::MakeCanvas("Screen");
        canvas.Node().SetActive(false);
        return canvas;
    }

    // The middle of an object on the screen, in pixels from the lower left.
    static Engine::Vector2 MiddleOf(const Engine::Component& component) {
        const auto& rectangle = component.Node().Require<Engine::Rectangle>();
        const Engine::Vector3 middle = rectangle.ToWorld({rectangle.Area().Center(), 0});
        const Engine::Handle<Engine::Canvas> canvas = component.GetInParents<Engine::Canvas>();
        const Engine::Handle<Engine::Camera> camera = canvas ? canvas->EventCamera() : nullptr;
        return camera ? Engine::Vector2(camera->WorldToScreen(middle)) : Engine::Vector2(middle);
    }

    void MoveTo(const Engine::Vector2& point) {
        Input().Write("<Mouse>/position", point);
        Turn();
    }

    void Press(const Engine::Vector2& point) {
        Input().Write("<Mouse>/position", point);
        Input().Write("<Mouse>/leftButton", 1);
        Turn();
    }

    void Release() {
        Input().Write("<Mouse>/leftButton", 0);
        Turn();
    }

    void Click(const Engine::Vector2& point) {
        Press(point);
        Release();
    }

    void Click(const Engine::Component& component) { Click(MiddleOf(component)); }

    // Presses, moves in several steps and lets go, in frames of this many seconds.
    void Drag(const Engine::Vector2& from, const Engine::Vector2& to, double secondsPerFrame = 0) {
        Press(from);
        constexpr int Steps = 5;
        for (int i = 1; i <= Steps; ++i) {
            Input().Write("<Mouse>/position", from + (to - from) * (static_cast<float>(i) / Steps));
            Turn(secondsPerFrame);
        }
        Release();
    }

    void Type(std::string text) {
        Input().WriteText(std::move(text));
        Turn();
    }

    // Presses keys together, as in {"leftShift", "home"}, and lets go of them.
    void Type(std::initializer_list<std::string_view> keys) {
        for (const float value : {1.0f, 0.0f}) {
            for (const std::string_view key : keys)
                Input().Write("<Keyboard>/" + std::string(key), value);
        }
        Turn();
    }

    static Engine::Input& Input() { return Engine::Part<Engine::Input>(); }
};
