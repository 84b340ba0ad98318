#pragma once

#include "physics/ShapeCollider.h"

namespace Engine {

// Stands along its object's y. Stays round: the larger of the two scales across counts for its radius.
class CapsuleCollider final : public ShapeCollider {
public:
    const Vector3& Center() const { return _center; }

    void SetCenter(const Vector3& center);

    float Radius() const { return _radius; }

    void SetRadius(float radius);

    // With both caps; at least twice the radius counts.
    float Height() const { return _height; }

    void SetHeight(float height);

private:
    std::unique_ptr<Detail::ColliderShape> MakeShape(const Vector3& scale, Inside inside) const override;

    Vector3 _center{0};
    float _radius = 0.5f;
    float _height = 2;
};

}
