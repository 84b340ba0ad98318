#include "Visitor.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/tasks/Waits.h"
#include "engine/ui/Rectangle.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

using namespace Engine;
using Quenlow::ScreenFlow::ScreenManager;
using Quenlow::Zimbary::Gameplay::Main::ScreenRegistry;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

constexpr double EnterTimeout = 60;

// An object to press, or a part of it, and the text to type there. Each step is done once.
struct Step {
    const char* Object;
    const char* Part = "";
    const char* Text = "";
};

constexpr Step Steps[] = {
    {"Enter"},
    {"New player"},
    {"World"},
    {"Terms", "Box"},
    {"Privacy", "Box"},
    {"Submit"},
    {"Confirm"},
    {"Nickname", "Input", "Robin"},
    {"Play as guest"},
    {"Play"},
    {"Close ad"},
    {"Close"}, // the news, which lead to the store
    {"Close"},
};

// The object to press, or none while the player can't press it.
Handle<SceneNode> Find(const Step& step) {
    Handle<SceneNode> node = FindNode(step.Object);
    if (node && *step.Part)
        node = node->FindDescendant(step.Part);
    const auto button = node ? node->Get<TweenButton>() : nullptr;
    // An ad covers everything else.
    const Handle<SceneNode> ad = FindNode("Ad");
    const bool isCovered = node && ad && !node->IsBelow(*ad);
    return isCovered || (button && !button->IsInteractable()) ? nullptr : node;
}

bool IsInWorld() {
    const auto screens = ServiceLocator::TryGet<ScreenManager>();
    return screens && !FindNode("Ad") && !screens->IsTransiting() && screens->PopupStackCount() == 0 &&
           screens->CurrentScreenConfig() == ServiceLocator::Get<ScreenRegistry>()->MainHud();
}

}

Task<> Visitor::Enter() {
    std::vector<Step> steps(std::begin(Steps), std::end(Steps));
    const double end = Clock::RealTime() + EnterTimeout;
    while (!IsInWorld()) {
        if (Clock::RealTime() > end)
            throw Error("The visitor has not found the way into the world.");
        co_await WaitForScreen();
        const auto next = std::ranges::find_if(steps, [](const Step& step) { return Find(step) != nullptr; });
        if (next == steps.end())
            continue;
        const Step step = *next;
        steps.erase(next);
        co_await Press(Find(step));
        Part<Input>().WriteText(step.Text);
    }
}

Task<> Visitor::Visit() {
    co_await Enter();
    co_await WalkAbout();
}

Task<> Visitor::Press(Handle<SceneNode> node) {
    _takesPicture = true;
    co_await NextFrame();
    auto& input = Part<Input>();
    const auto& rectangle = node->Require<Rectangle>();
    input.Write("<Mouse>/position", Vector2(rectangle.ToWorld({rectangle.Area().Center(), 0})));
    for (const float isPressed : {1.0f, 0.0f}) {
        input.Write("<Mouse>/leftButton", isPressed);
        co_await NextFrame();
    }
}

// Waits until animations of the screen have ended.
Task<> Visitor::WaitForScreen() {
    co_await Delay(0.7);
}

Task<> Visitor::WalkAbout() {
    constexpr int Pictures = 4;
    constexpr double SecondsBetween = 2;
    for (int picture = 0; picture < Pictures; ++picture) {
        const double end = Clock::Time() + SecondsBetween;
        while (Clock::Time() < end) {
            // Runs round the fountain while the camera keeps it in view.
            Part<Input>().Write("<Keyboard>/d", 1);
            Part<Input>().Write("<VirtualMouse>/delta", Vector2(-0.0034f, 0));
            co_await NextFrame();
        }
        _takesPicture = true;
        co_await NextFrame();
    }
}
