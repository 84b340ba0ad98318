#pragma once

#include "engine/ui/Rectangle.h"

#include <functional>

namespace Quenlow::Zimbary::Gameplay::UI {

// Shows a few items in slots that were laid out beforehand, with one arrangement for each number of items.
// All slots are hidden while the component is disabled.
class PredefinedSlotList final : public Engine::Component {
public:
    using Slot = Engine::Handle<Engine::Rectangle>;

    struct Arrangement {
        std::vector<Slot> Slots;
    };

    // The first arrangement has one slot, the second two, and so on.
    std::vector<Arrangement> _arrangements;

    // The slots of all arrangements, in order.
    std::vector<Slot> AllSlots() const;

    // Binds each item to a slot. Needs at least one item. Items beyond the largest arrangement are left out.
    template <class T>
    void Arrange(const std::vector<T>& items, const std::function<void(const T&, Engine::Rectangle&)>& bind) {
        const Arrangement& arrangement = ArrangementFor(items.size());
        HideAll(&arrangement);
        for (const Slot& slot : arrangement.Slots) {
            if (slot)
                slot->Node().SetActive(true);
        }
        for (std::size_t i = 0; i < arrangement.Slots.size(); ++i)
            bind(items[i], *arrangement.Slots[i]);
    }

    // Hides the slots of all arrangements except this one.
    void HideAll(const Arrangement* except = nullptr) const;

    void OnDisabled() override { HideAll(); }

private:
    const Arrangement& ArrangementFor(std::size_t itemCount) const;
};

}
