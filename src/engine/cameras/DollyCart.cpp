#include "engine/cameras/DollyCart.h"

#include "engine/scene/Transform.h"

namespace Engine {

namespace {

// How many straight pieces stand for the way between two points.
constexpr int Pieces = 20;

// On the smooth way from b to c, which comes from a and goes on to d.
Vector3 Between(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d, float part) {
    const Vector3 bend = (2.0f * a - 5.0f * b + 4.0f * c - d) * part * part;
    const Vector3 turn = (3.0f * (b - c) + d - a) * part * part * part;
    return b + ((c - a) * part + bend + turn) * 0.5f;
}

}

Vector3 DollyTrack::PointAt(float position) const {
    if (_points.empty())
        return Transform().Position();
    // The way as a chain of short pieces, so that a cart goes evenly however far apart the points are.
    std::vector<Vector3> chain{_points.front()};
    std::vector<float> lengths{0};
    const std::size_t last = _points.size() - 1;
    for (std::size_t i = 0; i < last; ++i) {
        for (int piece = 1; piece <= Pieces; ++piece) {
            chain.push_back(Between(_points[i > 0 ? i - 1 : 0], _points[i], _points[i + 1],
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
