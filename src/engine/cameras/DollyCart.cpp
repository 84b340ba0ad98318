#include "engine/cameras/DollyCart.h"

#include "engine/scene/Transform.h"

namespace Engine {

namespace {

// The number of straight pieces that stand for the curve between two points.
constexpr int Pieces = 20;

// A point on the Catmull-Rom curve from b to c, whose neighbouring points are a and d.
Vector3 CatmullRom(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d, float part) {
    const Vector3 bend = (2.0f * a - 5.0f * b + 4.0f * c - d) * part * part;
    const Vector3 turn = (3.0f * (b - c) + d - a) * part * part * part;
    return b + ((c - a) * part + bend + turn) * 0.5f;
}

}

Vector3 DollyTrack::PointAt(float position) const {
    if (_points.empty())
        return Transform().Position();
    // The curve is measured as a chain of short pieces, so that equal steps of the position are equal
    // distances.
    std::vector<Vector3> chain{_points.front()};
    std::vector<float> lengths{0};
    const std::size_t last = _points.size() - 1;
    for (std::size_t i = 0; i < last; ++i) {
        for (int piece = 1; piece <= Pieces; ++piece) {
            chain.push_back(CatmullRom(_points[i > 0 ? i - 1 : 0], _points[i], _points[i + 1],
                _points[std::min(i + 2, last)], static_cast<float>(piece) / Pieces));
            lengths.push_back(lengths.back() + Distance(chain[chain.size() - 2], chain.back()));
        }
    }
    const float length = Clamp01(position) * lengths.back();
    const auto next = static_cast<std::size_t>(std::ranges::lower_bound(lengths, length) - lengths.begin());
    if (next == 0)
        return Transform().ToWorld(chain.front());
    return Transform().ToWorld(
        Lerp(chain[next - 1], chain[next], InverseLerp(lengths[next - 1], lengths[next], length)));
}

void DollyCart::SetPosition(float position) {
    Transform().SetPosition(_track->PointAt(position));
}

}
