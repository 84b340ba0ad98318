#include "things/menu/WorldInteractionMenu.h"

#include "engine/input/Input.h"
#include "engine/ui/Widgets.h"
#include "physics/BoxCollider.h"
#include "player/click/ComponentFetcher.h"
#include "things/ThingsTest.h"
#include "world/commands/AClickableEntity.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Clickable::AClickableEntity;
using Entities::Clickable::InteractionCommand;
using UI::InteractionCommandView;
using UI::WorldInteractionMenu;

namespace {

// A clickable component that offers the given commands.
class Box final : public Component, public AClickableEntity {
public:
    std::vector<Ref<InteractionCommand>> _commands;

    std::vector<Ref<InteractionCommand>> Commands() override { return _commands; }
};

// A box next to the player with up to two commands, and a menu over the whole screen.
class WorldInteractionMenuTest : public ThingsTest {
protected:
    WorldInteractionMenuTest() {
        Clicks.Clicked().Subscribe(InputSystem::WorldClick::FetchCommands);
        Screen.Node().SetActive(false);
        auto& image = AddWidget<UiImage>(Screen, "Surface");
        image.Rectangle().Fill();
        Menu = image.Node().Add<WorldInteractionMenu>();
        Menu->_longPressStartDelay = 0.25f;
        Menu->_longPressDuration = 0.75f;
        Menu->_confirmationBg = AddWidget<UiImage>(Screen, "Ring");
        Menu->_confirmationFill = AddWidget<UiImage>(*Menu->_confirmationBg, "Fill");
        Menu->_confirmationFill->SetFill(FillMethod::Radial);
        Menu->_confirmationBg->SetTakesPointer(false);
        Menu->_confirmationFill->SetTakesPointer(false);
        Menu->_menuRoot = AddRectangle(Screen.Node(), "Menu");
        Menu->_list = Menu->_menuRoot->Node().Add<UI::PredefinedSlotList>();
        for (int count = 1; count <= 2; ++count) {
            UI::PredefinedSlotList::Arrangement arrangement;
            for (int i = 0; i < count; ++i)
                arrangement.Slots.push_back(AddSlot(static_cast<float>(i)));
            Menu->_list->_arrangements.push_back(arrangement);
        }
    }

    void Begin() {
        Enter();
        Screen.Node().SetActive(true);
        SceneNode& node = NewNode("Box");
        node.Transform().SetPosition({2, 1, 0});
        node.Add<BoxCollider>();
        Thing = node.Add<Box>();
        Turn(Frame, 30);
    }

    // Adds a command. Performing it adds its name to Done.
    void AddCommand(const std::string& name, Entities::Clickable::InteractionType type = {}) {
        const auto kind = Make<Command>();
        kind->_label = {name, name};
        kind->_type = type;
        const auto command = Make<InteractionCommand>(kind, 6.0f);
        command->Performed().Subscribe([this, name] { Done += name; });
        Thing->_commands.push_back(command);
    }

    // The box's position on the screen.
    Vector2 BoxOnScreen() const { return Camera::Main()->WorldToScreen(Thing->Transform().Position()); }

    void Press(const Vector2& place, double seconds) {
        Part<Input>().Write("<Mouse>/position", place);
        Part<Input>().Write("<Mouse>/leftButton", 1);
        Turn();
        Turn(seconds);
        Part<Input>().Write("<Mouse>/leftButton", 0);
        Turn();
    }

    std::string Shown() const {
        std::string labels;
        for (const auto& slot : Menu->_list->AllSlots())
            labels += slot->Node().IsActive() ? slot->Get<InteractionCommandView>()->_label->Text() : "";
        return labels;
    }

    Canvas& Screen = MakeCanvas("Screen");
    Handle<WorldInteractionMenu> Menu;
    Handle<Box> Thing;
    std::string Done;

private:
    Rectangle& AddSlot(float x) const {
        auto& plate = AddWidget<UiImage>(*Menu->_menuRoot, "Slot");
        plate.Rectangle().Place({0.5f, 0.5f}, {100, 100}, {200 * x, 200});
        auto& view = plate.Node().Add<InteractionCommandView>();
        view._button = plate.Node().Add<Quenlow::Zimbary::Tools::TweenButton>();
        view._buttonBg = plate;
        view._label = AddWidget<UiText>(plate, "Label");
        view._icon._root = plate.Node().AddChild("Icon");
        view._offer._root = plate.Node().AddChild("Offer");
        return plate.Rectangle();
    }
};

}

TEST_F(WorldInteractionMenuTest, AShortTapPerformsTheFirstCommandAndHoldingOpensTheMenu) {
    Begin();
    AddCommand("a");
    AddCommand("b");
    Press(BoxOnScreen(), 0.75);
    EXPECT_EQ(Done, "a") << "the hold has to exceed its time";
    EXPECT_EQ(Shown(), "");
    Press(BoxOnScreen(), 0.76);
    EXPECT_EQ(Shown(), "ab");
    EXPECT_EQ(Done, "a");
    Press(Vector2(Menu->_list->AllSlots().back()->Position()), 0);
    EXPECT_EQ(Done, "ab");
    EXPECT_EQ(Shown(), "");
}

TEST_F(WorldInteractionMenuTest, ADoubleTapCountsOnceAndOfSteadyTapsEverySecondOneCounts) {
    Begin();
    AddCommand("a");
    for (const char* done : {"a", "a", "aa", "aa", "aaa"}) {
        Press(BoxOnScreen(), 0.2);
        EXPECT_EQ(Done, done);
    }
}

TEST_F(WorldInteractionMenuTest, TheWholeMenuIsOnTheScreenWithinItsMargins) {
    Begin();
    Menu->_margins = {100, 200, 300, 400};
    AddCommand("a");
    AddCommand("b");
    for (const Vector2& place : {Vector2(30, 540), Vector2(1890, 1050)}) {
        const Ray ray = Camera::Main()->ScreenToRay(place);
        Thing->Transform().SetPosition(ray.Origin + ray.Direction * 5.0f);
        Turn(Frame);
        Press(BoxOnScreen(), 0.76);
        ASSERT_EQ(Shown(), "ab");
        Turn(Frame);
        for (const auto& slot : Menu->_list->AllSlots()) {
            for (const Vector3& corner : slot->WorldCorners())
                EXPECT_TRUE(!slot->Node().IsActive() || Rect(99.5f, 399.5f, 1621, 381).Contains(corner));
        }
    }
}

TEST_F(WorldInteractionMenuTest, AButtonThatHasNoCommandYetDoesNothing) {
    Screen.Node().SetActive(true);
    PointerEvent press;
    Menu->_list->AllSlots().front()->Get<InteractionCommandView>()->_button->OnPointerClick(press);
    EXPECT_EQ(Done, "");
}

TEST_F(WorldInteractionMenuTest, ATapOpensTheMenuForCommandsThatMustBeChosen) {
    Begin();
    AddCommand("a", Entities::Clickable::InteractionType::ExplicitOnly);
    Press(BoxOnScreen(), 0.1);
    EXPECT_EQ(Shown(), "a");
    Part<Input>().Write("<Keyboard>/w", 1);
    Turn();
    EXPECT_EQ(Shown(), "") << "walking closes the menu";
    EXPECT_EQ(Done, "");
}
