#pragma once

#include <benchmark/benchmark.h>

// How many times this thread has allocated memory.
long AllocationsSoFar();

// Fails the benchmark if this thread has allocated more often since this was made, on average, than so many
// times in each iteration.
class AllocationLimit {
public:
    AllocationLimit(benchmark::State& state, long perIteration)
        : _state(state)
        , _perIteration(perIteration) {}

    ~AllocationLimit() {
        if (AllocationsSoFar() - _before > _perIteration * static_cast<long>(_state.iterations()))
            _state.SkipWithError("allocates too often");
    }

private:
    benchmark::State& _state;
    const long _perIteration;
    const long _before = AllocationsSoFar();
};
