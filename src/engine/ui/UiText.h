#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/TextBlock.h"

namespace Engine {

// Text on a canvas, within its rectangle. By default it takes no pointer events.
class UiText final : public Graphic, public TextBlock, public ILayoutElement {
public:
    UiText() { SetTakesPointer(false); }

    // The selection and the caret that a text field shows in its text. The selected characters go from First
    // to before End.
    struct Marking {
        std::size_t First = 0;
        std::size_t End = 0;
        Engine::Color Color{0.66f, 0.81f, 1, 0.75f};
        // The character before which the caret stands; none if it is not visible.
        std::optional<std::size_t> Caret;
        float CaretWidth = 2;

        bool operator==(const Marking&) const = default;
    };

    void SetMarking(std::optional<Marking> marking);

    // The present layout. Its positions are relative to the upper left corner of the rectangle.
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
