#include "engine/graphics/Camera.h"
#include "engine/graphics/ClearView.h"
#include "engine/graphics/Shell.h"
#include "engine/scene/Scene.h"
#include "physics/BoxCollider.h"
#include "player/click/ComponentFetcher.h"
#include "player/click/InteractionContext.h"
#include "player/commands/PlayerFilters.h"
#include "player/HandTest.h"
#include "world/commands/AClickableEntity.h"
#include "world/entities/components/ActivityComponent.h"
#include "world/entities/messages/ActivityMessage.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities::Clickable;
using InputSystem::WorldClick::Data::InteractionCommands;
using InputSystem::WorldClick::Data::InteractionContext;
using InputSystem::WorldClick::Data::IWorldClick;
using InputSystem::WorldClick::Data::IWorldClickInteraction;
using InputSystem::WorldClick::Data::WorldClickInteractiveSelectCommandHandler;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Thing final : public Component, public AClickableEntity {
public:
    std::vector<Ref<InteractionCommand>> Commands() override {
        if (Refused)
            Utils::ServiceLocator::Get<IWorldClick>()->Refuse(
                Refused, CurrentCollisionData(), [this] { ++Reasons; });
        std::vector<Ref<InteractionCommand>> commands;
        for (const auto& kind : Kinds)
            commands.push_back(kind->GetForComponent(*this, CurrentCollisionData()));
        return commands;
    }

    std::vector<Ref<SerializedInteractionCommand>> Kinds;
    // The command that the thing refuses, or none.
    Ref<SerializedInteractionCommand> Refused;
    // How often the player was told why.
    int Reasons = 0;
};

class Refusal final : public AInteractionCommandFilter {
public:
    FilterStatus GetStatus(const IWorldClickInfo&, const MetadataCollection& metadata) const override {
        return ValidIf(false, {"", "never"}, metadata);
    }
};

// A command with this label, which belongs on an object.
Ref<SerializedInteractionCommand> Kind(
    const char* label, InteractionType type = InteractionType::Implicit, int order = 0) {
    const auto kind = Make<SerializedInteractionCommand>();
    kind->_label = {"", label};
    kind->_type = type;
    kind->_sortOrder = order;
    return kind;
}

}

class WorldClickTest : public HandTest {
protected:
    WorldClickTest() {
        Clicks.Clicked().Subscribe(&InputSystem::WorldClick::FetchCommands);
        Clicks._targetLayers = {LayerMask::All().Bits & ~LayerMask::Of(OwnLayer).Bits};
    }

    LocalPlayerController& Enter() {
        LocalPlayerController& player = HandTest::Enter();
        player.Root()->SetLayer(OwnLayer);
        return player;
    }

    // Adds a box that offers these commands.
    static Thing& AddThing(const Vector3& place, std::vector<Ref<SerializedInteractionCommand>> kinds) {
        SceneNode& node = NewNode("Thing");
        node.Transform().SetPosition(place);
        node.Add<BoxCollider>();
        auto& thing = node.Add<Thing>();
        thing.Kinds = std::move(kinds);
        return thing;
    }

    // Begins a press on what lies at this place.
    Ref<IWorldClickInteraction> Press(
        const Vector3& place, WorldClickInteractiveSelectCommandHandler choose = {}) {
        return Clicks.Begin(nullptr, {place + Vector3(0, 20, 0), -Axis::Up}, std::move(choose));
    }

    // Chooses the last of the offered commands.
    WorldClickInteractiveSelectCommandHandler ChooseLast() {
        return [this](const auto&, const InteractionCommands& offered) {
            Offered = LabelsOf(offered);
            return CompletedTask(offered.back());
        };
    }

    static std::vector<std::string> LabelsOf(const InteractionCommands& commands) {
        std::vector<std::string> labels;
        for (const auto& command : commands)
            labels.push_back(command->GetLocalizedLabel());
        return labels;
    }

    static constexpr int OwnLayer = 8;
    std::vector<std::string> Offered;
};

TEST_F(WorldClickTest, AShortPressPerformsTheBestCommandAndALongOneLetsThePlayerChoose) {
    Enter();
    const auto sit = Kind("sit", InteractionType::Implicit, 5);
    const auto look = Kind("look", InteractionType::ExplicitOnly);
    Thing& bench = AddThing({2, 0, 0}, {look, sit});
    std::string done;
    sit->GetForComponent(bench)->Performed().Subscribe([&] { done += "sit "; });
    look->GetForComponent(bench)->Performed().Subscribe([&] { done += "look "; });

    const auto press = Press({2, 0, 0}, ChooseLast());
    EXPECT_THAT(LabelsOf(press->Candidates()), ElementsAre("sit", "look"));
    press->CompleteSingle();
    press->CompleteMany();
    EXPECT_EQ(done, "sit ");
    EXPECT_THAT(Offered, IsEmpty());
    Press({2, 0, 0}, ChooseLast())->CompleteMany();
    EXPECT_EQ(done, "sit look ");
    EXPECT_THAT(Offered, ElementsAre("sit", "look"));
    EXPECT_FALSE(Press({300, 0, 0}));
}

TEST_F(WorldClickTest, OnlyWhatIsInReachCountsWhenPressedAndWhenDone) {
    LocalPlayerController& player = Enter();
    const auto sit = Kind("sit");
    Thing& near = AddThing({4, 0, 0}, {sit});
    AddThing({6, 0, 0}, {sit});
    int done = 0;
    sit->GetForComponent(near)->Performed().Subscribe([&] { ++done; });
    EXPECT_THAT(Press({6, 0, 0})->Candidates(), IsEmpty());
    const auto press = Press({4, 0, 0});
    EXPECT_EQ(press->Candidates().size(), 1);
    player.TeleportTo({-3, 0, 0}, Axis::Forward).Forget();
    Turn(Frame, 10);
    press->CompleteSingle();
    EXPECT_EQ(done, 0);
    Clicks._maxDistanceFromPlayer = 5;
    EXPECT_THAT(dynamic_cast<InteractionContext&>(*Press({4, 0, 0})).Targets(), IsEmpty());
}

TEST_F(WorldClickTest, ThePlayersOldPositionWhichTheServerSendsBackLateDoesNotCount) {
    const LocalPlayerController& player = Enter();
    AddThing({4, 0, 0}, {Kind("sit")});
    Entities->Dispatcher().Dispatch(Make<Entities::Messages::TransformMessage>(
        false, Server::DataStructures::RemoteEntityState{player.Entity()->Id(), {-9, 0, 0}}));
    Turn(0, 2);
    EXPECT_EQ(Press({4, 0, 0})->Candidates().size(), 1);
}

TEST_F(WorldClickTest, AShortPressGetsTheReasonForARefusalInsteadOfWhatLiesBehind) {
    Enter();
    Thing& door = AddThing({4, 0, 0}, {});
    door.Refused = Kind("open", InteractionType::Implicit, 1);
    Thing& seat = AddThing({4, -1, 0}, {Kind("sit")});
    int done = 0;
    seat.Kinds[0]->GetForComponent(seat)->Performed().Subscribe([&] { ++done; });
    const auto press = Press({4, 0, 0}, ChooseLast());
    EXPECT_THAT(LabelsOf(press->Candidates()), ElementsAre("sit"));
    EXPECT_EQ(door.Reasons, 0) << "The press may still become a drag of the camera.";
    press->CompleteSingle();
    EXPECT_EQ(door.Reasons, 1);
    EXPECT_EQ(done, 0);
    Press({4, 0, 0}, ChooseLast())->CompleteMany();
    EXPECT_EQ(done, 1) << "The menu still leads to the seat.";

    door.Refused->_interactionDistance = 2;
    Press({4, 0, 0})->CompleteSingle();
    EXPECT_EQ(door.Reasons, 1) << "The door is too far away.";
    EXPECT_EQ(done, 2);
}

TEST_F(WorldClickTest, APressGoesThroughWhatTheCameraLeavesOut) {
    Enter();
    const Thing& near = AddThing({2, 0, 0}, {Kind("near")});
    AddThing({2, 0, 2}, {Kind("far")});
    SceneNode& node = NewNode("Camera");
    node.Transform().SetPosition({2, 0, -2});
    const Handle<Camera> camera = node.Add<Camera>();
    auto& view = node.Add<ClearView>();
    const auto press = [&] { return Clicks.Begin(camera, camera->ViewportToRay({0.5f, 0.5f}), {}); };
    const auto offered = [&] { return LabelsOf(press()->Candidates()); };
    EXPECT_THAT(offered(), ElementsAre("far", "near"));
    view._cut = Plane::Through({2, 0, 0.6f}, Axis::Forward);
    EXPECT_THAT(offered(), ElementsAre("far"));

    // A whole thing is left out, also where a press hits something beside it.
    Clicks._raycastMargin = 1.2f;
    view._cut = ClearView::NoCut;
    near.Node().SetParent(&NewNode("Square"));
    view.LeaveOut(std::array{near.Node().Add<StandingThing>().Place()}, 1);
    EXPECT_THAT(offered(), ElementsAre("far"));

    // From behind a wall, one sees nothing beside the room.
    view._rooms = {PlacementMatrix({2, 0, 1}, Quaternion(1, 0, 0, 0), {1, 1, 4})};
    EXPECT_THAT(offered(), ElementsAre("far"));
    view._rooms = {PlacementMatrix({4, 0, 1}, Quaternion(1, 0, 0, 0), {1, 1, 4})};
    EXPECT_FALSE(press());
}

TEST_F(WorldClickTest, ANewPressReplacesTheFormerOneOnlyWhenItIsCompleted) {
    Enter();
    const auto sit = Kind("sit");
    Thing& bench = AddThing({2, 0, 0}, {sit});
    int done = 0;
    sit->GetForComponent(bench)->Performed().Subscribe([&] { ++done; });
    const auto first = Press({2, 0, 0});
    const auto second = Press({2, 0, 0});
    first->CompleteSingle();
    EXPECT_EQ(done, 1);
    const auto third = Press({2, 0, 0});
    third->CompleteSingle();
    second->CompleteSingle();
    EXPECT_EQ(done, 2) << "the third press has ended the second";
}

TEST_F(WorldClickTest, TheBestIsTheFirstUnlessThePlayerMustChooseBeforeTheSecond) {
    using enum InteractionType;

    struct Case {
        std::vector<InteractionType> Types;
        std::string Best;
    };

    for (const Case& offered : {Case{{Implicit, Implicit, ForceExplicit}, "0"},
             Case{{Implicit, ForceExplicit, Implicit}, ""}, Case{{ExplicitOnly, Implicit}, "1"},
             Case{{ExplicitOnly}, ""}, Case{{Implicit, ForceExplicit}, ""}}) {
        auto& owner = NewNode("Owner").Add<Thing>();
        InteractionCommands commands;
        for (const InteractionType type : offered.Types)
            commands.push_back(Kind(std::to_string(commands.size()).c_str(), type)->GetForComponent(owner));
        const auto click = Make<InteractionContext>(
            nullptr, std::vector<InputSystem::WorldClick::Data::RayCastCollisionData>());
        click->SetResults(commands);
        EXPECT_EQ(click->Best() ? click->Best()->GetLocalizedLabel() : "", offered.Best);
    }
    const auto refused = Kind("refused");
    refused->_filter = Make<Refusal>();
    auto& owner = NewNode("Owner").Add<Thing>();
    const auto click =
        Make<InteractionContext>(nullptr, std::vector<InputSystem::WorldClick::Data::RayCastCollisionData>());
    click->SetResults({refused->GetForComponent(owner), Kind("next")->GetForComponent(owner)});
    EXPECT_EQ(click->Best()->GetLocalizedLabel(), "next");
    EXPECT_EQ(click->Candidates().size(), 2);
}

TEST_F(WorldClickTest, CommandsCanDependOnThePlayersDistanceJobAndHeldItem) {
    LocalPlayerController& player = Enter();
    AddThing({4, 0, 0}, {});
    const auto press = Press({4, 0, 0});
    const auto& click = dynamic_cast<const IWorldClickInfo&>(*press);
    const MetadataCollection nothing;

    PlayerDistanceCommandFilter distance;
    distance._maxDistance = 3;
    EXPECT_FALSE(distance.GetStatus(click, nothing).IsValid());
    distance._maxDistance = 5;
    EXPECT_TRUE(distance.GetStatus(click, nothing).IsValid());

    ActivityCommandFilter idle, working;
    working._requiredActivity = Server::DataStructures::ActivityId::Bartender;
    EXPECT_TRUE(idle.GetStatus(click, nothing).IsValid());
    EXPECT_FALSE(working.GetStatus(click, nothing).IsValid());
    Entities::Messages::ActivityMessage job(
        player.Entity()->Id(), Server::DataStructures::ActivityId::Bartender);
    player.Entity()->GetComponent<Entities::Components::ActivityComponent>()->Execute(job);
    EXPECT_FALSE(idle.GetStatus(click, nothing).IsValid());
    EXPECT_TRUE(working.GetStatus(click, nothing).IsValid());

    HoldableItemTagCommandFilter noFire;
    const auto fire = Make<TagSystem::Tag>();
    fire->Id = "fire";
    noFire._tags = {fire};
    Torch->_itemTags = {fire};
    EXPECT_FALSE(noFire.GetStatus(click, nothing).IsValid()) << "his hand is empty";
    Take(player, *Drink);
    EXPECT_TRUE(noFire.GetStatus(click, nothing).IsValid());
    Take(player, *Torch);
    EXPECT_FALSE(noFire.GetStatus(click, nothing).IsValid());
}
