/*
 * Exercises the loader behind addressable screen and popup configurations, partly through the
 * screen manager and partly by running its Load routine directly. The fixture points both loaders
 * at the content that the base fixture registers under A and P. Loads depend on a queue that a
 * test publishes with StartQueue, so a test can also observe what happens before there is one. The
 * loader's state is read between turns, because a load spans frames and its intermediate states
 * matter as much as its result.
 */
#include "ui/screenconfigs/AddressableLoaderConfig.h"

#include "assets/AssetQueuePump.h"
#include "ui/screenconfigs/AddressablePopupConfig.h"
#include "ui/screenconfigs/AddressableScreenConfig.h"
#include "ui/screenflow/ScreenFlowTest.h"

using namespace Engine;
using namespace Quenlow::AddressableExtras;
using namespace Quenlow::Zimbary::Gameplay;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

namespace {

// Allows 100 operations at once, far more than these tests start, so the limit does not hold back
// a load.
struct NoLimit : ILoadLimitRule {
    int MaxConcurrentOperations() const override { return 100; }
};

// Tests the game's own screen and popup configurations with the elements A and P.
class AddressableLoaderConfigTest : public ScreenFlowTest {
protected:
    AddressableLoaderConfigTest() {
        Screen->SetName("Screen");
        Screen->_asset->_assetReference = "A";
        Screen->AllowPopups = true;
        Popup->SetName("Popup");
        Popup->_asset->_assetReference = "P";
        Turn();
    }

    // The pump works on the same queue that is published here, so loads that find the queue
    // through the locator are the ones it drives.
    void StartQueue() {
        Utils::ServiceLocator::Add(_queue);
        _pump->Start();
    }

    const Ref<UI::AddressableScreenConfig> Screen = Make<UI::AddressableScreenConfig>();
    const Ref<UI::AddressablePopupConfig> Popup = Make<UI::AddressablePopupConfig>();

private:
    // Has to stay above the pump, which takes the queue in its initializer; members are
    // initialized in the order of declaration.
    const Ref<AddressableLoadQueue> _queue = Make<AddressableLoadQueue>(Make<NoLimit>());
    const Ref<AssetQueuePump> _pump = Make<AssetQueuePump>(_queue);
};

}

TEST_F(AddressableLoaderConfigTest, AnAssetIsLoadedWhileItsElementIsShown) {
    StartQueue();
    EXPECT_FALSE(Screen->_asset->IsLoaded() || Screen->_asset->IsLoading());
    Manager.SendTrigger(Screen);
    // Checked before Settle, because afterwards the load has already ended.
    EXPECT_TRUE(Screen->_asset->IsLoading());
    Settle();
    EXPECT_TRUE(Screen->_asset->IsLoaded());
    Show(Popup);
    EXPECT_EQ(Manager.CurrentPopupConfig(), Popup);
    // Leaving the screen has to release the asset of its popup as well as its own.
    Show(B);
    EXPECT_FALSE(Screen->_asset->IsLoaded() || Popup->_asset->IsLoaded());
    EXPECT_FALSE(Screen->_asset->LoadedAsset());
}

TEST_F(AddressableLoaderConfigTest, AFailedLoadIsTriedAgainAtTheNextTrigger) {
    // Show waits for the manager to come to rest, so this also checks that a load without a queue
    // ends instead of blocking the transition.
    Show(Screen);
    EXPECT_FALSE(Manager.IsTransiting()) << "There is no queue yet.";
    StartQueue();

    Screen->_asset->_assetReference = "Screens/Late";
    Show(Screen);
    EXPECT_FALSE(Manager.CurrentScreenInstance());
    EXPECT_FALSE(Screen->_asset->IsLoaded());
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre(HasSubstr("Screens/Late")));
    // Each also accepts an empty list, so this allows no other kind of error but does not require
    // a number of them.
    EXPECT_THAT(Logged(LogLevel::Error), testing::Each(HasSubstr("-> Screen doesn't have any component")));

    Part<ContentStore>().Register("Screens/Late", BuildElement<TestScreen, 'L'>);
    Show(Screen);
    EXPECT_TRUE(Manager.CurrentScreenInstance());
}

TEST_F(AddressableLoaderConfigTest, ConcurrentLoadsAreSharedAndUnloadCancelsThem) {
    StartQueue();
    auto& loader = *Popup->_asset;
    // Nothing is loaded at this point; unloading must leave the loader usable.
    loader.Unload();
    const RoutineHandle first = Manager.StartRoutine(loader.Load());
    // Begins while the first load is still running. Both routines have to end with the one shared
    // result, at which point their handles turn false.
    const RoutineHandle second = Manager.StartRoutine(loader.Load());
    TurnUntil([&] { return loader.IsLoaded(); });
    EXPECT_FALSE(first || second);
    const Handle<Object> loaded = loader.LoadedAsset();
    // No turn passes before the checks, so loading again must neither drop nor replace the object.
    Manager.StartRoutine(loader.Load());
    EXPECT_TRUE(loader.IsLoaded());
    EXPECT_EQ(loader.LoadedAsset(), loaded);

    loader.Unload();
    const RoutineHandle unwanted = Manager.StartRoutine(loader.Load());
    // Gives the load a turn to get under way, so that Unload interrupts it. The abandoned routine
    // still has to end by itself, without a result and without an exception in the log.
    Turn();
    loader.Unload();
    EXPECT_FALSE(loader.IsLoading());
    TurnUntil([&] { return !unwanted; });
    EXPECT_FALSE(loader.IsLoaded());
    EXPECT_THAT(Logged(LogLevel::Exception), SizeIs(0));
}

TEST_F(AddressableLoaderConfigTest, RefusesUnsupportedOperations) {
    auto& loader = *Screen->_asset;
    // Turns the expected exception into its message. An exception of another type is not caught
    // here and fails the test.
    const auto messageOf = [](const auto& function) {
        try {
            function();
        } catch (const InvalidOperationError& error) {
            return std::string(error.what());
        }
        return std::string();
    };
    EXPECT_EQ(
        messageOf([&] { loader.SetAsSceneAsset(nullptr); }), "Addressable scenes cannot be stored in scene");
    EXPECT_EQ(messageOf([&] { loader.LoadingStrategy(); }),
        "Addressable screens don't use configurable loading strategy");
    EXPECT_THAT(
        messageOf([&] { loader.SetDontUnloadAfterLoad(true); }), HasSubstr("addressable-asset package"));
}
