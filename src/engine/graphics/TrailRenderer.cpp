#include "engine/graphics/TrailRenderer.h"

#include "engine/core/Clock.h"

namespace Engine {

namespace {

// How far the object has to go before the ribbon gets another corner.
constexpr float CornerDistance = 0.1f;

}

void TrailRenderer::SetEmitting(bool isEmitting) {
    // The next ribbon is not joined to this one.
    if (!isEmitting)
        _beginsNewRibbon = true;
    _isEmitting = isEmitting;
}

void TrailRenderer::OnLate() {
    const double now = Clock::Time();
    while (!_corners.empty() && now - _corners.front().Time > _time)
        _corners.pop_front();
    if (!_corners.empty())
        _corners.front().IsFirst = true;
    if (!_isEmitting)
        return;
    const Vector3 position = Transform().Position();
    if (_corners.empty() || std::exchange(_beginsNewRibbon, false)) {
        _beginsNewRibbon = false;
        _corners.push_back({position, now, true});
        _corners.push_back({position, now, false});
        return;
    }
    // The last corner moves with the object until it is far enough from the one before.
    _corners.back().Position = position;
    _corners.back().Time = now;
    if (_corners.size() < 2 || Distance(_corners[_corners.size() - 2].Position, position) >= CornerDistance)
        _corners.push_back({position, now, _corners.empty()});
}

Bounds TrailRenderer::Bounds() const {
    Engine::Bounds bounds{Transform().Position(), Vector3()};
    for (const Corner& corner : _corners)
        bounds.Include(corner.Position);
    bounds.Extents += Vector3(std::max(_startWidth, _endWidth) / 2);
    return bounds;
}

void TrailRenderer::AddTo(Picture& picture) {
    _list->Clear();
    const double now = Clock::Time();
    const Ref<Material> material = SharedMaterial();
    const Color tint = material ? material->MainColor() : Color::White;
    std::vector<DrawList::Vertex> vertices;
    std::vector<std::uint32_t> indices;
    for (std::size_t i = 0; i < _corners.size(); ++i) {
        const Corner& corner = _corners[i];
        const bool isLast = i + 1 == _corners.size() || _corners[i + 1].IsFirst;
        const Vector3 before = corner.IsFirst ? corner.Position : _corners[i - 1].Position;
        const Vector3 after = isLast ? corner.Position : _corners[i + 1].Position;
        const float age = _time > 0 ? Clamp01(static_cast<float>(now - corner.Time) / _time) : 1;
        const Vector3 down = _liesFlat ? -Axis::Up : corner.Position - picture.Eye();
        const Vector3 side =
            Normalized(Cross(after - before, down)) * (Lerp(_startWidth, _endWidth, age) / 2);
        const Color32 color = Lerp(_startColor, _endColor, age) * tint;
        const auto first = static_cast<std::uint32_t>(vertices.size());
        vertices.push_back({corner.Position - side, {age, 0}, color});
        vertices.push_back({corner.Position + side, {age, 1}, color});
        if (!isLast)
            indices.insert(indices.end(), {first, first + 1, first + 3, first, first + 3, first + 2});
    }
    _list->AddTriangles(vertices, indices, material ? material->MainTexture() : nullptr);
    picture.AddList(*this, *_list, Matrix4(1));
}

}
