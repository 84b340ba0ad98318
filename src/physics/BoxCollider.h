/*
 * Holds the centre and edge lengths of a box, from which MakeShape builds a collision shape for a
 * given scale.
 */
#pragma once

#include "physics/ShapeCollider.h"

namespace Engine {

class BoxCollider final : public ShapeCollider {
public:
    const Vector3& Center() const { return _center; }

    void SetCenter(const Vector3& center);

    // The full lengths of the edges.
    const Vector3& Size() const { return _size; }

    void SetSize(const Vector3& size);

private:
    std::unique_ptr<Detail::ColliderShape> MakeShape(const Vector3& scale, Inside inside) const override;

    Vector3 _center{0};
    // A unit cube until set.
    Vector3 _size{1};
};

}
