/*
 * Runs the two appearance resolvers against a world server with clients and a real screen manager
 * whose screens do nothing. The fixture first moves the manager from World to Editor, so that a
 * resolver that closes its screen has somewhere to go back to. One test follows an edited
 * appearance through the server to two clients, the other follows a new appearance into the popup
 * that is opened with it.
 */
#include "assets/AssetQueuePump.h"
#include "assets/rules/SmoothFramerateScalingRule.h"
#include "avatar/screens/CreateAvatarAppearanceResolver.h"
#include "avatar/screens/EditAvatarScreenAppearanceResolver.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Widgets.h"
#include "session/WorldServerTest.h"
#include "ui/screenconfigs/AddressablePopupConfig.h"
#include "ui/screenconfigs/AddressableScreenConfig.h"
#include "ui/screenflow/ScreenManager.h"

using namespace Engine;
using namespace Quenlow::AddressableExtras;
using namespace Quenlow::ScreenFlow;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Avatar::Screens;
using Entities::Components::AvatarComponent;
using Quenlow::AddressableExtras::Rules::SmoothFramerateScalingRule;
using testing::ElementsAre;
using Utils::ServiceLocator;

namespace {

// Keeps the appearance that it is opened with.
class Nickname final : public PopupBase {
public:
    std::optional<AvatarAppearance> Appearance;

    Routine Show(ScreenArguments args) override {
        Appearance = args.As<AvatarAppearance>();
        co_return;
    }

    Routine Hide(ScreenArguments) override { co_return; }
};

// Stands for World and Editor alike. Both routines finish at once, so a transition has nothing to
// wait for in the screens themselves.
class Plain final : public ScreenBase {
public:
    Routine Show(ScreenArguments) override { co_return; }

    Routine Hide(ScreenArguments) override { co_return; }
};

void BuildNickname(SceneNode& root) {
    root.Add<Rectangle>();
    root.Add<Nickname>();
}

void BuildPlain(SceneNode& root) {
    root.Add<Rectangle>();
    root.Add<Plain>();
}

void ConfigureScreen(UI::AddressableScreenConfig& config, std::string name) {
    config.SetName(std::move(name));
    config._asset->_assetReference = BuildPlain;
    config.AllowPopups = true;
    // The first test goes back from Editor to World, which needs permission to leave the one and
    // to return to the other.
    config.CanMoveBackFromHere = true;
    config.CanMoveBackToHere = true;
}

void BuildWorld(UI::AddressableScreenConfig& config) {
    ConfigureScreen(config, "World");
}

void BuildEditor(UI::AddressableScreenConfig& config) {
    ConfigureScreen(config, "Editor");
}

void BuildPopup(UI::AddressablePopupConfig& config) {
    config.SetName("Nickname");
    config._asset->_assetReference = BuildNickname;
}

void BuildManager(ScreenManagerConfig& config) {
    config.Screens = {AssetOf(BuildWorld), AssetOf(BuildEditor)};
    config.Popups = {AssetOf(BuildPopup)};
}

}

class AppearanceResolversTest : public WorldServerTest {
protected:
    AppearanceResolversTest() {
        ServiceLocator::Add(Queue);
        Pump->Start();
        SceneNode& root = MakeCanvas("Screens").Node();
        // The node stays inactive until the manager has its config and its start screen, so that
        // it doesn't wake up without them.
        root.SetActive(false);
        Screens = root.Add<ScreenManager>();
        Screens->Config = AssetOf(BuildManager);
        Screens->StartScreen = AssetOf(BuildWorld);
        root.SetActive(true);
        ServiceLocator::Add(Ref<ScreenManager>(Screens.Get()));
        // World has to be fully shown before Editor is entered, as it is the screen that a
        // submission returns to.
        WaitFor(AssetOf(BuildWorld));
        Screens->SendTrigger(AssetOf(BuildEditor));
        WaitFor(AssetOf(BuildEditor));
    }

    // Compares addresses, so it counts on AssetOf giving the same object for the same builder. The
    // right config alone is not enough, since the transition to it may still be running.
    void WaitFor(const ScreenConfig& config) {
        TurnUntil(
            [&] { return Screens->CurrentScreenConfig().Get() == &config && !Screens->IsTransiting(); });
    }

    // Has to be declared before Pump, whose initializer uses it: members are initialized in the
    // order of their declaration.
    const Ref<AddressableLoadQueue> Queue =
        Make<AddressableLoadQueue>(Make<SmoothFramerateScalingRule>(10, 30, 5, 20));
    const Ref<AssetQueuePump> Pump = Make<AssetQueuePump>(Queue);
    Handle<ScreenManager> Screens;
};

TEST_F(AppearanceResolversTest, ASubmittedAppearanceReachesEverybodyInTheRoom) {
    const Client other = Enter("other");
    const Client own = Enter("own");
    ServiceLocator::Add(own.Controller);
    const auto resolver = Make<EditAvatarScreenAppearanceResolver>();
    AvatarAppearance appearance = resolver->ResolveInitialAvatarAppearance();
    EXPECT_EQ(appearance.Dna.BodyType, 0.5f);
    EXPECT_THAT(appearance.EquippedItems, ElementsAre(1, 2));

    appearance.EquippedItems = {3, 900'002};
    appearance.Dna.HairColor = {1, 2, 3};
    resolver->SubmitAndCloseScreen(appearance);
    WaitFor(AssetOf(BuildWorld));
    for (const Client& client : {own, other}) {
        const auto profile = client.Find<AvatarComponent>(AvatarOf("own"))->Profile();
        // The old list {1, 2} has two items as well, so the size can't tell old from new, but the
        // first item can. The size is tested first so that there is an element 0 to read.
        TurnUntil(
            [&] { return profile->EquippedItems()->size() == 2 && (*profile->EquippedItems())[0] == 3; });
        EXPECT_EQ(profile->Dna(), appearance.Dna);
        EXPECT_EQ(profile->Nickname(), "own");
    }
    EXPECT_THAT(resolver->ResolveInitialAvatarAppearance().EquippedItems, ElementsAre(3, 900'002));
}

TEST_F(AppearanceResolversTest, ANewPlayersAppearanceIsHandedToTheNicknamePopup) {
    const auto resolver = Make<CreateAvatarAppearanceResolver>();
    resolver->_chooseNicknameOnboardingScreen = AssetOf(BuildPopup);
    resolver->SubmitAndCloseScreen({{0.25f, {1, 2, 3}, {4, 5, 6}}, {7, 8}});
    // Show fills in Appearance, so the popup has to exist and its transition has to be over before
    // the test reads it.
    TurnUntil([this] { return Screens->CurrentPopupInstance() && !Screens->IsTransiting(); });
    const auto& appearance = Screens->CurrentPopupInstance()->Node().Get<Nickname>()->Appearance;
    EXPECT_EQ(appearance->Dna, (ProfileSystem::Dna{0.25f, {1, 2, 3}, {4, 5, 6}}));
    EXPECT_THAT(appearance->EquippedItems, ElementsAre(7, 8));
}
