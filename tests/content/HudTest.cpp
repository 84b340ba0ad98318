#include "content/ScreensTest.h"
#include "engine/device/DeviceInfo.h"
#include "hud/minimap/MinimapWidgetView.h"
#include "things/menu/WorldInteractionMenu.h"

namespace {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::UI::WorldInteractionMenu;
using Quenlow::Zimbary::Tools::TweenButton;

// The HUD, used as a player does.
class HudTest : public ScreensTest {
protected:
    void Touch(const Vector2& place, std::optional<float> press = {}) {
        Input().Write("<Touchscreen>/touch0/position", place);
        if (press)
            Input().Write("<Touchscreen>/touch0/press", *press);
        Turn(0.02, 2);
    }

    void DragFinger(const Vector2& from, const Vector2& way) {
        Touch(from, 1);
        for (int step = 1; step <= 4; ++step)
            Touch(from + way * (static_cast<float>(step) / 4));
    }

    static Rect AreaOf(const Rectangle& rectangle) {
        const std::array<Vector3, 4> corners = rectangle.WorldCorners();
        return Rect::Between(Vector2(corners[0]), Vector2(corners[2]));
    }

    // The commands for a tapped thing must cover neither each other nor the HUD's buttons.
    static void ExpectClearCommands() {
        const auto menu = FindAny<WorldInteractionMenu>();
        const LayoutPadding& margins = menu->_margins;
        const Rect screen = AreaOf(menu->Rectangle());
        const Rect room = Rect::Between(screen.Min() + Vector2(margins.Left, margins.Bottom),
            screen.Max() - Vector2(margins.Right, margins.Top));
        for (const auto& button : FindAll<TweenButton>())
            EXPECT_FALSE(AreaOf(button->Rectangle()).Overlaps(room)) << button->Node().Name();
        for (const auto& arrangement : menu->_list->_arrangements) {
            Rect all = AreaOf(*arrangement.Slots[0]);
            for (std::size_t i = 0; i < arrangement.Slots.size(); ++i) {
                const Rect area = AreaOf(*arrangement.Slots[i]);
                all = Rect::Between(glm::min(all.Min(), area.Min()), glm::max(all.Max(), area.Max()));
                for (std::size_t other = 0; other < i; ++other)
                    EXPECT_FALSE(area.Overlaps(AreaOf(*arrangement.Slots[other]))) << i << ", " << other;
            }
            EXPECT_LE(all.Width, room.Width);
            EXPECT_LE(all.Height, room.Height);
        }
    }
};

TEST_F(HudTest, OnAPhoneTouchesWalkLookJumpDriveAndShoot) {
    Part<DeviceInfo>().SetPhone(true);
    Open();
    auto& actions = Manager->BaseInputActions();
    actions.AvatarControls().Enable();
    actions.VehicleControls().Enable();
    Vector2 looked;
    actions.AvatarControls().Look().Performed().Subscribe(
        [&](const InputActionContext& context) { looked += context.Vector; });

    DragFinger({300, 300}, {0, 400});
    EXPECT_EQ(actions.AvatarControls().Move().Vector(), Vector2(0, 1));
    EXPECT_TRUE(Find("Knob"));
    Touch({300, 700}, 0);
    EXPECT_EQ(actions.AvatarControls().Move().Vector(), Vector2());
    EXPECT_FALSE(Find("Knob"));
    EXPECT_EQ(looked, Vector2());

    DragFinger({1300, 600}, {192, 0});
    Touch({1492, 600}, 0);
    EXPECT_GT(looked.x, 0.5f);
    EXPECT_EQ(actions.AvatarControls().Move().Vector(), Vector2());

    Touch(MiddleOf(Find("Jump")->Transform()), 1);
    EXPECT_TRUE(actions.AvatarControls().Jump().IsPressed());
    Touch(MiddleOf(Find("Jump")->Transform()), 0);

    Hud->ShowVehicleControls();
    Turn();
    EXPECT_FALSE(Find("Jump"));
    const std::pair<const char*, const InputAction*> pedals[] = {
        {"Forward", &actions.VehicleControls().Vertical()},
        {"Right", &actions.VehicleControls().Horizontal()},
        {"Handbrake", &actions.VehicleControls().HandBreak()}, {"Horn", &actions.VehicleControls().Horn()}};
    for (const auto& [name, action] : pedals) {
        const Vector2 place = MiddleOf(Find(name)->Transform());
        Touch(place, 1);
        EXPECT_EQ(action->Value(), 1) << name;
        Touch(place, 0);
        EXPECT_EQ(action->Value(), 0) << name;
    }

    // One thumb shoots and looks around.
    Hud->ShowShooterControls();
    Turn();
    actions.ShooterControls().Enable();
    looked = {};
    const Vector2 trigger = MiddleOf(Find("Shoot")->Transform());
    DragFinger(trigger, {192, 0});
    EXPECT_EQ(actions.ShooterControls().Shoot().Value(), 1);
    EXPECT_GT(MiddleOf(Find("Trigger")->Transform()).x, trigger.x);
    Touch(trigger + Vector2(192, 0), 0);
    EXPECT_EQ(actions.ShooterControls().Shoot().Value(), 0);
    EXPECT_EQ(MiddleOf(Find("Trigger")->Transform()), trigger);
    EXPECT_GT(looked.x, 0.5f);
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(HudTest, ClicksPassThroughHiddenButtonsToTheWorld) {
    Open();
    for (const char* button : {"Wardrobe", "Gear"}) {
        const Vector2 place = MiddleOf(Find(button)->Transform());
        const auto hitsWorld = [&] {
            return Part<UiEvents>().HitAt(place).Graphic->Node().Name() == "World";
        };
        EXPECT_FALSE(hitsWorld()) << button;
        Type({"f1"});
        EXPECT_TRUE(hitsWorld()) << button;
        Type({"f1"});
        EXPECT_FALSE(hitsWorld()) << button;
    }
}

TEST_F(HudTest, CommandsKeepClearOfEachOtherAndOfAllButtons) {
    Open();
    ExpectClearCommands();
}

TEST_F(HudTest, OnAPhoneCommandsKeepClearOfEachOtherAndOfAllButtons) {
    Part<DeviceInfo>().SetPhone(true);
    Open();
    ExpectClearCommands();
}

TEST_F(HudTest, OnAPhoneTheMapHasLargeButtonsAndOpensWhereverItIsTouched) {
    Part<DeviceInfo>().SetPhone(true);
    Open();
    // 44 points on a screen of 844 x 390 points.
    constexpr float Smallest = 110;
    const auto map = FindAny<Quenlow::Zimbary::Gameplay::Minimap::MinimapWidgetView>();
    EXPECT_GE(map->_closeButton->Rectangle().Width(), Smallest);
    EXPECT_GE(map->_expandButton->Node().FindDescendant("Disc")->Require<Rectangle>().Width(), Smallest);
    const Rect picture = AreaOf(map->_minimapView->Node().Parent()->Require<Rectangle>());
    const Rect button = AreaOf(map->_expandButton->Rectangle());
    EXPECT_TRUE(button.Contains(picture.Min()) && button.Contains(picture.Max()));
}

TEST_F(HudTest, TheKeyHintsFollowWhatThePlayerDoes) {
    Open();
    const auto hints = [this] {
        Turn();
        std::string texts;
        for (const Handle<UiText>& text : Find("Keys")->GetAllInChildren<UiText>()) {
            if (text->Node().Name() == "Text")
                texts += text->Text() + ", ";
        }
        return texts;
    };
    using enum Quenlow::Zimbary::Gameplay::HUD::Posture;
    EXPECT_EQ(hints(), "Move, Jump, Look around, Hide, ");
    Hud->ShowControlsFor(Sitting);
    EXPECT_EQ(hints(), "Get up, Look around, Hide, ");
    Hud->ShowControlsFor(Riding);
    EXPECT_EQ(hints(), "Get out, Look around, Hide, ");
    Hud->ShowVehicleControls();
    EXPECT_EQ(hints(), "Drive, Steer, Handbrake, Horn, Get out, Hide, ");
    Hud->ShowAvatarControls();
    Hud->ShowControlsFor(Standing);
    EXPECT_EQ(hints(), "Move, Jump, Look around, Hide, ");
}

TEST_F(HudTest, TheKeyHintsShowWhatIsPrintedOnThePlayersKeyboard) {
    Open();
    // The key is W on an English, a French, a Turkish and a Russian keyboard, which also has Latin letters.
    for (const auto& [character, name] : {std::pair(U'W', "W"), {U'Z', "Z"}, {U'Ğ', "Ğ"}, {U'Ц', "W"}}) {
        Input().At("<Keyboard>/w").SetCharacter(character);
        Turn();
        EXPECT_EQ(Find("W")->GetInChildren<UiText>()->Text(), name);
    }
}

TEST_F(HudTest, OnAComputerTheHudShowsKeysAndKeepsItsStateBehindAnotherScreen) {
    Open();
    EXPECT_TRUE(Find("Walking"));
    Hud->ShowShooterControls();
    Content::ShowTour();
    Settle();
    EXPECT_FALSE(Find("Shooting"));
    Tap("Back");
    EXPECT_TRUE(Find("Shooting"));
    EXPECT_FALSE(Find("Walking"));
    EXPECT_FALSE(Find("Jump"));
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

}
