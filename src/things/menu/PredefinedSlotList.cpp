#include "things/menu/PredefinedSlotList.h"

#include "engine/core/Log.h"
#include "engine/values/Format.h"

namespace Quenlow::Zimbary::Gameplay::UI {

std::vector<PredefinedSlotList::Slot> PredefinedSlotList::AllSlots() const {
    std::vector<Slot> all;
    for (const Arrangement& arrangement : _arrangements)
        all.insert(all.end(), arrangement.Slots.begin(), arrangement.Slots.end());
    return all;
}

const PredefinedSlotList::Arrangement& PredefinedSlotList::ArrangementFor(std::size_t itemCount) const {
    if (itemCount > _arrangements.size()) {
        Engine::Log::Warning(Engine::Format("Attempted to arrange {0} items, but only {1} are available. "
                                            "Ignoring extra items.",
                                 itemCount, _arrangements.size()),
            this);
        itemCount = _arrangements.size();
    }
    return _arrangements.at(itemCount - 1);
}

void PredefinedSlotList::HideAll(const Arrangement* except) const {
    for (const Arrangement& arrangement : _arrangements) {
        if (&arrangement == except)
            continue;
        for (const Slot& slot : arrangement.Slots) {
            if (slot)
                slot->Node().SetActive(false);
        }
    }
}

}
