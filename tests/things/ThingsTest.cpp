#include "things/ThingsTest.h"

#include "localization/TestTexts.h"
#include "things/items/Droppable.h"
#include "things/modes/AnimatorModeController.h"
#include "things/slots/Grabbable.h"
#include "things/slots/OccupantView.h"
#include "things/slots/SimpleSlot.h"
#include "world/configuration/EntityInteractionSettings.h"
#include "world/configuration/GlobalAudios.h"
#include "world/entities/components/HoldableComponent.h"
#include "world/entities/EntitySystemSettings.h"
#include "world/items/ItemService.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Behaviours::EntityBehaviour;
using ItemSystem::ItemService;

namespace {

void BuildClick(QLCore::AudioSystem::EventData::SimpleAudioEventData& click) {
    click.Clip = GameAudio::MakeClip("click");
}

void BuildThingsSettings(Configuration::Settings& settings) {
    const auto audios = Make<Configuration::GlobalAudios>();
    audios->_slotInteractClickAudio = Ref(&AssetOf(BuildClick));
    audios->_releaseHoldableClickAudio = Ref(&AssetOf(BuildClick));
    const auto interactions = Make<Entities::Behaviours::EntityInteractionSettings>();
    interactions->_grab = Make<Entities::Clickable::SerializedInteractionCommand>();
    interactions->_drop = Make<Entities::Clickable::SerializedInteractionCommand>();
    settings._configurationSections = {Make<Entities::EntitySystemSettings>(), audios, interactions};
}

void BuildHand(SceneNode& root) {
    root.Add<SlotSystem::SimpleSlot>();
}

void BuildHolding(Animation::PlayerHoldableAnimationData&) {}

void BuildItem(SceneNode& root) {
    root.Add<EntityBehaviour>();
    root.Add<Entities::Behaviours::AnimatorModeController>();
    root.Add<SlotSystem::OccupantView>();
    root.Add<Entities::Behaviours::Droppable>();
    root.Add<SlotSystem::Grabbable>();
}

}

ThingsTest::ThingsTest() {
    Players->PlayerAdded().Subscribe([](const PlayerRef& player) {
        player->CharacterView()->_holdableSlotTemplate = TemplateOf<SlotSystem::BaseSlot>(BuildHand);
    });
    AssetOf(BuildThingsSettings);
    ReplaceService(Make<ItemService>(std::vector<ItemSystem::ItemList>{{Cup, Mug}}));
    TestTexts::Use();
}

Ref<ThingsTest::HoldableItem> ThingsTest::MakeItem(int id, const char* name) {
    const auto item = Make<HoldableItem>();
    item->SetId(id);
    item->_nameLocalizationKey = {name, name};
    item->ObjectTemplate = BuildItem;
    item->States[0].PlayerAnimation = AssetOf(BuildHolding);
    return item;
}

SceneNode& ThingsTest::AddThing(const std::string& id, const Vector3& position) {
    SceneNode& node = NewNode(id);
    node.SetActive(false);
    node.Transform().SetPosition(position);
    node.Add<EntityBehaviour>()._id = id;
    return node;
}

void ThingsTest::Use(IClickableEntity& thing) {
    using InputSystem::WorldClick::Data::InteractionContext;
    thing.Commands().front()->Perform(
        *Make<InteractionContext>(nullptr, std::vector<Entities::Clickable::RayCastCollisionData>()));
    Settle();
}

std::string ThingsTest::Held() const {
    const auto held = Players->GetLocalPlayer()->HoldableInHand();
    return held ? held->Item->NameLocalizationKey().Key() : "";
}
