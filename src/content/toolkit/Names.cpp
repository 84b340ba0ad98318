#include "content/toolkit/Names.h"

#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;

UiText& AddNameLabel(SceneNode& parent, std::string name, float size, const Color32& color) {
    UiText& label = AddText(parent, std::move(name), "", size, color, Alignment::MiddleLeft);
    TextStyle style = label.Style();
    style.Wraps = false;
    style.Overflow = TextOverflow::Ellipsis;
    label.SetStyle(style);
    return label;
}

}
