#include "content/toolkit/Letters.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/values/Text.h"

namespace Content {

using namespace Engine;

namespace {

Vector2 RoomOf(const UiText& text) {
    return text.Rectangle().Size();
}

Vector2 RoomOf(const WorldText& text) {
    return text.Size();
}

// Makes the letters of its object's text as large as they may be, but no smaller than a share of their usual
// size.
template <class AnyText>
class LetterSize final : public Component {
public:
    float _smallest = 0.7f;
    float _step = 1;

    void OnCreated() override {
        _text = Get<AnyText>();
        _usual = _text->Style().Size;
    }

    void OnFrame() override {
        const Vector2 room = RoomOf(*_text);
        const bool isFixed = !_text->Style().Wraps && _text->Style().Overflow != TextOverflow::Ellipsis;
        if (isFixed || (room == _room && _text->Text() == _fitted))
            return;
        _room = room;
        _fitted = _text->Text();
        TextStyle style = _text->Style();
        style.Size = _usual;
        while (style.Size > _smallest * _usual && !Fits(style))
            style.Size -= _step;
        _text->SetStyle(std::move(style));
    }

private:
    bool Fits(TextStyle style) const {
        if (!style.Wraps) {
            style.Overflow = TextOverflow::Visible;
            return TextLayout(_fitted, style).Size().x <= _room.x;
        }
        if (TextLayout(_fitted, style, _room).Size().y > _room.y)
            return false;
        // A word that is longer than a line would be broken.
        style.Wraps = false;
        return TextLayout(ReplaceAll(_fitted, " ", "\n"), style).Size().x <= _room.x;
    }

    Handle<AnyText> _text;
    float _usual = 0;
    Vector2 _room;
    std::string _fitted;
};

}

float ReadableFontSize(float size) {
    // The font size that appears as 11 points on a phone whose screen is 410 points high.
    constexpr float Smallest = 27;
    return Part<DeviceInfo>().IsPhone() ? std::max(size, Smallest) : size;
}

void FitLetters(UiText& text) {
    text.Node().Add<LetterSize<UiText>>();
}

void FitLetters(WorldText& text) {
    auto& letters = text.Node().Add<LetterSize<WorldText>>();
    letters._smallest = 0.4f;
    letters._step = text.Style().Size / 32;
}

}
