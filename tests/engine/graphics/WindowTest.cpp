#include "engine/graphics/Window.h"

#include "engine/device/DeviceInfo.h"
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
    ASSERT_TRUE(_isOpen) << Part<Window>().Reason();
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    Part<DeviceInfo>().SetKeepsScreenAwake(true);
    Part<Window>().Poll();
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    Part<DeviceInfo>().SetKeepsScreenAwake(false);
    Part<Window>().Poll();
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
}

}
