#include "player/HandTest.h"

#include "avatar/TestAvatar.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "localization/TestTexts.h"
#include "player/hand/GestureService.h"
#include "protocol/gestures.pb.h"
#include "support/ReplaceService.h"
#include "ui/PlainToasts.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/GestureComponent.h"
#include "world/entities/components/ModeComponent.h"
#include "world/items/ItemService.h"

#include <semaphore>

using namespace Engine;
using namespace Quenlow::AddressableExtras;
using namespace Quenlow::Zimbary::Gameplay;
using namespace ItemSystem::Holdables;
using namespace ToastSystem;
using Animation::PlayerHoldableAnimationData;
using Entities::Components::ModeComponent;
using Quenlow::AnimatorExtras::DefaultVariants;
using Quenlow::AnimatorExtras::PlayerClips;
using testing::ElementsAre;
using testing::IsEmpty;
using Utils::ServiceLocator;

namespace {

class ModePart final : public Component, public Entities::IEntityPartController {
public:
    std::vector<Ref<Entities::AEntityComponent>> Construct(const Entities::EntityId&) override {
        return {Make<ModeComponent>()};
    }
};

void BuildThing(SceneNode& root) {
    root.Add<Entities::Behaviours::EntityBehaviour>()._manualRegister = true;
    root.Add<ModePart>();
}

Image Draw() {
    return {1, 1};
}

Ref<Sprite> ToSprite(Image image) {
    return Make<Sprite>(Make<Texture>(std::move(image)));
}

template <class Data>
Ref<Data> Movement(DefaultVariants variant, PlayerClips replaced) {
    const auto data = Make<Data>();
    data->_overrides._variant = variant;
    data->_overrides.Add(replaced, *Still("", 1, variant != DefaultVariants::Once));
    return data;
}

}

HandTest::HandTest() {
    const auto movement = [this]<class Data>(const Ref<Data>& data) {
        _animations.push_back(data);
        return Handle<Data>(data);
    };
    const auto hold = movement(Movement<PlayerHoldableAnimationData>(
        DefaultVariants::SimpleLoop, PlayerClips::HOLDABLE_SIMPLE_LOOP));
    const auto use =
        movement(Movement<PlayerHoldableAnimationData>(DefaultVariants::Once, PlayerClips::HOLDABLE_ONCE));
    const auto make = []<class Item>(Ref<Item>& item, int id, std::string name) {
        item = Make<Item>();
        item->_id = id;
        item->_addressableIcon = {Draw, ToSprite};
        item->SetName(std::move(name));
    };
    make(Drink, 1, "drink");
    make(Torch, 2, "torch");
    make(Wave, 1, "wave");
    make(Dance, 2, "dance");
    for (const Ref<HoldableItem>& item : {Drink, Torch}) {
        item->ObjectTemplate = {BuildThing};
        item->DefaultHoldStance.Add(PlayerClips::HOLDABLE_DEFAULT, *Still("", 1));
        item->States[0].PlayerAnimation = hold;
        item->States[0].ShouldShowInHUD = true;
    }
    Torch->Cloneable = false;
    Drink->States.resize(3);
    Drink->States[1].PlayerAnimation = use;
    Drink->States[1].ShouldShowInHUD = true;
    Drink->States[1].Cooldown = 2;
    Drink->States[2].PlayerAnimation = hold;
    Drink->States[2].Mask = MaskType::UpperBody;
    Drink->States[2].SlotAttachment = HoldableSlotAttachment::Waist;
    Wave->_animationOverride = movement(
        Movement<Animation::PlayerGestureAnimationData>(DefaultVariants::Once, PlayerClips::SIMPLE_GESTURE));
    Dance->_animationOverride = movement(Movement<Animation::PlayerGestureAnimationData>(
        DefaultVariants::SimpleLoop, PlayerClips::GESTURE_SIMPLE_LOOP));

    ReplaceService(
        Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{{Drink, Torch, Wave, Dance}}));
    ReplaceService(HotBar);
    ReplaceService(Make<Gestures::GestureService>(Controller));
    TestTexts::Use();
    Toasts = PlainToasts::Make();
    ReplaceService(Toasts);
}

int HandTest::Playing(const PlayerController& player, const char* category) {
    return player.Animator().Animator()->GetInt(Animator::Hash(category));
}

bool HandTest::Holds(const PlayerController& player, const HoldableItem& item) {
    const auto held = player.Holdable()->TryGetHeld();
    const auto thing = held ? ServiceLocator::Get<Entities::EntitySystem>()->TryGet(*held) : nullptr;
    const auto holdable = thing ? thing->GetComponent<Entities::Components::HoldableComponent>() : nullptr;
    return holdable && holdable->Item.Get() == &item && Playing(player, "HoldableUse") >= 0;
}

void HandTest::Take(LocalPlayerController& player, const HoldableItem& item) {
    player.Hold(item.Id(), LocalPlayerController::HoldableOriginType::HotBar, true);
    TurnUntil([&] { return Holds(player, item); });
}

void HandTest::PressKey(const char* path) {
    Part<Input>().Write(path, 1);
    Turn();
    Part<Input>().Write(path, 0);
    Turn();
}

TEST_F(HandTest, AThingIsHeldAndRemovedWhenTheServerSaysSo) {
    LocalPlayerController& player = Enter();
    player.Hold(Drink->Id(), LocalPlayerController::HoldableOriginType::HotBar, true);
    EXPECT_FALSE(player.IsHoldingSomething());
    TurnUntil([&] { return Holds(player, *Drink); });
    EXPECT_EQ(player.HoldableSlotId().ToString(), player.Entity()->Id().ToString() + "+holdable0");
    EXPECT_EQ(Playing(player, "HoldableHoldArm"), 0);

    // This state has another mask and another place for the thing.
    player.SetState(&Drink->States[2]);
    TurnUntil([&] { return Playing(player, "HoldableHoldUpperBody") == 0; });
    EXPECT_EQ(Playing(player, "HoldableHoldArm"), -1);
    EXPECT_EQ(player.CharacterView()->HoldableSlot()->Node().Parent()->Name(), "Hips");

    // One thing replaces another.
    Take(player, *Torch);
    EXPECT_THROW(player.SetState(&Drink->States[1]), InvalidOperationError);
    HotBar->SetCapacity(2);
    HotBar->TryToFavoriteItem(Torch, HotBar::HotBarActionType::HOLDABLE);
    HotBar->TryToFavoriteItem(Drink, HotBar::HotBarActionType::HOLDABLE);
    player.DestroyHoldable(false);
    TurnUntil([&] { return !player.IsHoldingSomething(); });
    EXPECT_EQ(Playing(player, "HoldableUse"), -1);
    EXPECT_EQ(Playing(player, "HoldableHoldArm"), -1);
    EXPECT_FALSE(HotBar->IsItemFavorite(Torch->Id())) << "there is no other one to take";
    EXPECT_TRUE(HotBar->IsItemFavorite(Drink->Id()));
    EXPECT_THROW(player.DestroyHoldable(false), InvalidOperationError);
    EXPECT_THROW(player.ReleaseHeldAt({}), InvalidOperationError);
}

TEST_F(HandTest, AMovementThatEndsByItselfLeadsBackToTheFirstState) {
    LocalPlayerController& player = Enter();
    Take(player, *Drink);
    const auto mode = Entities->Get(*player.Holdable()->TryGetHeld())->GetComponent<ModeComponent>();
    player.SetStateImmediate(&Drink->States[1]);
    TurnUntil([&] { return mode->Mode() == 1; });
    EXPECT_EQ(Playing(player, "HoldableUse"), 0);
    TurnUntil([&] { return mode->Mode() == 0; }, Frame);
    TurnUntil([&] { return Playing(player, "HoldableUse") == 1; }, Frame);
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
}

TEST_F(HandTest, AThingThatCannotBeReplacedStaysUntilItIsDestroyedByForce) {
    LocalPlayerController& player = Enter();
    player.Hold(Drink->Id(), LocalPlayerController::HoldableOriginType::HotBar, false);
    TurnUntil([&] { return Holds(player, *Drink); });
    player.Hold(Torch->Id(), LocalPlayerController::HoldableOriginType::HotBar, true);
    player.ReleaseHeldAt({});
    player.DestroyHoldable(false);
    EXPECT_EQ(Toasts->ToastCount(), 3);
    Settle();
    EXPECT_TRUE(Holds(player, *Drink));
    player.DestroyHoldable(true);
    Take(player, *Torch);
}

TEST_F(HandTest, AThingIsTakenBackHoweverLateItComesUnlessThePlayerHasRequestedAnother) {
    using enum LocalPlayerController::HoldableOriginType;
    LocalPlayerController& player = Enter();
    const int early = player.Hold(Drink->Id(), Slot, false);
    player.TakeBack(early);
    WaitUntilThingIsTakenBack();
    EXPECT_FALSE(player.IsHoldingSomething());

    const int first = player.Hold(Drink->Id(), Slot, true);
    const int second = player.Hold(Drink->Id(), Slot, false);
    EXPECT_EQ(player.Hold(Torch->Id(), Slot, true), 0) << "the drink cannot be replaced";
    player.TakeBack(first);
    Settle();
    EXPECT_TRUE(Holds(player, *Drink));
    player.TakeBack(second);
    TurnUntil([&] { return !player.IsHoldingSomething(); });
    Take(player, *Torch);
    player.TakeBack(second);
    Settle();
    EXPECT_TRUE(Holds(player, *Torch));
}

TEST_F(HandTest, AThingThatIsPutDownCanBePickedUpByOthers) {
    LocalPlayerController& player = Enter();
    const Other bob = Join("bob");
    RemotePlayerController& other = Meet(bob);
    Take(player, *Drink);
    const Entities::EntityId thing = *player.Holdable()->TryGetHeld();
    player.ReleaseHeldAt({1, 2, 3});
    TurnUntil([&] { return !player.IsHoldingSomething(); });
    const auto place = Entities->Get(thing)->GetComponent<Entities::Components::TransformComponent>();
    TurnUntil([&] { return place->Position() == Vector3(1, 2, 3); });

    Server::Generated::HoldExistingEntity request;
    request.set_entityid(thing.ToString());
    request.set_handslotentity(other.HoldableSlotId().ToString());
    bob.Send("hee", request);
    TurnUntil([&] { return Holds(other, *Drink); });
    player.Hold(thing, LocalPlayerController::HoldableOriginType::ExistentHoldable);
    Settle();
    EXPECT_TRUE(Holds(other, *Drink));
}

TEST_F(HandTest, GesturesAreSeenByEverybodyAndEndByThemselves) {
    LocalPlayerController& player = Enter();
    const Other bob = Join("bob");
    RemotePlayerController& other = Meet(bob);
    const auto service = ServiceLocator::Get<Gestures::GestureService>();
    std::vector<int> updates;
    player.Entity()->GetComponent<Entities::Components::GestureComponent>()->OnGestureChanged().Subscribe(
        [&](int id) { updates.push_back(id); });

    service->UseGesture(*Wave);
    EXPECT_EQ(Playing(player, "Gestures"), -1);
    TurnUntil([&] { return Playing(player, "Gestures") == 0; });
    TurnUntil([&] { return updates.size() == 2; }, Frame);
    service->UseGesture(*Dance);
    TurnUntil([&] { return Playing(player, "Gestures") == 1; });
    Turn(Frame, 200);
    EXPECT_THAT(updates, ElementsAre(Wave->Id(), -1, Dance->Id())) << "a dance goes on";
    service->StopGesture();
    TurnUntil([&] { return Playing(player, "Gestures") == -1; });

    Server::Generated::GestureUpdateRequest request;
    request.set_itemid(Wave->Id());
    bob.Send("gup", request);
    TurnUntil([&] { return Playing(other, "Gestures") == 0; }, Frame);
    TurnUntil([&] { return Playing(other, "Gestures") == -1; }, Frame);
    Settle();
    EXPECT_EQ(
        other.Entity()->GetComponent<Entities::Components::GestureComponent>()->CurrentGesture(), Wave->Id())
        << "only his own client asks for its end";
}

namespace {

void BuildMusic(QLCore::AudioSystem::EventData::SimpleAudioEventData& music) {
    music.Clip = GameAudio::MakeClip("music");
    music.Loop = true;
}

}

TEST_F(HandTest, MusicGoesOnAsLongAsItsDance) {
    LocalPlayerController& player = Enter();
    const auto service = ServiceLocator::Get<Gestures::GestureService>();
    Dance->_audioEffect = {BuildMusic};
    service->UseGesture(*Dance);
    TurnUntil([&] { return Playing(player, "Gestures") == 1; });
    Turn(1, 5);
    EXPECT_EQ(GameAudio::Playing(), "music ");
    service->UseGesture(*Wave);
    TurnUntil([&] { return Playing(player, "Gestures") == 0 && GameAudio::Playing().empty(); });

    service->UseGesture(*Dance);
    TurnUntil([&] { return Playing(player, "Gestures") == 1; });
    service->StopGesture();
    TurnUntil([&] { return GameAudio::Playing().empty(); });
}

TEST_F(HandTest, MusicPlaysOnlyOnceForAnAvatarThatCannotDanceYet) {
    LocalPlayerController& player = Enter();
    const auto service = ServiceLocator::Get<Gestures::GestureService>();
    Dance->_audioEffect = {BuildMusic};
    service->UseGesture(*Wave);
    TurnUntil([&] { return Playing(player, "Gestures") == 0; });
    // The avatar gets no further, as on a seat.
    player.Animator().Animator()->SetEnabled(false);
    service->UseGesture(*Dance);
    TurnUntil([] { return GameAudio::Playing() == "music "; });
    Turn(1, 5);
    EXPECT_EQ(GameAudio::Playing(), "");
}

namespace {

// A sound that is not loaded until the test allows it.
std::binary_semaphore soundIsThere{0};

int ReadSlowly() {
    soundIsThere.acquire();
    return 0;
}

Ref<QLCore::AudioSystem::EventData::SimpleAudioEventData> ToSound(int) {
    return Make<QLCore::AudioSystem::EventData::SimpleAudioEventData>();
}

}

TEST_F(HandTest, AGestureThatWaitsForItsSoundOutlivesTheOneBefore) {
    LocalPlayerController& player = Enter();
    const auto service = ServiceLocator::Get<Gestures::GestureService>();
    const auto gesture = player.Entity()->GetComponent<Entities::Components::GestureComponent>();
    Dance->_audioEffect = {ReadSlowly, ToSound};
    service->UseGesture(*Wave);
    TurnUntil([&] { return Playing(player, "Gestures") == 0; });
    service->UseGesture(*Dance);
    TurnUntil([&] { return gesture->CurrentGesture() == Dance->Id(); });
    Turn(Frame, 90);
    EXPECT_EQ(Playing(player, "Gestures"), -1);
    Settle();
    EXPECT_EQ(gesture->CurrentGesture(), Dance->Id()) << "nobody has asked for its end";
    soundIsThere.release();
}

TEST_F(HandTest, ANewPlayerSeesWhatOthersHoldAndDo) {
    const Other bob = Join("bob");
    Server::Generated::HoldEntity hold;
    hold.set_itemid(Drink->Id());
    hold.set_handslotentityid(bob.Entity.ToString() + "+holdable0");
    bob.Send("he", hold);
    Server::Generated::GestureUpdateRequest dance;
    dance.set_itemid(Dance->Id());
    bob.Send("gup", dance);
    Enter();
    RemotePlayerController& other = Meet(bob);
    TurnUntil([&] { return Holds(other, *Drink) && Playing(other, "Gestures") == 1; }, Frame);
}

TEST_F(HandTest, OfQuickChangesTheLastOneCounts) {
    LocalPlayerController& player = Enter();
    const auto origin = LocalPlayerController::HoldableOriginType::HotBar;
    for (const Ref<HoldableItem>& item : {Drink, Torch, Drink, Torch})
        player.Hold(item->Id(), origin, true);
    TurnUntil([&] { return Holds(player, *Torch); });
    Settle();
    EXPECT_TRUE(Holds(player, *Torch));
    EXPECT_NO_THROW(player.SetState(Torch->States.data()));
    EXPECT_THROW(player.SetState(Drink->States.data()), InvalidOperationError);
    player.Hold(Drink->Id(), origin, true);
    TurnUntil([&] { return Holds(player, *Drink); });
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
}

TEST_F(HandTest, FavouritesFillTheHotBarInOrder) {
    using enum HotBar::HotBarActionType;
    std::vector<int> added;
    std::vector<int> removed;
    HotBar->OnItemFavorited().Subscribe([&](int index) { added.push_back(index); });
    HotBar->OnItemUnfavorited().Subscribe([&](int index) { removed.push_back(index); });
    EXPECT_FALSE(HotBar->TryToFavoriteItem(Drink, HOLDABLE)) << "there is no bar yet";
    HotBar->SetCapacity(3);
    EXPECT_TRUE(HotBar->TryToFavoriteItem(Drink, HOLDABLE));
    EXPECT_FALSE(HotBar->TryToFavoriteItem(Drink, HOLDABLE));
    EXPECT_TRUE(HotBar->TryToFavoriteItem(Wave, GESTURE));
    EXPECT_TRUE(HotBar->TryToFavoriteItem(Dance, GESTURE));
    EXPECT_FALSE(HotBar->TryToFavoriteItem(Torch, HOLDABLE));
    HotBar->Delete(*Torch);
    HotBar->Delete(*Drink);
    EXPECT_EQ(HotBar->Get(*Dance), 1);
    EXPECT_EQ(HotBar->Get(*Drink), -1);
    EXPECT_TRUE(HotBar->IsItemFavorite(Wave->Id()));
    EXPECT_THAT(added, ElementsAre(0, 1, 2));
    EXPECT_THAT(removed, ElementsAre(0));
    HotBar->SetCapacity(3);
    EXPECT_EQ(HotBar->GetItems().size(), 2);
    HotBar->SetCapacity(4);
    EXPECT_TRUE(HotBar->GetItems().empty());
}
