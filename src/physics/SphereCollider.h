#pragma once

#include "physics/ShapeCollider.h"

namespace Engine {

// Stays round: the largest scale of its object counts.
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
