#pragma once

#include <benchmark/benchmark.h>
#include <string>

// A promise that one benchmark takes at most so many times as long as another one in the same run, whatever
// the machine. Declare it beside the two, as a constant of the file. The program fails if the shortest times
// of three runs still break it.
struct Limit {
    Limit(std::string name, double times, std::string reference);

    std::string _name;
    double _times;
    std::string _reference;
};
