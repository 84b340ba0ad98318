#include "content/ScreensTest.h"
#include "engine/device/DeviceInfo.h"

namespace {

using namespace Engine;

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
