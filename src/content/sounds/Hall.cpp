#include "content/sounds/Hall.h"

#include <array>
#include <numeric>

namespace Content {

namespace {

constexpr std::size_t Walls = 8;

// Echoes that go on between the walls. Each wall has a way of its own, in samples; as these have no common
// divisor, the echoes never fall together.
class Echoes {
public:
    std::array<float, Walls> Next(float sound) {
        constexpr float Damping = 0.55f;
        constexpr float Decay = 0.8f;
        std::array<float, Walls> arriving;
        for (std::size_t i = 0; i < Walls; ++i)
            arriving[i] = _softened[i] += (_ways[i][_time % Ways[i]] - _softened[i]) * Damping;
        // What comes from one wall is thrown back to all others.
        const float all = std::accumulate(arriving.begin(), arriving.end(), 0.0f) * 2 / Walls;
        for (std::size_t i = 0; i < Walls; ++i)
            _ways[i][_time % Ways[i]] = sound + (arriving[i] - all) * Decay;
        ++_time;
        return arriving;
    }

private:
    static constexpr std::array<std::size_t, Walls> Ways = {661, 769, 887, 1013, 1151, 1297, 1459, 1621};

    std::array<std::array<float, Ways.back()>, Walls> _ways = {};
    std::array<float, Walls> _softened = {};
    std::size_t _time = 0;
};

}

std::vector<float> PlayInHall(std::span<const float> loop) {
    constexpr float Loudness = 0.075f;
    Echoes echoes;
    std::vector<float> samples(2 * loop.size());
    // The second time, the echoes of the loop's end are heard at its start.
    for (int time = 0; time < 2; ++time) {
        for (std::size_t i = 0; i < loop.size(); ++i) {
            const auto wall = echoes.Next(loop[i]);
            samples[2 * i] = loop[i] + Loudness * (wall[0] + wall[3] + wall[4] + wall[7]);
            samples[2 * i + 1] = loop[i] + Loudness * (wall[1] + wall[2] + wall[5] + wall[6]);
        }
    }
    return samples;
}

}
