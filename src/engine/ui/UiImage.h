#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace Engine {

// How an image shows only a part of its picture.
enum class FillMethod { None, Horizontal, Vertical, Radial };

// The side where the visible part begins: the left for a horizontal fill, the bottom for a vertical one.
enum class FillOrigin { Bottom, Right, Top, Left };

// Shows a sprite over its rectangle, or a plain colour without one. The borders of a sprite keep their size.
class UiImage final : public Graphic, public ILayoutElement {
public:
    const Ref<Engine::Sprite>& Sprite() const { return _sprite; }

    void SetSprite(Ref<Engine::Sprite> sprite);

    // Whether the sprite keeps its proportions, in the middle of the rectangle.
    bool PreservesAspect() const { return _preservesAspect; }

    void SetPreservesAspect(bool preservesAspect);

    // --- A part of the picture ---

    Engine::FillMethod FillMethod() const { return _fillMethod; }

    // Radial fills begin at the middle of the origin's side and go round the centre.
    void SetFill(Engine::FillMethod method, FillOrigin origin = FillOrigin::Bottom, bool isClockwise = true);

    // The visible part, from 0 to 1; other values are clamped. Without a fill method it has no effect.
    float FillAmount() const { return _fillAmount; }

    void SetFillAmount(float amount);

    void Paint(DrawList& list, const Engine::Color& color) override;
    std::optional<LayoutSize> MeasureLayout(int axis) const override;

private:
    void PaintPart(DrawList& list, const Rect& area, const Engine::Color& color) const;

    Ref<Engine::Sprite> _sprite;
    Engine::FillMethod _fillMethod = Engine::FillMethod::None;
    FillOrigin _fillOrigin = FillOrigin::Bottom;
    float _fillAmount = 1;
    bool _isClockwise = true;
    bool _preservesAspect = false;
};

// Shows a texture, or a part of it.
class RawImage final : public Graphic {
public:
    const Ref<Engine::Texture>& Texture() const { return _texture; }

    void SetTexture(Ref<Engine::Texture> texture);

    // The part of the texture that is shown, from 0 to 1.
    const Rect& Coordinates() const { return _coordinates; }

    void SetCoordinates(const Rect& coordinates);

    void Paint(DrawList& list, const Engine::Color& color) override;

private:
    Ref<Engine::Texture> _texture;
    Rect _coordinates{0, 0, 1, 1};
};

}
