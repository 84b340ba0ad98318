#include "player/movement/FileController.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/values/Text.h"

namespace Quenlow::Zimbary::Gameplay::MovementController::Controllers {

using namespace Engine;

FileController::State FileController::Read(std::string_view line) {
    const std::vector<std::string> fields = Split(line, ";");
    if (fields.size() != 8)
        throw FormatError("A recorded sample has eight fields: " + std::string(line));
    const auto number = [&](std::size_t field) { return Parse<float>(fields[field]); };
    return {number(0), {number(1), number(2), number(3)}, {number(4), number(5), number(6)},
        Parse<std::uint8_t>(fields[7])};
}

void FileController::OnStarted() {
    // Nothing is played if the recording is missing or damaged.
    Log::Guard(
        [this] {
            std::vector<State> states;
            for (const std::string& line :
                Split(ReadTextFile(DataFolder() + "/" + FileName), "\n", EmptyParts::Remove))
                states.push_back(Read(line));
            _states = std::move(states);
        },
        this);
}

void FileController::OnFrame() {
    if (!_play || _states.empty())
        return;
    const double now = Clock::RealTime();
    if (_currentIndex == 0)
        _currentTime = now;
    const auto isDue = [&](const State& state) {
        return now >= _currentTime + static_cast<double>(state.Timestamp - _states[0].Timestamp);
    };
    for (; _currentIndex < _states.size() && isDue(_states[_currentIndex]); ++_currentIndex) {
        const State& state = _states[_currentIndex];
        _interpolator->SetTransform(state.Sequence, state.Position, FromEuler(state.RotationEuler), true);
        Log::Info(
            Format("{0} send: {1} ({2} ({3}))", "--->[Movable]", state.Position, state.Sequence, _tick));
    }
    if (_currentIndex == _states.size())
        _currentIndex = 0;
    ++_tick;
}

}
