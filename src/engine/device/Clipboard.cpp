#include "engine/device/Clipboard.h"

#include <memory>
#include <SDL.h>

namespace Engine {

namespace {

bool IsShared() {
    return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

}

std::string Clipboard::Text() const {
    if (!IsShared())
        return _own;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Clipboard::SetText(std::string text) {
    if (IsShared())
        SDL_SetClipboardText(text.c_str());
    _own = std::move(text);
}

}
