#pragma once

#include "engine/ui/Widgets.h"
#include "ui/buttons/TweenButton.h"
#include "ui/thumbnails/ThumbnailController.h"

#include <functional>

// The look of all screens: paper plates with rounded corners, and the texts and buttons on them.
namespace Content {

inline constexpr Engine::Color32 Paper(250, 246, 238);
inline constexpr Engine::Color32 Ink(62, 52, 64);
inline constexpr Engine::Color32 Faded(140, 128, 136);
inline constexpr Engine::Color32 Clay(214, 106, 74);
inline constexpr Engine::Color32 Leaf(96, 146, 106);
inline constexpr Engine::Color32 Hollow(238, 230, 216);
inline constexpr Engine::Color32 Warning(186, 62, 60);

// Makes the object a canvas over the screen, scaled for the screens' reference resolution. Canvases with
// higher orders lie in front.
void AddCanvas(Engine::SceneNode& node, int order = 0);

// Gives an image rounded corners and a colour.
void StyleAsPlate(Engine::UiImage& image, const Engine::Color32& color);

// Adds an image with rounded corners.
Engine::UiImage& AddPlate(Engine::SceneNode& parent, std::string name, const Engine::Color32& color);

// Adds an image in the shape of a disc that fills its rectangle.
Engine::UiImage& AddDisc(Engine::SceneNode& parent, std::string name, const Engine::Color32& color);

Engine::UiText& AddText(Engine::SceneNode& parent, std::string name, std::string text, float size,
    const Engine::Color32& color = Ink, Engine::Alignment alignment = Engine::Alignment::UpperLeft);

// Adds an image that fills its parent and stays transparent until its picture is loaded.
Quenlow::Zimbary::Gameplay::UI::Thumbnails::ThumbnailController& AddThumbnail(Engine::SceneNode& parent);

// Makes the object a button that shrinks a little while it is pressed and makes a clicking sound.
Quenlow::Zimbary::Tools::TweenButton& MakeTweenButton(Engine::SceneNode& node);

// Adds a button with a text on a coloured plate. The text is its child "Text".
Quenlow::Zimbary::Tools::TweenButton& AddButton(Engine::SceneNode& parent, std::string name, std::string text,
    const Engine::Color32& color, std::function<void()> onClick = nullptr);

// Makes a button in a layout as wide as its text, which stays on one line.
void SizeToText(Quenlow::Zimbary::Tools::TweenButton& button);

// Adds a round button with a cross that closes a screen. `place` is its distance from a corner of its parent.
Quenlow::Zimbary::Tools::TweenButton& AddCloseButton(
    Engine::SceneNode& parent, const Engine::Vector2& corner, const Engine::Vector2& place);

// Adds an animation from the image's present colour to another one.
Engine::ColorTween& AddColorTween(Engine::SceneNode& image, const Engine::Color& to);

// Gives the button one colour for its usual state and another one for while it is selected.
void SetSelectionColors(Quenlow::Zimbary::Tools::TweenButton& button, const Engine::Color32& usual,
    const Engine::Color32& selected);

// Adds a recessed plate with a vertical scroll area. It takes all the height that the column has left.
Engine::ScrollArea& AddScrollArea(Engine::SceneNode& column);

// Adds a column on a paper plate at the left edge of the screen, with a title and a text. New children of the
// returned node go below them.
Engine::SceneNode& AddColumn(Engine::SceneNode& screen, std::string title, std::string text);

// Adds an invisible area over the whole parent that takes touches and clicks.
Engine::SceneNode& AddTouchArea(Engine::SceneNode& parent, std::string name);

// On phones, lets a small button also take the taps that miss it by less than this.
void WidenForThumbs(Engine::SceneNode& button, float edge);

// Adds a notification badge to the upper right corner of a button. It is hidden at first.
Engine::SceneNode& AddNotificationBadge(Engine::SceneNode& button);

// --- Texts in the player's language ---

// Shows the text with this key in the player's language, also when that changes.
void SetLocalizedText(Engine::UiText& text, std::string key);

// Like AddButton, but takes the key of the text.
Quenlow::Zimbary::Tools::TweenButton& AddLocalizedButton(
    Engine::SceneNode& parent, std::string name, std::string key, const Engine::Color32& color);
// Like AddColumn, but takes the keys of the title and the text.
Engine::SceneNode& AddLocalizedColumn(Engine::SceneNode& screen, std::string titleKey, std::string textKey);

}
