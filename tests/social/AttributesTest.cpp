#include "social/card/AttributesDisplayModel.h"

#include "support/EngineTest.h"

using Engine::LogLevel;
using Quenlow::Zimbary::Gameplay::Friends::Screen::AttributesDisplayModel;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class AttributesTest : public EngineTest {};

TEST_F(AttributesTest, AttributesCanBeSelectedUpToTheLimit) {
    AttributesDisplayModel model(2, {1, 2, 3, 4, 2}, {3, 3});
    EXPECT_THAT(model.SelectedAttributes(), ElementsAre(3));
    EXPECT_THAT(model.AvailableAttributes(), ElementsAre(1, 2, 4));
    EXPECT_FALSE(model.SelectAttribute(3));
    EXPECT_FALSE(model.SelectAttribute(5));
    EXPECT_TRUE(model.SelectAttribute(1));
    EXPECT_TRUE(model.IsFull());
    EXPECT_FALSE(model.SelectAttribute(2));
    EXPECT_TRUE(model.RemoveAttribute(3));
    EXPECT_FALSE(model.RemoveAttribute(3));
    EXPECT_THAT(model.SelectedAttributes(), ElementsAre(1));
    EXPECT_THAT(model.AvailableAttributes(), ElementsAre(2, 4, 3));
    EXPECT_TRUE(AttributesDisplayModel(0, {1}, {}).IsFull());
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
}

TEST_F(AttributesTest, SelectedAttributesAboveTheLimitStayButUnknownOnesGo) {
    const AttributesDisplayModel model(1, {1, 2, 3}, {3, 9, 1});
    EXPECT_THAT(model.SelectedAttributes(), ElementsAre(3, 1));
    EXPECT_THAT(model.AvailableAttributes(), ElementsAre(2));
    EXPECT_TRUE(model.IsFull());
    EXPECT_THAT(Logged(LogLevel::Error), SizeIs(2));
}
