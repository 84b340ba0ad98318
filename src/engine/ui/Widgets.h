#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

// Functions that make whole controls in a plain style. Each makes a child of the given object, with the parts
// of the control below it. Their rectangles place them, and every part can be changed afterwards.
namespace Engine {

// Makes a canvas over the screen that takes pointer events, for an interface of this resolution.
Canvas& MakeCanvas(std::string name, const Vector2& resolution = {1920, 1080});

UiText& MakeText(SceneNode& parent, std::string name, std::string text, float size = 28);
Button& MakeButton(SceneNode& parent, std::string name, std::string text);
Toggle& MakeToggle(SceneNode& parent, std::string name, std::string text);
Slider& MakeSlider(SceneNode& parent, std::string name);
TextField& MakeTextField(SceneNode& parent, std::string name, std::string placeholder);
DropDown& MakeDropDown(SceneNode& parent, std::string name, std::vector<std::string> options);
// The content is as wide as the window and as high as its children need, which are placed one below the
// other.
ScrollArea& MakeScrollArea(SceneNode& parent, std::string name);

}
