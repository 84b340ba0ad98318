#include "content/building/Thing.h"

#include "content/building/Site.h"
#include "physics/BoxCollider.h"

namespace Content {

using namespace Engine;

namespace {

constexpr float SliceHeight = 0.125f;

// Whether there is hardly more than air in a box, as between the posts of a stall.
bool IsOpen(const Bounds& box, float surface) {
    constexpr float Least = 0.2f;
    const Vector3 size = box.Size();
    return surface < Least * 2 * (size.x + size.z) * size.y;
}

// Whether two boxes have nearly the same sides, so that they can be joined.
bool AreFlush(const Bounds& one, const Bounds& other) {
    constexpr float Most = 0.2f;
    const Vector3 low = glm::abs(one.Min() - other.Min());
    const Vector3 high = glm::abs(one.Max() - other.Max());
    return std::max({low.x, low.z, high.x, high.z}) < Most;
}

// The point of an edge at a height, or its end that is nearest to it.
Vector3 PointAt(float height, const Vector3& from, const Vector3& to) {
    const float rise = to.y - from.y;
    return rise == 0 ? from : Lerp(from, to, Clamp01((height - from.y) / rise));
}

}

void Outline::Add(const Vector3& a, const Vector3& b, const Vector3& c) {
    std::array corners{a, b, c};
    for (Vector3& corner : corners)
        corner = glm::inverse(_rotation) * (corner - _position);
    const auto [lowest, highest] = std::ranges::minmax({corners[0].y, corners[1].y, corners[2].y});
    const float area = Length(Cross(b - a, c - a)) / 2;
    const auto sliceOf = [](float height) { return static_cast<int>(std::floor(height / SliceHeight)); };
    for (int i = sliceOf(lowest); i <= sliceOf(highest); ++i) {
        const float bottom = SliceHeight * static_cast<float>(i);
        const float top = bottom + SliceHeight;
        Slice& slice = _slices[i];
        for (std::size_t j = 0; j < corners.size(); ++j) {
            const Vector3& from = corners[j];
            const Vector3& to = corners[(j + 1) % corners.size()];
            if (std::max(from.y, to.y) < bottom || std::min(from.y, to.y) > top)
                continue;
            for (const float height : {bottom, top}) {
                const Vector3 point = PointAt(height, from, to);
                slice.Low = glm::min(slice.Low, point);
                slice.High = glm::max(slice.High, point);
            }
        }
        const float part = std::min(top, highest) - std::max(bottom, lowest);
        slice.Surface += highest > lowest ? area * part / (highest - lowest) : area;
    }
}

SceneNode& Outline::AddTo(SceneNode& parent) const {
    std::vector<Bounds> boxes;
    for (const auto& [number, slice] : _slices) {
        const Bounds box = Bounds::Between(slice.Low, slice.High);
        if (IsOpen(box, slice.Surface))
            continue;
        if (!boxes.empty() && AreFlush(boxes.back(), box))
            boxes.back().Include(box);
        else
            boxes.push_back(box);
    }
    SceneNode& outline = parent.AddChild("Outline");
    outline.Transform().SetLocalPosition(_position);
    outline.Transform().SetLocalRotation(_rotation);
    for (const Bounds& box : boxes) {
        SceneNode& node = outline.AddChild("Box");
        node.SetLayer(OutlineLayer);
        auto& collider = node.Add<BoxCollider>();
        collider.SetCenter(box.Center);
        collider.SetSize(box.Size());
        collider.SetTrigger(true);
    }
    return outline;
}

}
