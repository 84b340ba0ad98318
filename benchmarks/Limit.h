#pragma once

#include <benchmark/benchmark.h>
#include <string>

// Promises that a benchmark takes at most `times` as long as a reference benchmark of the same run, so that
// it holds on any machine. Declare it beside the two, as a constant of the file. The program fails if the
// shortest times of three runs still break the promise. The reference may also be a counter: a time in
// seconds that a benchmark measured itself.
struct Limit {
    Limit(std::string name, double times, std::string reference);

    std::string _name;
    double _times;
    std::string _reference;
};
