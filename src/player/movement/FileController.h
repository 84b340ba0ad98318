#pragma once

#include "player/movement/RemoteInterpolator.h"

namespace Quenlow::Zimbary::Gameplay::MovementController::Controllers {

// Feeds recorded samples into an interpolator in a loop, with their original timing. A tool for developing
// the interpolation. The recording is in the game's data folder.
class FileController final : public Engine::Component {
public:
    static constexpr const char* FileName = "interpolation-5b8e4172-336a-4dee-ae59-407f4ac1a6aa.txt";

    Engine::Handle<RemoteInterpolator> _interpolator;
    bool _play = false;

    void OnStarted() override;
    void OnFrame() override;

private:
    struct State {
        float Timestamp = 0;
        Engine::Vector3 Position;
        // In degrees.
        Engine::Vector3 RotationEuler;
        std::uint8_t Sequence = 0;
    };

    // Parses a line of eight fields. Throws FormatError if it is malformed.
    static State Read(std::string_view line);

    std::vector<State> _states;
    std::size_t _currentIndex = 0;
    // The real time at which the playback of the recording started.
    double _currentTime = 0;
    int _tick = 0;
};

}
