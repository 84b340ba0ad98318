#pragma once

#include "content/screens/Screens.h"
#include "engine/ui/Tween.h"

namespace Content {

// Opens the first of the screens that lead through what the game's interface is made of. They lie over
// whatever the game's own screen manager shows.
void ShowTour();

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

// The manager that shows them.
Quenlow::ScreenFlow::ScreenManager& Screens();

// What the screens of the tour have in common: they can be left and returned to, with popups over them.
void ConfigurePage(AddressableScreenConfig& config, std::string name, Engine::BuildFunction build);

}
