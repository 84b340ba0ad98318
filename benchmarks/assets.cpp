/*
 * Measures updates of a load queue in which many requests wait, and the lookup of a localized
 * text. Each has a partner that does the same work without the cost in question, and the limits
 * compare the two. Pump fills its queue with requests that never end, so the queue stays the same
 * while it is timed. The text benchmarks format one pattern with equal arguments, through the
 * localization service and directly.
 */
#include "assets/AddressableLoadQueue.h"
#include "engine/core/Runtime.h"
#include "Limit.h"
#include "localization/LocalizationSystem.h"

using namespace Engine;
using namespace Quenlow::AddressableExtras;
using namespace QLCore::Localization;
using Quenlow::Zimbary::Localization::LocalizationKey;
using Quenlow::Zimbary::Localization::LocalizationSystem;

namespace {

// Requests that wait in the queue must not slow down its updates.
const Limit WaitingRequestsAreFree("PumpWithManyWaiting", 1.5, "PumpWithNoneWaiting");
// Finding a localized text takes no longer than filling in its arguments.
const Limit LookUpsAreCheap("LocalizedText", 2, "FormattedText");

constexpr int Running = 20;

struct FixedLimit : ILoadLimitRule {
    int MaxConcurrentOperations() const override { return Running; }
};

class Endless final : public Requests::AAddressableRequest<int> {
public:
    Endless()
        : AAddressableRequest({}) {}

private:
    // The source is never completed, so a started request keeps its slot for the whole benchmark.
    Task<int> Start() override { return _end.Task(); }

    const TaskSource<int> _end;
};

void Pump(benchmark::State& state, int waiting) {
    Runtime game;
    const auto queue = Make<AddressableLoadQueue>(Make<FixedLimit>());
    for (int i = 0; i < Running + waiting; ++i)
        queue->Enqueue<int>(i % 50, Make<Endless>()).Forget();
    // Keeps the first update, which meets all the new requests at once, out of the timing.
    queue->Update();
    for (auto _ : state)
        benchmark::DoNotOptimize(queue->Update());
}

void PumpWithNoneWaiting(benchmark::State& state) {
    Pump(state, 0);
}

void PumpWithManyWaiting(benchmark::State& state) {
    Pump(state, 1000);
}

constexpr auto Text = "{0} players have visited {1} today";

void BuildConnection(LocalizationConnectionData& data) {
    data.localizationSource = {{"main", ""}};
}

void BuildTables(SerializedLocalizationData& data) {
    std::string table = "<texts>";
    // Text goes in as an argument, so its own {0} and {1} stay in the table for Localize to fill.
    // The names run up to "text 1999", which covers the key "text 1234" used below.
    for (int i = 0; i < 2000; ++i)
        table += Format("<text name=\"text {0}\">{1}</text>", i, Text);
    data.SetRawLocalization({{"main", {{"en", table + "</texts>"}}}});
}

void BuildSettings(LocalizationSettings& settings) {
    settings._connectionData = AssetOf(BuildConnection);
    settings._embeddedLocalizationData = AssetOf(BuildTables);
    settings._skipRemote = true;
}

void LocalizedText(benchmark::State& state) {
    Runtime game;
    // Called for its effect alone: the settings have to exist before the service is set up from
    // them.
    AssetOf(BuildSettings);
    const auto service = LocalizationService::Instance();
    service->TryInitializeLocalizationMap("en");
    const auto system = Make<LocalizationSystem>(service);
    const LocalizationKey key("text 1234", "");
    const std::string place = "the square";
    for (auto _ : state)
        benchmark::DoNotOptimize(system->Localize(key, 12, place));
}

void FormattedText(benchmark::State& state) {
    const std::string text = Text;
    const std::string place = "the square";
    for (auto _ : state)
        benchmark::DoNotOptimize(Format(text, 12, place));
}

BENCHMARK(PumpWithManyWaiting);
BENCHMARK(PumpWithNoneWaiting);
BENCHMARK(LocalizedText);
BENCHMARK(FormattedText);

}
