#pragma once

#include "engine/ui/Rectangle.h"

#include <functional>

namespace Quenlow::Zimbary::Gameplay::UI {

// Shows a few items in places that were laid out beforehand: each number of items has an arrangement of its
// own. Nothing shows while the component is off.
class PredefinedSlotList final : public Engine::Component {
public:
    using Slot = Engine::Handle<Engine::Rectangle>;

    struct Arrangement {
        std::vector<Slot> Slots;
    };

    // The first one has one slot, the next one two, and so on.
    std::vector<Arrangement> _arrangements;

    // Those of all arrangements, in order.
    std::vector<Slot> AllSlots() const;

    // Binds each item to a slot. There must be one at least; those for which there is no room are left out.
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

    // Hides the slots of all arrangements but this one.
    void HideAll(const Arrangement* except = nullptr) const;

    void OnDisabled() override { HideAll(); }

private:
    const Arrangement& ArrangementFor(std::size_t itemCount) const;
};

}
