#pragma once

#include "engine/scene/Scene.h"
#include "engine/ui/Tween.h"
#include "ui/screenconfigs/AddressablePopupConfig.h"
#include "ui/screenconfigs/AddressableScreenConfig.h"
#include "ui/screenflow/ScreenManager.h"

namespace Content {

using Quenlow::Zimbary::Gameplay::UI::AddressablePopupConfig;
using Quenlow::Zimbary::Gameplay::UI::AddressableScreenConfig;

// The manager of all screens. Some of our own lead through what the game's interface is made of, over the
// scene that is there.
void BuildScreens(Engine::SceneNode& root);

// Opens the first of them.
void ShowToolkit();

// The manager that shows them.
Quenlow::ScreenFlow::ScreenManager& Screens();

// A screen that slides in from the left and leaves the same way.
class SlidingScreen final : public Quenlow::ScreenFlow::ScreenBase {
public:
    Engine::Handle<Engine::Tween> _slide;

    Engine::Routine Show(Quenlow::ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(Quenlow::ScreenFlow::ScreenArguments args) override;
};

// Makes the object such a screen, and gives the column that its content goes to.
Engine::SceneNode& MakePage(Engine::SceneNode& screen, std::string title, std::string text);

// A button that leads back to the screen before.
void AddBackButton(Engine::SceneNode& column);

// What the screens of the toolkit have in common: they can be left and returned to, with popups over them.
void ConfigurePage(AddressableScreenConfig& config, std::string name, Engine::BuildFunction build);

}
