#pragma once

#include "physics/ShapeCollider.h"

namespace Engine {

// A sphere, also on an object with uneven scale: the largest scale applies to its radius.
class SphereCollider final : public ShapeCollider {
public:
    const Vector3& Center() const { return _center; }

    void SetCenter(const Vector3& center);

    float Radius() const { return _radius; }

    void SetRadius(float radius);

private:
    std::unique_ptr<Detail::ColliderShape> MakeShape(const Vector3& scale, Inside inside) const override;

    Vector3 _center{0};
    float _radius = 0.5f;
};

}
