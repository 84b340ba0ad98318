/*
 * Opens the game's SDL window with an OpenGL 3.3 context and turns SDL's events into writes to
 * named input controls. Poll first applies what Input and DeviceInfo ask for (text input, cursor,
 * screen saver) and then empties the event queue into HandleEvent, which picks the handler. Mouse
 * positions go through _pixelsPerPoint and the screen height, so UpdateSize must have run before
 * they are converted. Open and Close share the fields that tell how far the opening got, so Close
 * also cleans up after a failed start.
 */
#include "engine/graphics/Window.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/gl/Context.h"
#include "engine/graphics/gl/Gl.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"

#include <cstdlib>
#include <SDL.h>
#include <unicode/uchar.h>

namespace Engine {

namespace {

constexpr std::int64_t NoFinger = -1;
// On a phone, the mouse acts as a finger with this id.
constexpr std::int64_t MouseFinger = -2;

// Sticks and triggers that are pushed less than this count as released.
constexpr float DeadZone = 0.125f;

// Borrows the window, so it must be gone before the window is destroyed; Window::Close sees to
// this by closing Graphics first.
class WindowContext final : public Gl::Context {
public:
    explicit WindowContext(SDL_Window* window)
        : _window(window)
        , _context(SDL_GL_CreateContext(window)) {
        if (!_context)
            throw InvalidOperationError(SDL_GetError());
        // Waits for the display; FramePacer limits the frame rate.
        SDL_GL_SetSwapInterval(1);
    }

    ~WindowContext() override { SDL_GL_DeleteContext(_context); }

    void Present(const Vector2Int& size) override {
        Vector2Int window;
        // The size is asked for anew each time, as the window may have changed since the frame was
        // drawn; the blit then stretches the frame to fit.
        SDL_GL_GetDrawableSize(_window, &window.x, &window.y);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
        glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, window.x, window.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        SDL_GL_SwapWindow(_window);
    }

private:
    SDL_Window* _window;
    SDL_GLContext _context;
};

struct KeyName {
    SDL_Scancode Key;
    const char* Name;
};

constexpr std::array Keys{KeyName{SDL_SCANCODE_SPACE, "space"}, KeyName{SDL_SCANCODE_RETURN, "enter"},
    KeyName{SDL_SCANCODE_TAB, "tab"}, KeyName{SDL_SCANCODE_ESCAPE, "escape"},
    KeyName{SDL_SCANCODE_AC_BACK, "escape"}, KeyName{SDL_SCANCODE_BACKSPACE, "backspace"},
    KeyName{SDL_SCANCODE_DELETE, "delete"}, KeyName{SDL_SCANCODE_INSERT, "insert"},
    KeyName{SDL_SCANCODE_HOME, "home"}, KeyName{SDL_SCANCODE_END, "end"},
    KeyName{SDL_SCANCODE_PAGEUP, "pageUp"}, KeyName{SDL_SCANCODE_PAGEDOWN, "pageDown"},
    KeyName{SDL_SCANCODE_UP, "upArrow"}, KeyName{SDL_SCANCODE_DOWN, "downArrow"},
    KeyName{SDL_SCANCODE_LEFT, "leftArrow"}, KeyName{SDL_SCANCODE_RIGHT, "rightArrow"},
    KeyName{SDL_SCANCODE_LSHIFT, "leftShift"}, KeyName{SDL_SCANCODE_RSHIFT, "rightShift"},
    KeyName{SDL_SCANCODE_LCTRL, "leftCtrl"}, KeyName{SDL_SCANCODE_RCTRL, "rightCtrl"},
    KeyName{SDL_SCANCODE_LALT, "leftAlt"}, KeyName{SDL_SCANCODE_RALT, "rightAlt"},
    KeyName{SDL_SCANCODE_LGUI, "leftMeta"}, KeyName{SDL_SCANCODE_RGUI, "rightMeta"},
    KeyName{SDL_SCANCODE_CAPSLOCK, "capsLock"}, KeyName{SDL_SCANCODE_NUMLOCKCLEAR, "numLock"},
    KeyName{SDL_SCANCODE_SCROLLLOCK, "scrollLock"}, KeyName{SDL_SCANCODE_PRINTSCREEN, "printScreen"},
    KeyName{SDL_SCANCODE_PAUSE, "pause"}, KeyName{SDL_SCANCODE_APPLICATION, "contextMenu"},
    KeyName{SDL_SCANCODE_MINUS, "minus"}, KeyName{SDL_SCANCODE_EQUALS, "equals"},
    KeyName{SDL_SCANCODE_LEFTBRACKET, "leftBracket"}, KeyName{SDL_SCANCODE_RIGHTBRACKET, "rightBracket"},
    KeyName{SDL_SCANCODE_BACKSLASH, "backslash"}, KeyName{SDL_SCANCODE_SEMICOLON, "semicolon"},
    KeyName{SDL_SCANCODE_APOSTROPHE, "quote"}, KeyName{SDL_SCANCODE_GRAVE, "backquote"},
    KeyName{SDL_SCANCODE_COMMA, "comma"}, KeyName{SDL_SCANCODE_PERIOD, "period"},
    KeyName{SDL_SCANCODE_SLASH, "slash"}, KeyName{SDL_SCANCODE_KP_ENTER, "numpadEnter"},
    KeyName{SDL_SCANCODE_KP_DIVIDE, "numpadDivide"}, KeyName{SDL_SCANCODE_KP_MULTIPLY, "numpadMultiply"},
    KeyName{SDL_SCANCODE_KP_MINUS, "numpadMinus"}, KeyName{SDL_SCANCODE_KP_PLUS, "numpadPlus"},
    KeyName{SDL_SCANCODE_KP_PERIOD, "numpadPeriod"}, KeyName{SDL_SCANCODE_KP_EQUALS, "numpadEquals"}};

// The input control of a key, which is named by its place on an American keyboard; empty for keys that the
// game does not know.
std::string NameOfKey(int scancode) {
    // SDL numbers the letters, the digits and F1 to F12 in unbroken runs, so the distance from a
    // run's first key tells which one it is. For example, the 0 key is 9 places after the 1 key,
    // and (9 + 1) % 10 gives 0.
    const auto countFrom = [scancode](SDL_Scancode first) { return scancode - static_cast<int>(first); };
    if (const int letter = countFrom(SDL_SCANCODE_A); letter >= 0 && letter < 26)
        return std::string(1, static_cast<char>('a' + letter));
    // The digits of the keyboard and of its number pad run from 1 to 9; the zero comes last.
    if (const int digit = countFrom(SDL_SCANCODE_1); digit >= 0 && digit < 10)
        return std::to_string((digit + 1) % 10);
    if (const int digit = countFrom(SDL_SCANCODE_KP_1); digit >= 0 && digit < 10)
        return "numpad" + std::to_string((digit + 1) % 10);
    if (const int key = countFrom(SDL_SCANCODE_F1); key >= 0 && key < 12)
        return "f" + std::to_string(key + 1);
    const auto found = std::ranges::find(Keys, static_cast<SDL_Scancode>(scancode), &KeyName::Key);
    return found == Keys.end() ? std::string() : found->Name;
}

const char* NameOfMouseButton(int button) {
    switch (button) {
    case SDL_BUTTON_LEFT:
        return "<Mouse>/leftButton";
    case SDL_BUTTON_RIGHT:
        return "<Mouse>/rightButton";
    case SDL_BUTTON_MIDDLE:
        return "<Mouse>/middleButton";
    case SDL_BUTTON_X1:
        return "<Mouse>/backButton";
    case SDL_BUTTON_X2:
        return "<Mouse>/forwardButton";
    default:
        return nullptr;
    }
}

// The input controls of a gamepad's buttons, in SDL's order.
constexpr std::array<const char*, 15> GamepadButtons{"buttonSouth", "buttonEast", "buttonWest", "buttonNorth",
    "select", nullptr, "start", "leftStickPress", "rightStickPress", "leftShoulder", "rightShoulder",
    "dpad/up", "dpad/down", "dpad/left", "dpad/right"};

// The wanted size, or the largest one of the same shape that the display has room for.
Vector2Int FitToDisplay(const Vector2Int& size) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0 || room.w <= 0 || room.h <= 0)
        return size;
    // The smallest factor makes both sides fit, and the 1 prevents enlarging. A wish of 1920 x
    // 1080 with room for 1280 x 1000 gives the factors 1, 0.67 and 0.93, so the window becomes
    // about 1280 x 720.
    const Vector2 wanted(size);
    return Vector2Int(wanted * std::min({1.0f, static_cast<float>(room.w) / wanted.x,
                                   static_cast<float>(room.h) / wanted.y}));
}

}

Window::Window()
    : _input(Part<Input>()) {
    // Graphics is made first, so that it still exists when the window closes its context.
    Part<Graphics>();
    // The array starts out with zeros, which would count as taken places; MoveFinger recognizes a
    // free one by NoFinger.
    _fingers.fill(NoFinger);
}

Window::~Window() {
    Close();
}

bool Window::Open(const std::string& title, const Vector2Int& size) {
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) {
        _failureReason = "neither DISPLAY nor WAYLAND_DISPLAY is set";
        return false;
    }
    // Without this, SDL would also try drivers that show nothing.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland");
    // Without this, SDL would keep the screen awake.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    _isStarted = SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) == 0;
    if (_isStarted) {
        // SDL uses these attributes when it makes the window and the context, so they must be set
        // before both.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        const Vector2Int fitting = FitToDisplay(size);
        _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, fitting.x,
            fitting.y, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    }
    // A failed SDL_Init also ends up here, because _window is still null. The error text is copied
    // before Close, whose SDL calls could replace it.
    if (!_window) {
        _failureReason = SDL_GetError();
        Close();
        return false;
    }
    try {
        Part<Graphics>().Open([this] { return std::make_unique<WindowContext>(_window); });
    } catch (const InvalidOperationError& failure) {
        _failureReason = failure.what();
        Close();
        return false;
    }
    // SDL may begin with text input switched on. Poll only reacts to changes of _isTextWanted,
    // which starts as false, so SDL has to match it.
    SDL_StopTextInput();
    UpdateSize();
    UpdateKeyCharacters();
    return true;
}

// Undoes as much of Open as was done, and does nothing the second time, since the fields are
// cleared on the way. The order matters: the context goes before its window, and SDL_Quit comes
// after everything that SDL made.
void Window::Close() {
    if (_window)
        Part<Graphics>().Close();
    for (const auto& [id, gamepad] : std::exchange(_gamepads, {}))
        SDL_GameControllerClose(gamepad);
    if (_window)
        SDL_DestroyWindow(std::exchange(_window, nullptr));
    if (std::exchange(_isStarted, false))
        SDL_Quit();
}

void Window::KeepAspectRatio() {
    Vector2Int size;
    SDL_GetWindowSize(_window, &size.x, &size.y);
    // With a smallest ratio of 1.6, a window of 800 x 700 may be 500 high at most and is made 800
    // x 500. The lower bound of 1e-3 avoids a division by zero while no ratio is set; the limit is
    // then 1000 times the width, which in practice is none.
    const int highest = static_cast<int>(static_cast<float>(size.x) / std::max(_minimumAspectRatio, 1e-3f));
    // If the desktop keeps the size as it is, it is asked only once.
    if (size.y > highest && std::exchange(_lastNarrowSize, size) != size)
        SDL_SetWindowSize(_window, size.x, highest);
}

void Window::UpdateSize() {
    Vector2Int points;
    Vector2Int pixels;
    SDL_GetWindowSize(_window, &points.x, &points.y);
    SDL_GL_GetDrawableSize(_window, &pixels.x, &pixels.y);
    // A window without an area would lead to a division by zero, so the former scale and screen
    // size stay.
    if (points.x <= 0 || points.y <= 0 || pixels.x <= 0 || pixels.y <= 0)
        return;
    _pixelsPerPoint = Vector2(pixels) / Vector2(points);
    auto& device = Part<DeviceInfo>();
    device.SetScreenSize(pixels.x, pixels.y);
    float density = 0;
    if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_window), &density, nullptr, nullptr) == 0)
        device.SetScreenDensity(density);
}

void Window::UpdateKeyCharacters() {
    const auto characterOf = [](int scancode) -> char32_t {
        const SDL_Keycode typed = SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(scancode));
        // SDL marks the codes of keys that type nothing, such as the arrows, with
        // SDLK_SCANCODE_MASK. The other tests leave out control characters and the space.
        const bool isCharacter = typed > ' ' && (typed & SDLK_SCANCODE_MASK) == 0 && typed != SDLK_DELETE;
        return isCharacter ? static_cast<char32_t>(typed) : 0;
    };
    // Keyboards that also have an i without a dot are Turkish. There, the other one keeps its dot in
    // capitals.
    const auto scancodes = std::views::iota(0, static_cast<int>(SDL_NUM_SCANCODES));
    const bool isTurkish =
        std::ranges::any_of(scancodes, [&](int scancode) { return characterOf(scancode) == U'ı'; });
    for (const int scancode : scancodes) {
        const std::string name = NameOfKey(scancode);
        if (name.empty() || name.starts_with("numpad"))
            continue;
        const char32_t typed = characterOf(scancode);
        // u_toupper knows no language and would turn i into I, so the Turkish capital is chosen
        // here.
        const bool isDotted = typed == U'i' && isTurkish;
        _input.At("<Keyboard>/" + name)
            .SetCharacter(isDotted ? U'İ' : static_cast<char32_t>(u_toupper(static_cast<UChar32>(typed))));
    }
}

Vector2 Window::ToScreen(int x, int y) const {
    const auto height = static_cast<float>(Part<DeviceInfo>().ScreenHeight());
    // SDL counts y downwards, the screen upwards. With a scale of 2 and a height of 1080, the
    // point (100, 50) becomes (200, 980).
    const Vector2 place = Vector2(x, y) * _pixelsPerPoint;
    return {place.x, height - place.y};
}

void Window::MoveMouse(const Vector2& position) {
    if (_isCursorVisible && std::exchange(_mouse, position) != position)
        _input.Write("<Mouse>/position", position);
}

void Window::ShowMouse(bool isVisible) {
    // The place has to be read before the relative mode begins. Both this call and the warp below
    // use the window's points, so nothing is converted.
    if (!isVisible)
        SDL_GetMouseState(&_hidingPlace.x, &_hidingPlace.y);
    SDL_SetRelativeMouseMode(isVisible ? SDL_FALSE : SDL_TRUE);
    SDL_ShowCursor(isVisible ? SDL_ENABLE : SDL_DISABLE);
    // The cursor is not moved back while another window has the focus.
    if (isVisible && SDL_GetKeyboardFocus() == _window)
        SDL_WarpMouseInWindow(_window, _hidingPlace.x, _hidingPlace.y);
}

void Window::Poll() {
    if (!_window)
        return;
    // Each exchange stores the new wish and compares it with the former one, so SDL is called only
    // on a change. The cursor's state is up to date before the events are handled, because
    // MoveMouse depends on it.
    if (const bool isWanted = _input.IsTextWanted(); std::exchange(_isTextWanted, isWanted) != isWanted)
        isWanted ? SDL_StartTextInput() : SDL_StopTextInput();
    if (const bool isVisible = _input.IsCursorVisible();
        std::exchange(_isCursorVisible, isVisible) != isVisible)
        ShowMouse(isVisible);
    if (const bool isKeptAwake = Part<DeviceInfo>().KeepsScreenAwake();
        std::exchange(_isKeptAwake, isKeptAwake) != isKeptAwake)
        isKeptAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    SDL_Event event;
    while (SDL_PollEvent(&event))
        HandleEvent(event);
}

void Window::HandleEvent(const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT:
        Runtime::Current().Quit();
        break;
    case SDL_WINDOWEVENT:
        HandleWindowEvent(event.window.event);
        break;
    case SDL_KEYMAPCHANGED:
        UpdateKeyCharacters();
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        HandleKey(event.key.keysym.scancode, event.type == SDL_KEYDOWN, event.key.repeat != 0);
        break;
    case SDL_TEXTINPUT:
        _input.WriteText(event.text.text);
        break;
    // Motion and button events store their mouse id at the same place, so event.motion can be read
    // for all three.
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        // SDL also reports touches as mouse events; the finger events are enough.
        if (event.motion.which != SDL_TOUCH_MOUSEID)
            HandleMouse(event);
        break;
    case SDL_MOUSEWHEEL:
        _input.Write("<Mouse>/scroll", Vector2(event.wheel.preciseX, event.wheel.preciseY));
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        HandleFinger(event);
        break;
    case SDL_CONTROLLERDEVICEADDED:
        // Here, the event holds a device index; when a gamepad is removed, it holds an instance
        // id. The map is therefore keyed by the instance id, which is asked from the opened
        // gamepad.
        if (SDL_GameController* const gamepad = SDL_GameControllerOpen(event.cdevice.which))
            _gamepads[SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(gamepad))] = gamepad;
        break;
    case SDL_CONTROLLERDEVICEREMOVED:
        if (const auto found = _gamepads.find(event.cdevice.which); found != _gamepads.end()) {
            SDL_GameControllerClose(found->second);
            _gamepads.erase(found);
            // Buttons that were held down would otherwise stay pressed.
            _input.ReleaseAll();
        }
        break;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        // Some buttons lie beyond the table, and the null in it stands for a button without a
        // control; both are ignored.
        if (event.cbutton.button < GamepadButtons.size() && GamepadButtons[event.cbutton.button])
            _input.Write(std::string("<Gamepad>/") + GamepadButtons[event.cbutton.button],
                event.type == SDL_CONTROLLERBUTTONDOWN ? 1.0f : 0.0f);
        break;
    case SDL_CONTROLLERAXISMOTION:
        // SDL's values run from -32768 to 32767, so the quotient can pass -1 slightly; HandleStick
        // limits it.
        HandleStick(event.caxis.axis, static_cast<float>(event.caxis.value) / 32767);
        break;
    default:
        break;
    }
}

void Window::HandleWindowEvent(int kind) {
    Runtime& runtime = Runtime::Current();
    switch (kind) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        KeepAspectRatio();
        UpdateSize();
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        runtime.ReportFocus(true);
        break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        // Keys that are let go while another window has the focus are not reported here and would
        // stay pressed.
        _input.ReleaseAll();
        runtime.ReportFocus(false);
        break;
    case SDL_WINDOWEVENT_MINIMIZED:
        _isMinimised = true;
        Part<Graphics>().SetWatched(false);
        runtime.ReportPause(true);
        break;
    case SDL_WINDOWEVENT_RESTORED:
        // SDL also sends this when a maximized window returns to its normal size, which must not
        // end a pause that was not begun here.
        if (std::exchange(_isMinimised, false)) {
            Part<Graphics>().SetWatched(true);
            runtime.ReportPause(false);
        }
        break;
    default:
        break;
    }
}

void Window::HandleKey(int scancode, bool isDown, bool isRepeat) {
    const std::string name = NameOfKey(scancode);
    if (!name.empty())
        _input.Write({&_input.At("<Keyboard>/" + name), Vector2(isDown ? 1 : 0, 0), isRepeat});
}

void Window::HandleMouse(const SDL_Event& event) {
    const bool isFinger = Part<DeviceInfo>().IsPhone();
    if (event.type == SDL_MOUSEMOTION) {
        const Vector2 position = ToScreen(event.motion.x, event.motion.y);
        const Vector2 delta = Vector2(event.motion.xrel, -event.motion.yrel) * _pixelsPerPoint;
        if (isFinger) {
            MoveFinger(MouseFinger, FingerEvent::Moved, position, delta);
            return;
        }
        MoveMouse(position);
        _input.Write("<Mouse>/delta", delta);
        return;
    }
    const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
    const Vector2 position = ToScreen(event.button.x, event.button.y);
    if (isFinger) {
        if (event.button.button == SDL_BUTTON_LEFT)
            MoveFinger(MouseFinger, isDown ? FingerEvent::Down : FingerEvent::Up, position, {});
    } else if (const char* const button = NameOfMouseButton(event.button.button)) {
        // The position goes first, so that the press is reported at the place of the click.
        MoveMouse(position);
        _input.Write(button, isDown ? 1.0f : 0.0f);
    }
}

void Window::HandleFinger(const SDL_Event& event) {
    const Vector2 size = Part<DeviceInfo>().ScreenSize();
    const FingerEvent kind = event.type == SDL_FINGERDOWN ? FingerEvent::Down
                             : event.type == SDL_FINGERUP ? FingerEvent::Up
                                                          : FingerEvent::Moved;
    // SDL gives fingers as fractions of the window from its upper left. On a screen of 1000 x
    // 2000, (0.25, 0.1) becomes (250, 1800).
    MoveFinger(event.tfinger.fingerId, kind, Vector2(event.tfinger.x, 1 - event.tfinger.y) * size,
        Vector2(event.tfinger.dx, -event.tfinger.dy) * size);
}

void Window::MoveFinger(std::int64_t id, FingerEvent event, const Vector2& position, const Vector2& delta) {
    // A finger keeps its place in the array, and thereby its touch number, from Down to Up. If all
    // ten places are taken, a further finger is ignored, and so are its later movements and its
    // Up, as its id is not found.
    auto finger = std::ranges::find(_fingers, id);
    if (event == FingerEvent::Down && finger == _fingers.end())
        finger = std::ranges::find(_fingers, NoFinger);
    // A mouse moves without touching the screen while its button is up.
    if (finger == _fingers.end())
        return;
    const std::string touch = "<Touchscreen>/touch" + std::to_string(finger - _fingers.begin());
    _input.Write(touch + "/position", position);
    if (event == FingerEvent::Moved) {
        _input.Write(touch + "/delta", delta);
        return;
    }
    // Up frees the place, and the next finger takes the first free one: if touch0 is lifted while
    // touch1 stays, the next finger is touch0 again.
    const bool isDown = event == FingerEvent::Down;
    _input.Write(touch + "/press", isDown ? 1.0f : 0.0f);
    *finger = isDown ? id : NoFinger;
}

void Window::HandleStick(int axis, float value) {
    // The rest of the range is stretched to begin at 0, so that there is no jump at the edge of
    // the dead zone: -0.5625 gives (0.5625 - 0.125) / 0.875 = 0.5, and then -0.5 with its sign.
    const float pushed = std::abs(value) < DeadZone ? 0 : (std::abs(value) - DeadZone) / (1 - DeadZone);
    const float result = std::copysign(std::min(pushed, 1.0f), value);
    switch (axis) {
    case SDL_CONTROLLER_AXIS_LEFTX:
        _input.Write("<Gamepad>/leftStick/x", result);
        break;
    case SDL_CONTROLLER_AXIS_LEFTY:
        // SDL's sticks count downwards as positive, so y is negated for both sticks.
        _input.Write("<Gamepad>/leftStick/y", -result);
        break;
    case SDL_CONTROLLER_AXIS_RIGHTX:
        _input.Write("<Gamepad>/rightStick/x", result);
        break;
    case SDL_CONTROLLER_AXIS_RIGHTY:
        _input.Write("<Gamepad>/rightStick/y", -result);
        break;
    case SDL_CONTROLLER_AXIS_TRIGGERLEFT:
        _input.Write("<Gamepad>/leftTrigger", result);
        break;
    case SDL_CONTROLLER_AXIS_TRIGGERRIGHT:
        _input.Write("<Gamepad>/rightTrigger", result);
        break;
    default:
        break;
    }
}

}
