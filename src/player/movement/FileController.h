#pragma once

#include "player/movement/RemoteInterpolator.h"

namespace Quenlow::Zimbary::Gameplay::MovementController::Controllers {

// Plays recorded samples into an interpolator, over and over, in the rhythm in which they were taken: a tool
// for whoever works on the interpolation. The recording lies in the game's data folder.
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

    // Reads a line of eight fields; throws FormatError if it is something else.
    static State Read(std::string_view line);

    std::vector<State> _states;
    std::size_t _currentIndex = 0;
    // When the recording began to play.
    double _currentTime = 0;
    int _tick = 0;
};

}
