#include "content/toolkit/Names.h"

#include "content/toolkit/Letters.h"
#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;

void KeepOnOneLine(TextBlock& text) {
    TextStyle style = text.Style();
    style.Wraps = false;
    style.Overflow = TextOverflow::Ellipsis;
    text.SetStyle(style);
}

UiText& AddNameLabel(SceneNode& parent, std::string name, float size, const Color32& color) {
    UiText& label = AddText(parent, std::move(name), "", size, color, Alignment::MiddleLeft);
    KeepOnOneLine(label);
    FitLetters(label);
    return label;
}

}
