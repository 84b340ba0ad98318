#include "content/items/Holding.h"

#include "content/avatar/Motions.h"
#include "content/building/Shapes.h"
#include "content/items/Icons.h"
#include "content/items/JoinedShapes.h"
#include "physics/BoxCollider.h"
#include "things/items/Droppable.h"
#include "things/modes/AnimatorModeController.h"
#include "things/slots/Grabbable.h"
#include "things/slots/OccupantView.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ItemSystem::Holdables::HoldableItem;
using Quenlow::AnimatorExtras::PlayerClips;

namespace {

// Whoever only carries the thing has the pose for holding it. The clip for using it is empty.
void BuildCarrying(Animation::PlayerHoldableAnimationData& carrying) {
    carrying._overrides._variant = Quenlow::AnimatorExtras::DefaultVariants::SimpleLoop;
    carrying._overrides.Add(PlayerClips::HOLDABLE_SIMPLE_LOOP, *Make<AnimationClip>());
}

// Gives a thing the layer of the hand that holds it. So taps pass what the player holds, like his own body,
// which doesn't shine through it either.
class PartOfHand final : public Component {
public:
    void OnParentChanged() override {
        const SceneNode* const hand = Node().Parent();
        const int layer = hand ? hand->Layer() : 0;
        Node().SetLayer(layer);
        for (const Handle<MeshRenderer>& shape : Node().GetAllInChildren<MeshRenderer>())
            shape->Node().SetLayer(layer);
    }
};

}

void Configure(HoldableItem& item, int id, const char* key, const char* name, const char* tag) {
    item._id = id;
    item._nameLocalizationKey = {key, name};
    item._addressableIcon = IconOf(item);
    item._itemTags = {TagSystem::TagListing::GetById(tag)};
    item.DefaultHoldStance.Add(
        PlayerClips::HOLDABLE_DEFAULT, Content::Avatar::BaseClip(PlayerClips::HOLDABLE_DEFAULT));
    item.States[0].PlayerAnimation = AssetOf(BuildCarrying);
}

void MakeHoldable(SceneNode& thing, const Vector3& center, const Vector3& size) {
    JoinShapes(thing);
    ClearOfSnow(thing);
    thing.Add<Entities::Behaviours::EntityBehaviour>()._manualRegister = true;
    thing.Add<Entities::Behaviours::AnimatorModeController>();
    thing.Add<SlotSystem::OccupantView>();
    SceneNode& foot = thing.AddChild("Foot");
    foot.Transform().SetLocalPosition({center.x, center.y - size.y / 2, center.z});
    thing.Add<Entities::Behaviours::Droppable>()._pivot = foot.Transform();
    thing.Add<SlotSystem::Grabbable>();
    auto& collider = thing.Add<BoxCollider>();
    collider.SetTrigger(true);
    collider.SetCenter(center);
    collider.SetSize(glm::max(size, Vector3(0.3f)));
    thing.Add<PartOfHand>();
}

}
