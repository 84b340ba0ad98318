#include "flow/scenes/WorldScenes.h"
#include "assets/AssetQueuePump.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace Quenlow::AddressableExtras;
using Quenlow::Zimbary::Gameplay::Main::WorldScenes;

struct NoLimit : ILoadLimitRule {
    int MaxConcurrentOperations() const override { return 100; }
};

class WorldScenesTest : public EngineTest {};

TEST_F(WorldScenesTest, ARoomThatIsNoLongerWantedIsNotBuilt) {
    bool isBuilt = false;
    Part<Scenes>().Register("Square", [&](Scene&) { isBuilt = true; });
    const auto queue = Make<AddressableLoadQueue>(Make<NoLimit>());
    const auto pump = Make<AssetQueuePump>(queue);
    pump->Start();
    const CancellationSource replaced;
    const Task<> loading =
        Make<WorldScenes>(queue)->LoadRoom({"Square"}, replaced.Token(), WorldScenes::FormerTheme::Discard);
    replaced.Cancel();
    TurnUntil([&] { return loading.IsCompleted(); });
    EXPECT_FALSE(isBuilt) << "Its things would take the places of the next room's.";
}

}
