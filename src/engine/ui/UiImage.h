#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace Engine {

// How an image shows only a part of its picture.
enum class FillMethod { None, Horizontal, Vertical, Radial };

// Where the part that is shown begins: at the left for a horizontal fill, at the bottom for a vertical one.
enum class FillOrigin { Bottom, Right, Top, Left };

// Shows a sprite over its rectangle, or plain colour without one. A sprite with a border keeps its edges.
class UiImage final : public Graphic, public ILayoutElement {
public:
    const Ref<Engine::Sprite>& Sprite() const { return _sprite; }

    void SetSprite(Ref<Engine::Sprite> sprite);

    // Whether the sprite keeps its proportions, in the middle of the rectangle.
    bool PreservesAspect() const { return _preservesAspect; }

    void SetPreservesAspect(bool preservesAspect);

    // Whether a sprite with a border shows more than its edges.
    bool FillsCenter() const { return _fillsCenter; }

    void SetFillsCenter(bool fillsCenter);

    // --- A part of the picture ---

    Engine::FillMethod FillMethod() const { return _fillMethod; }

    // Radial fills begin at the middle of the origin's side and go round the centre.
    void SetFill(Engine::FillMethod method, FillOrigin origin = FillOrigin::Bottom, bool isClockwise = true);

    // From 0 to 1; others are clamped. It counts only with a fill method.
    float FillAmount() const { return _fillAmount; }

    void SetFillAmount(float amount);

    // Gives the rectangle the sprite's own size.
    void SetNativeSize();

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
    bool _fillsCenter = true;
};

// Shows a texture, or a part of it.
class RawImage final : public Graphic {
public:
    const Ref<Engine::Texture>& Texture() const { return _texture; }

    void SetTexture(Ref<Engine::Texture> texture);

    // The part that is shown, from 0 to 1.
    const Rect& Coordinates() const { return _coordinates; }

    void SetCoordinates(const Rect& coordinates);

    void Paint(DrawList& list, const Engine::Color& color) override;

private:
    Ref<Engine::Texture> _texture;
    Rect _coordinates{0, 0, 1, 1};
};

}
