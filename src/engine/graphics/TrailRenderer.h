#pragma once

#include "engine/graphics/Renderer.h"

#include <deque>

namespace Engine {

// Draws a ribbon behind its object as it moves, which vanishes after a while: the flight of a bullet, or,
// lying flat, skid marks. The colour of the material tints it.
class TrailRenderer final : public Renderer {
public:
    // The time until a point of the ribbon vanishes, in seconds.
    float _time = 1;
    float _startWidth = 0.1f;
    float _endWidth = 0.1f;
    Color _startColor = Color::White;
    Color _endColor = Color(1, 1, 1, 0);
    // Whether the ribbon lies on the ground, also on a slope, or else faces the camera.
    bool _liesFlat = false;

    TrailRenderer() { SetCastsShadows(false); }

    // Whether the ribbon grows as the object moves.
    bool IsEmitting() const { return _isEmitting; }

    void SetEmitting(bool isEmitting);

    void Clear() { _corners.clear(); }

    void OnLate() override;
    Engine::Bounds Bounds() const override;
    void AddTo(Picture& picture) override;

private:
    struct Corner {
        Vector3 Position;
        // When the object was last there.
        double Time;
        // Whether a ribbon begins here that is not joined to the one before.
        bool IsFirst;
    };

    std::deque<Corner> _corners;
    const Ref<DrawList> _list = Make<DrawList>();
    bool _isEmitting = true;
    bool _beginsNewRibbon = true;
};

}
