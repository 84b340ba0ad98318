#pragma once

#include "engine/values/Math.h"

#include <array>
#include <map>
#include <string>

struct SDL_Window;
union SDL_Event;
struct _SDL_GameController;

namespace Engine {

class Input;

// The window of the game: Part<Window>(). Passes the player's input to Input, and focus, pause and the end of
// the application to the Runtime.
class Window {
public:
    Window();
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // Opens the window and has everything drawn into it. The window is smaller than wanted if the display is.
    // Returns false where there is no display; FailureReason tells why.
    bool Open(const std::string& title, const Vector2Int& size);

    const std::string& FailureReason() const { return _failureReason; }

    // The smallest ratio of width to height. If the player makes the window narrower, it gets lower as well.
    void SetMinimumAspectRatio(float ratio) { _minimumAspectRatio = ratio; }

    // Handles all events since the last call. To be called before each frame.
    void Poll();

    bool IsMinimised() const { return _isMinimised; }

private:
    static constexpr int FingerCount = 10;

    void Close();
    void HandleEvent(const SDL_Event& event);
    void HandleWindowEvent(int kind);
    void HandleKey(int scancode, bool isDown, bool isRepeat);
    void HandleMouse(const SDL_Event& event);
    void HandleFinger(const SDL_Event& event);
    enum class FingerEvent { Down, Moved, Up };
    // Position and delta are in pixels of the screen.
    void MoveFinger(std::int64_t id, FingerEvent event, const Vector2& position, const Vector2& delta);
    void HandleStick(int axis, float value);
    void KeepAspectRatio();
    void UpdateSize();
    void UpdateKeyCharacters();
    // Converts a position in the window, from its upper left, to pixels of the screen from the lower left.
    Vector2 ToScreen(int x, int y) const;
    void MoveMouse(const Vector2& position);
    // Shows or hides the cursor. While it is hidden, the mouse reports movements that no edge of the screen
    // limits. The cursor reappears where it was hidden.
    void ShowMouse(bool isVisible);

    SDL_Window* _window = nullptr;
    Input& _input;
    std::string _failureReason;
    bool _isStarted = false;
    bool _isMinimised = false;
    bool _isTextWanted = false;
    bool _isCursorVisible = true;
    bool _isKeptAwake = false;
    float _minimumAspectRatio = 0;
    // The last size that was too narrow.
    Vector2Int _lastNarrowSize;
    Vector2 _pixelsPerPoint{1};
    Vector2 _mouse{-1};
    // Where the cursor was hidden, from the window's upper left.
    Vector2Int _hidingPlace;
    std::array<std::int64_t, FingerCount> _fingers{};
    std::map<int, _SDL_GameController*> _gamepads;
};

}
