#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/TextBlock.h"

namespace Engine {

// Text on a canvas, within its rectangle. It takes no pointer events unless it is told to.
class UiText final : public Graphic, public TextBlock, public ILayoutElement {
public:
    UiText() { SetTakesPointer(false); }

    // What a text field shows in its text: characters from the first to before the end, counted from 0.
    struct Marking {
        std::size_t First = 0;
        std::size_t End = 0;
        Engine::Color Color{0.66f, 0.81f, 1, 0.75f};
        // Before which character the caret blinks, if it is to be seen.
        std::optional<std::size_t> Caret;
        float CaretWidth = 2;

        bool operator==(const Marking&) const = default;
    };

    void SetMarking(std::optional<Marking> marking);

    // The text as it is set at this moment; its places are from the rectangle's upper left corner.
    const TextLayout& Lines() const { return LayoutIn(Rectangle().Size()); }

    Rect PaintedArea() const override;
    void Paint(DrawList& list, const Engine::Color& color) override;
    std::optional<LayoutSize> MeasureLayout(int axis) const override;

protected:
    void OnTextChanged() override;

private:
    std::optional<Marking> _marking;
};

}
