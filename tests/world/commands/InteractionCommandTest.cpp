/*
 * Checks commands that belong to an owner and are created from a shared, serialized description,
 * together with the filters that decide whether they may be performed. The description supplies
 * label, metadata and filter, and the owner can add metadata of its own. A filter returns a status
 * with a reason, which a composite passes on and a refused command writes to the log. The last
 * test connects filters to live entities and to the player's wallet.
 */
#include "world/commands/InteractionCommand.h"
#include "engine/scene/Scene.h"
#include "localization/TestTexts.h"
#include "world/commands/Filters.h"
#include "world/entities/components/ModeComponent.h"
#include "world/entities/components/SlotComponent.h"
#include "world/profile/PrivateProfileService.h"
#include "world/WorldTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace Gameplay::Entities;
using namespace Gameplay::Entities::Clickable;
using namespace Gameplay::WalletSystem;
using Gameplay::SlotSystem::SlotOccupancyCommandFilter;
using Localization::LocalizationKey;
using testing::ElementsAre;

namespace {

// A click without a camera or targets, for code that needs a click but not its contents.
class Click final : public IWorldClickInfo {
public:
    const Handle<Engine::Camera>& Camera() const override { return _camera; }

    const std::vector<RayCastCollisionData>& Targets() const override { return _targets; }

private:
    Handle<Engine::Camera> _camera;
    std::vector<RayCastCollisionData> _targets;
};

// A filter with a fixed result. It counts its calls.
class FixedFilter final : public AInteractionCommandFilter {
public:
    explicit FixedFilter(std::string reason = "")
        : _reason(std::move(reason)) {}

    FilterStatus GetStatus(const IWorldClickInfo&, const MetadataCollection& metadata) const override {
        ++Calls;
        // An empty reason means valid. Otherwise the reason serves as both key and text, so tests
        // can read it back from either.
        return ValidIf(_reason.empty(), LocalizationKey(_reason, _reason), metadata);
    }

    // It is mutable because the status is asked for through a const method.
    mutable int Calls = 0;

private:
    const std::string _reason;
};

class Thing final : public Component {};

}

class InteractionCommandTest : public WorldTest {
protected:
    InteractionCommandTest() { TestTexts::Use(); }

    const Ref<SerializedInteractionCommand> Sit = Make<SerializedInteractionCommand>();
    const Click Tap;
};

TEST_F(InteractionCommandTest, EachOwnerHasItsOwnCommandUntilItIsDestroyed) {
    Sit->_metadata = {Make<AMetadata::ColorParameter>(Color::Black), Make<AMetadata::Offer>("asset")};
    auto& chair = NewNode("Chair").Add<Thing>();
    auto& stool = NewNode("Stool").Add<Thing>();
    Ref<InteractionCommand> command = Sit->GetForComponent(chair);
    EXPECT_NE(Sit->GetForComponent(stool), command);
    // The same owner gets the same command, but the metadata passed now is applied to it: the
    // offer changes from "asset" to "owner", while the colour still comes from the description.
    EXPECT_EQ(Sit->GetForComponent(chair, {}, {Make<AMetadata::Offer>("owner")}), command);
    EXPECT_EQ(AMetadata::Offer::GetOrDefault(command->Metadata()), "owner");
    EXPECT_EQ(command->GetButtonBgColor(), Color::Black);
    EXPECT_FLOAT_EQ(command->InteractionDistance(), 4.29f);
    EXPECT_FLOAT_EQ(Sit->InteractionDistance(), 3);

    // The test gives up its own reference here, so what keeps the command alive from now on is its
    // tie to the chair. Destroying the chair must end it.
    const Handle<InteractionCommand> observed = std::exchange(command, nullptr);
    EXPECT_TRUE(observed);
    DestroyNow(chair);
    EXPECT_FALSE(observed);
}

TEST_F(InteractionCommandTest, OnlyAValidCommandIsPerformed) {
    // The parameter "it" fills the placeholder, which is why the warning below says "Sit on it".
    Sit->_label = {"sit", "Sit on {0}"};
    const Ref<InteractionCommand> command = Sit->GetForComponent(NewNode("Chair").Add<Thing>(), {},
        {Make<AMetadata::LocalizationParameters>(std::vector<std::string>{"it"})});
    int performed = 0;
    command->Performed().Subscribe([&] { ++performed; });
    // Of the three attempts this one counts. The second is blocked and the third is refused by the
    // filter.
    command->Perform(Tap);
    command->Blocked = true;
    command->Perform(Tap);
    command->Blocked = false;
    // The filter is set on the description after the command was created and still takes effect,
    // so the command doesn't keep the filter it started with.
    Sit->_filter = Make<FixedFilter>("Taken");
    command->Perform(Tap);
    EXPECT_EQ(performed, 1);
    EXPECT_THAT(Logged(LogLevel::Warning),
        testing::Contains("Attempted to perform Sit on it, but it was invalid: Taken"));
    EXPECT_THAT(command->GetStatus(Tap).LocalizedArgs(), ElementsAre("it"));
}

TEST_F(InteractionCommandTest, FiltersCombine) {
    const auto a = Make<FixedFilter>("A"), b = Make<FixedFilter>("B"), valid = Make<FixedFilter>();
    const auto filter = Make<CompositeCommandFilter>();
    const auto reason = [&](CombineMode mode, std::vector<Ref<AInteractionCommandFilter>> filters) {
        filter->_mode = mode;
        filter->_filters = std::move(filters);
        return filter->GetStatus(Tap, {}).LocalizedReasonKey().Key();
    };
    // With All the first failing filter gives the reason, with Any the last one does if none is
    // valid.
    EXPECT_EQ(reason(CombineMode::All, {valid, a, b}), "A");
    EXPECT_EQ(reason(CombineMode::Any, {a, b}), "B");
    // The call count shows that Any stops at the first valid filter and doesn't ask those after
    // it.
    const int calls = b->Calls;
    EXPECT_EQ(reason(CombineMode::Any, {a, valid, b}), "");
    EXPECT_EQ(b->Calls, calls);
    // The left side of the comma is called just to empty the filter list. Any without filters
    // counts as valid.
    EXPECT_TRUE((reason(CombineMode::Any, {}), filter->GetStatus(Tap, {}).IsValid()));
}

TEST_F(InteractionCommandTest, FiltersCheckEntitiesAndTheWallet) {
    auto& behaviour = NewNode("Seat").Add<Behaviours::EntityBehaviour>();
    behaviour._id = "seat";
    const auto modes = Make<ModeCommandFilter>();
    modes->_subject = behaviour;
    modes->_allowedModes = {-1};
    const auto vacant = Make<SlotOccupancyCommandFilter>();
    vacant->_subject = behaviour;
    vacant->_allowWhenVacant = true;
    EXPECT_TRUE(modes->GetStatus(Tap, {}).IsValid()) << "it has no mode yet";
    const auto slot = Make<Components::SlotComponent>(nullptr, nullptr);
    // The id matches the one on the behaviour, which links the filters to this entity. Its fresh
    // mode isn't -1, so the mode filter now refuses it, while the slot is still vacant.
    Entities->RegisterEntity(
        EntityId("seat"), EntitySystem::Components{Make<Components::ModeComponent>(), slot});
    EXPECT_FALSE(modes->GetStatus(Tap, {}).IsValid());
    EXPECT_TRUE(vacant->GetStatus(Tap, {}).IsValid());
    // Someone takes the slot, and the filter that allows vacant slots has to notice it without
    // being set up again.
    slot->Execute(Messages::SlotMessage(EntityId("seat"), EntityId("ana")));
    EXPECT_FALSE(vacant->GetStatus(Tap, {}).IsValid());

    const auto profile = Make<Gameplay::ProfileSystem::PrivateProfileService>();
    Gameplay::Utils::ServiceLocator::Add(profile);
    MetadataCollection metadata;
    const auto price = Make<PriceCommandFilter>();
    EXPECT_TRUE(price->GetStatus(Tap, metadata).IsValid()) << "it costs nothing";
    metadata.Add(Make<AMetadata::Price>(Gameplay::Store::CurrencyPrice{Money(Currency::HardCurrency, 5)}));
    EXPECT_FALSE(price->GetStatus(Tap, metadata).IsValid());
    // The wallet was empty before and now holds exactly the price, which is enough.
    profile->Profile()->SetWallet(Money(Currency::HardCurrency, 5));
    EXPECT_TRUE(price->GetStatus(Tap, metadata).IsValid());
}
