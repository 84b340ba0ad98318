#include "things/menu/PredefinedSlotList.h"

#include "engine/scene/Scene.h"
#include "support/UiTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::UI::PredefinedSlotList;

namespace {

using PredefinedSlotListTest = UiTest;

}

TEST_F(PredefinedSlotListTest, EachNumberOfItemsHasItsOwnArrangement) {
    Canvas& canvas = MakeCanvas("Screen");
    auto& list = canvas.Node().Add<PredefinedSlotList>();
    for (int count = 1; count <= 3; ++count) {
        PredefinedSlotList::Arrangement arrangement;
        for (int i = 0; i < count; ++i)
            arrangement.Slots.push_back(AddRectangle(canvas.Node(), fmt::format("{}.{} ", count, i)));
        list._arrangements.push_back(arrangement);
    }
    const auto shown = [&] {
        std::string names;
        for (const auto& slot : list.AllSlots())
            names += slot->Node().IsActive() ? slot->Name() : "";
        return names;
    };
    std::string bound;
    const auto arrange = [&](const std::vector<char>& items) {
        list.Arrange<char>(items, [&](char item, Rectangle& slot) { bound += item + slot.Name(); });
    };
    arrange({'a', 'b'});
    EXPECT_EQ(shown(), "2.0 2.1 ");
    arrange({'a', 'b', 'c', 'd', 'e'});
    EXPECT_EQ(shown(), "3.0 3.1 3.2 ");
    EXPECT_EQ(bound, "a2.0 b2.1 a3.0 b3.1 c3.2 ");
    EXPECT_EQ(Logged(LogLevel::Warning),
        std::vector<std::string>{
            "Attempted to arrange 5 items, but only 3 are available. Ignoring extra items."});
    list.SetEnabled(false);
    EXPECT_EQ(shown(), "");
}
