#pragma once

#include "physics/ShapeCollider.h"

namespace Engine {

// An upright capsule along the y axis of its object. It keeps its round cross-section: the larger of the x
// and z scales applies to its radius.
class CapsuleCollider final : public ShapeCollider {
public:
    const Vector3& Center() const { return _center; }

    void SetCenter(const Vector3& center);

    float Radius() const { return _radius; }

    void SetRadius(float radius);

    // Includes both caps. A height below twice the radius makes a sphere.
    float Height() const { return _height; }

    void SetHeight(float height);

private:
    std::unique_ptr<Detail::ColliderShape> MakeShape(const Vector3& scale, Inside inside) const override;

    Vector3 _center{0};
    float _radius = 0.5f;
    float _height = 2;
};

}
