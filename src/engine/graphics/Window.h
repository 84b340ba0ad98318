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

// The window of the game: Part<Window>(). What the player does in it reaches Input, and the application's
// focus, pause and end the Runtime.
class Window {
public:
    Window();
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // Opens the window, and everything is drawn into it from then on. It gets smaller if the display is.
    // False where there is no display; Reason says what is missing.
    bool Open(const std::string& title, const Vector2Int& size);

    const std::string& Reason() const { return _reason; }

    // A window that the player makes narrower than this, width by height, gets lower as well.
    void SetNarrowestShape(float widthByHeight) { _narrowestShape = widthByHeight; }

    // Takes in what has happened since the last call: before each frame.
    void Poll();

    // Whether nobody can see it.
    bool IsMinimised() const { return _isMinimised; }

private:
    static constexpr int FingerCount = 10;

    void Close();
    void Take(const SDL_Event& event);
    void TakeWindowEvent(int kind);
    void TakeKey(int scancode, bool isDown, bool isRepeat);
    void TakeMouse(const SDL_Event& event);
    void TakeFinger(const SDL_Event& event);
    enum class FingerEvent { Down, Moved, Up };
    // Places and movements are in pixels.
    void MoveFinger(std::int64_t id, FingerEvent event, const Vector2& position, const Vector2& delta);
    void TakeStick(int axis, float value);
    void KeepShape();
    void LearnSize();
    void LearnCharacters();
    // A place in the window, which begins at its upper left, in pixels of the screen.
    Vector2 ToScreen(int x, int y) const;
    void MoveMouse(const Vector2& position);

    SDL_Window* _window = nullptr;
    Input& _input;
    std::string _reason;
    bool _isStarted = false;
    bool _isMinimised = false;
    bool _isTextWanted = false;
    bool _isCursorVisible = true;
    bool _isKeptAwake = false;
    float _narrowestShape = 0;
    // The size that was last found too narrow.
    Vector2Int _narrow;
    Vector2 _pixelsPerPoint{1};
    Vector2 _mouse{-1};
    std::array<std::int64_t, FingerCount> _fingers{};
    std::map<int, _SDL_GameController*> _gamepads;
};

}
