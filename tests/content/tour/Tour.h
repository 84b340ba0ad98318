#pragma once

#include "content/screens/Screens.h"
#include "engine/ui/Tween.h"

namespace Content {

// Opens the menu of the tour: screens that show the elements of the game's interface. They use the game's own
// screen manager.
void ShowTour();

// A screen that slides in from the left and leaves the same way.
class SlidingScreen final : public Quenlow::ScreenFlow::ScreenBase {
public:
    Engine::Handle<Engine::Tween> _slide;

    Engine::Routine Show(Quenlow::ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(Quenlow::ScreenFlow::ScreenArguments args) override;
};

// Makes the object a sliding screen, and returns the column for its content.
Engine::SceneNode& MakePage(Engine::SceneNode& screen, std::string title, std::string text);

// Adds a button that leads back to the screen before.
void AddBackButton(Engine::SceneNode& column);

// The manager that shows the screens.
Quenlow::ScreenFlow::ScreenManager& Screens();

// Configures a screen of the tour: it can be left and returned to, and allows popups.
void ConfigurePage(AddressableScreenConfig& config, std::string name, Engine::BuildFunction build);

}
