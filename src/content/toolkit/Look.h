#pragma once

#include "engine/ui/Widgets.h"
#include "ui/buttons/TweenButton.h"
#include "ui/thumbnails/ThumbnailController.h"

#include <functional>

// How the screens of the toolkit look: paper with rounded corners, and what stands on it.
namespace Content {

inline constexpr Engine::Color32 Paper(250, 246, 238);
inline constexpr Engine::Color32 Ink(62, 52, 64);
inline constexpr Engine::Color32 Faded(140, 128, 136);
inline constexpr Engine::Color32 Clay(214, 106, 74);
inline constexpr Engine::Color32 Leaf(96, 146, 106);
inline constexpr Engine::Color32 Hollow(238, 230, 216);
inline constexpr Engine::Color32 Warning(186, 62, 60);

// A canvas over the screen, in the size of the others. Higher orders lie in front.
void AddCanvas(Engine::SceneNode& node, int order = 0);

// Gives an image rounded corners and this colour.
void Round(Engine::UiImage& image, const Engine::Color32& color);

// An image with rounded corners.
Engine::UiImage& AddPlate(Engine::SceneNode& parent, std::string name, const Engine::Color32& color);

// A round image, as large as its rectangle.
Engine::UiImage& AddDisc(Engine::SceneNode& parent, std::string name, const Engine::Color32& color);

Engine::UiText& AddText(Engine::SceneNode& parent, std::string name, std::string text, float size,
    const Engine::Color32& color = Ink, Engine::Alignment alignment = Engine::Alignment::UpperLeft);

// An image that fills its parent, for a picture that is still to be loaded.
Quenlow::Zimbary::Gameplay::UI::Thumbnails::ThumbnailController& AddThumbnail(Engine::SceneNode& parent);

// Makes the object a button that gives way under the finger.
Quenlow::Zimbary::Tools::TweenButton& GiveWay(Engine::SceneNode& node);

// Such a button on a plate. Its text is below it, as "Text".
Quenlow::Zimbary::Tools::TweenButton& AddButton(Engine::SceneNode& parent, std::string name, std::string text,
    const Engine::Color32& color, std::function<void()> onClick = nullptr);

// A round button with a cross, which closes a screen. It keeps its distance from a corner of its parent.
Quenlow::Zimbary::Tools::TweenButton& AddCross(
    Engine::SceneNode& parent, const Engine::Vector2& corner, const Engine::Vector2& place);

// Lets the button take the second colour while it is selected.
void ShowSelection(Quenlow::Zimbary::Tools::TweenButton& button, const Engine::Color32& usual,
    const Engine::Color32& selected);

// A hollow that takes up the room that the column has left, with a window on a content in it.
Engine::ScrollArea& AddWindow(Engine::SceneNode& column);

// Fills the object with a column on paper at the left edge of the screen: what is added to it goes below the
// title.
Engine::SceneNode& AddColumn(Engine::SceneNode& screen, std::string title, std::string text);

}
