#include "engine/graphics/Window.h"

#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "support/EngineTest.h"

#include <cstdlib>
#include <SDL.h>

using namespace Engine;

namespace {

// A window that needs no display.
class WindowTest : public EngineTest {
protected:
    WindowTest() {
        setenv("DISPLAY", "none", 1);
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        _isOpen = Part<Window>().Open("Test", {160, 120});
    }

    ~WindowTest() override {
        unsetenv("DISPLAY");
        unsetenv("SDL_VIDEODRIVER");
    }

    bool _isOpen = false;
};

TEST_F(WindowTest, KeepsTheScreenAwakeOnlyWhenAsked) {
    ASSERT_TRUE(_isOpen) << Part<Window>().FailureReason();
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    Part<DeviceInfo>().SetKeepsScreenAwake(true);
    Part<Window>().Poll();
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    Part<DeviceInfo>().SetKeepsScreenAwake(false);
    Part<Window>().Poll();
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
}

TEST_F(WindowTest, GetsLowerWhereItIsTooNarrow) {
    Part<Window>().SetMinimumAspectRatio(4.0f / 3);
    const auto sizeAfter = [](int width, int height) {
        SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), width, height);
        Part<Window>().Poll();
        const auto& device = Part<DeviceInfo>();
        return Vector2Int(device.ScreenWidth(), device.ScreenHeight());
    };
    EXPECT_EQ(sizeAfter(120, 160), Vector2Int(120, 90));
    EXPECT_EQ(sizeAfter(200, 100), Vector2Int(200, 100));
}

TEST_F(WindowTest, TheMouseOfAPhoneIsAFinger) {
    const auto move = [](int x, int y) {
        SDL_Event event{.motion = {.type = SDL_MOUSEMOTION, .x = x, .y = y, .xrel = 4, .yrel = 2}};
        SDL_PushEvent(&event);
    };
    const auto press = [](Uint32 type, Uint8 button) {
        SDL_Event event{.button = {.type = type, .button = button, .x = 30, .y = 20}};
        SDL_PushEvent(&event);
    };
    Part<Graphics>().SetWatched(false);
    Part<DeviceInfo>().SetPhone(true);
    auto& input = Part<Input>();
    const InputControl& position = input.At("<Touchscreen>/touch0/position");
    const InputControl& finger = input.At("<Touchscreen>/touch0/press");
    const auto poll = [&] {
        Part<Window>().Poll();
        Turn();
    };
    move(10, 10);
    press(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT);
    poll();
    EXPECT_EQ(position.Vector(), Vector2()) << "It touches the screen only while its button is down.";
    press(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT);
    poll();
    EXPECT_TRUE(finger.IsPressed());
    EXPECT_EQ(position.Vector(), Vector2(30, 100));
    move(40, 20);
    poll();
    EXPECT_EQ(position.Vector(), Vector2(40, 100));
    EXPECT_EQ(input.At("<Touchscreen>/touch0/delta").Vector(), Vector2(4, -2));
    press(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT);
    poll();
    EXPECT_FALSE(finger.IsPressed());
    EXPECT_FALSE(input.At("<Mouse>/leftButton").IsPressed());
}

TEST_F(WindowTest, AHiddenMouseStaysWhereItIsAndStillReportsItsMovement) {
    Part<Graphics>().SetWatched(false);
    auto& input = Part<Input>();
    const auto move = [&](int x, int way) {
        SDL_Event event{.motion = {.type = SDL_MOUSEMOTION, .x = x, .y = 20, .xrel = way}};
        SDL_PushEvent(&event);
        Part<Window>().Poll();
        Turn();
        return input.At("<Mouse>/position").Vector().x;
    };
    EXPECT_EQ(move(30, 30), 30);
    input.SetCursorVisible(false);
    EXPECT_EQ(move(159, 200), 30);
    EXPECT_EQ(input.At("<Mouse>/delta").Vector().x, 200);
    input.SetCursorVisible(true);
    Part<Window>().Poll();
    EXPECT_EQ(move(40, 10), 40);
}

}
