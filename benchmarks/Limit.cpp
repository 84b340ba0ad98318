#include "Limit.h"

#include <algorithm>
#include <cstdlib>
#include <fmt/format.h>
#include <map>
#include <unistd.h>
#include <vector>

namespace {

std::vector<Limit>& Limits() {
    static std::vector<Limit> limits;
    return limits;
}

// Whether a benchmark reported an error or was skipped. Older versions of the library call this
// `error_occurred`, newer ones `skipped`.
template <class Run>
bool HasFailed(const Run& run) {
    if constexpr (requires { run.error_occurred; })
        return run.error_occurred;
    else
        return run.skipped != decltype(run.skipped)();
}

// Shows the results as usual, and keeps the shortest time of each benchmark and counter over all runs: other
// work on the machine can only lengthen it.
class ShortestTimes : public benchmark::ConsoleReporter {
public:
    ShortestTimes()
        : ConsoleReporter(isatty(STDOUT_FILENO) ? OO_ColorTabular : OO_Tabular) {}

    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            _failed |= HasFailed(run);
            if (run.run_type != Run::RT_Iteration || HasFailed(run))
                continue;
            std::string name = run.run_name.function_name;
            if (!run.run_name.args.empty())
                name += "/" + run.run_name.args;
            // Benchmarks that wait for other threads use real time or measure the time themselves. All others
            // count processor time.
            const std::string& kind = run.run_name.time_type;
            bool isReal = !kind.empty() && kind != "process_time";
            double total = isReal ? run.real_accumulated_time : run.cpu_accumulated_time;
            double time = total / static_cast<double>(run.iterations);
            Keep(name, time);
            for (const auto& [counter, value] : run.counters)
                Keep(counter, value);
        }
        ConsoleReporter::ReportRuns(runs);
    }

    void Keep(const std::string& name, double time) {
        auto [entry, isNew] = _times.emplace(name, time);
        if (!isNew)
            entry->second = std::min(entry->second, time);
    }

    std::map<std::string, double> _times;
    bool _failed = false;
};

// The environment variable LIMIT_TOLERANCE=1.5 raises all limits by half, for machines on which other work
// may be running.
double Tolerance() {
    const char* tolerance = std::getenv("LIMIT_TOLERANCE");
    return tolerance ? std::atof(tolerance) : 1;
}

bool Holds(const Limit& limit, const std::map<std::string, double>& times) {
    auto time = times.find(limit._name);
    auto reference = times.find(limit._reference);
    if (time == times.end() || reference == times.end()) {
        bool isFiltered = !benchmark::GetBenchmarkFilter().empty();
        if (!isFiltered)
            fmt::print("{} or {} was not run\n", limit._name, limit._reference);
        return isFiltered;
    }
    double ratio = time->second / reference->second;
    double allowed = limit._times * Tolerance();
    bool holds = ratio <= allowed;
    fmt::print("{}: {:.2f} times {}, {} {}\n", limit._name, ratio, limit._reference,
        holds ? "within" : "OVER", allowed);
    return holds;
}

}

Limit::Limit(std::string name, double times, std::string reference)
    : _name(std::move(name))
    , _times(times)
    , _reference(std::move(reference)) {
    Limits().push_back(*this);
}

int main(int count, char** arguments) {
    std::string repetitions = "--benchmark_repetitions=5";
    std::string interleaving = "--benchmark_enable_random_interleaving=true";
    std::vector<char*> all{arguments[0], repetitions.data(), interleaving.data()};
    all.insert(all.end(), arguments + 1, arguments + count);
    int allCount = static_cast<int>(all.size());
    benchmark::Initialize(&allCount, all.data());
    if (benchmark::ReportUnrecognizedArguments(allCount, all.data()))
        return 2;

    ShortestTimes results;
    for (int attempt = 0; attempt < 3; ++attempt) {
        benchmark::RunSpecifiedBenchmarks(&results);
        if (results._failed)
            return 1;
        auto isBroken = [&](const Limit& limit) { return !Holds(limit, results._times); };
        if (std::ranges::count_if(Limits(), isBroken) == 0)
            return 0;
    }
    return 1;
}
