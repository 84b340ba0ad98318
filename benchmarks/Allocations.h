#pragma once

#include <benchmark/benchmark.h>

// How many times this thread has allocated memory.
long AllocationsSoFar();

// Fails the benchmark if this thread allocates memory more than `perIteration` times in each iteration, on
// average over the lifetime of this object.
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
