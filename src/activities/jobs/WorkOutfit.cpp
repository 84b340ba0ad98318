#include "activities/jobs/WorkOutfit.h"

#include "activities/jobs/ActivityService.h"
#include "foundation/services/ServiceLocator.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

using namespace Engine;
using ItemSystem::Avatar::AAvatarItemBase;
using Utils::ServiceLocator;

void WorkOutfit::Initialize(Entities::EntityActor& actor) {
    _activity = actor.GetComponent<Entities::Components::ActivityComponent>();
    _profile = actor.GetComponent<Entities::Components::AvatarComponent>()->Profile();
}

void WorkOutfit::OnFrame() {
    if (!_activity || !_view->IsReady())
        return;
    const std::optional<ActivityId> job = IdOf(_activity->Current());
    if (job) {
        // His own clothes may have been put on again, if he has changed them meanwhile.
        const std::vector<int> outfit = ServiceLocator::Get<ActivityService>()->GetOutfitForActivity(*job);
        if (!Wears(outfit)) {
            _view->ApplyItems(outfit);
            _view->BuildCharacter();
        }
    } else if (_isAtWork) {
        const ProfileSystem::EquippedItemList& own = _profile->EquippedItems();
        _view->EquipItems(own ? *own : std::vector<int>(), true);
        _view->BuildCharacter();
    }
    _isAtWork = job.has_value();
}

bool WorkOutfit::Wears(const std::vector<int>& outfit) const {
    const auto clothes =
        ServiceLocator::Get<ItemSystem::ItemService>()->GetItemsOfType<AAvatarItemBase>(outfit);
    return std::ranges::all_of(clothes, [this](const Ref<AAvatarItemBase>& item) {
        return _view->GetCurrentItemOnSlot(item->WardrobeRecipeReference.SlotType) == item;
    });
}

}
