#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/ui/TextBlock.h"

namespace Engine {

// Text in the world, within a room around the position of its object. It is seen only from the front.
class WorldText final : public DrawListRenderer, public TextBlock {
public:
    WorldText();

    const Engine::Color& Color() const { return _color; }

    void SetColor(const Engine::Color& color);

    // The room within which the text is broken and aligned, in the object's units.
    const Vector2& Size() const { return _size; }

    void SetSize(const Vector2& size);

    void AddTo(Picture& picture) override;

protected:
    const DrawList& List() override;
    Engine::Bounds LocalBounds() const override;

    void OnTextChanged() override { _isCurrent = false; }

private:
    Engine::Color _color = Engine::Color::White;
    Vector2 _size{20, 5};
    const Ref<DrawList> _list = Make<DrawList>();
    bool _isCurrent = false;
};

}
