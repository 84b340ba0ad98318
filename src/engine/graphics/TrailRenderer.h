#pragma once

#include "engine/graphics/Renderer.h"

#include <deque>

namespace Engine {

// Draws a band behind its object as it moves, which vanishes after a while: the flight of bullets, or, lying
// flat, skid marks. Its material tints it.
class TrailRenderer final : public Renderer {
public:
    // Seconds until a place that the object has left behind is forgotten.
    float _time = 1;
    float _startWidth = 0.1f;
    float _endWidth = 0.1f;
    Color _startColor = Color::White;
    Color _endColor = Color(1, 1, 1, 0);
    // How far the object has to go before the band gets another corner.
    float _cornerDistance = 0.1f;
    // Whether the band lies on the ground, also on a slope, or else faces the camera.
    bool _liesFlat = false;

    TrailRenderer() { SetCastsShadows(false); }

    // Whether the object leaves something behind as it moves.
    bool IsEmitting() const { return _isEmitting; }

    void SetEmitting(bool isEmitting);

    void Clear() { _corners.clear(); }

    void OnLate() override;
    Engine::Bounds Bounds() const override;
    void AddTo(Picture& picture) override;

private:
    struct Corner {
        Vector3 Position;
        double Left;
        // A band of its own begins here.
        bool IsFirst;
    };

    std::deque<Corner> _corners;
    const Ref<DrawList> _list = Make<DrawList>();
    bool _isEmitting = true;
    bool _isBroken = true;
};

}
