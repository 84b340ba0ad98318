#pragma once

#include "engine/input/Input.h"
#include "engine/values/Text.h"

namespace Content {

// What is printed on a key in the player's keyboard layout. The key is named as on English keyboards. Keyboards
// with other scripts also have Latin letters, so the English name is right there.
inline std::string PrintedOn(const std::string& key) {
    if (key.size() != 1)
        return key;
    const char32_t printed = Engine::Part<Engine::Input>()
                                 .At("<Keyboard>/" + (key == "-" ? "minus" : Engine::ToLower(key)))
                                 .Character();
    constexpr char32_t LastLatin = 0x24f;
    return printed == 0 || printed > LastLatin ? key : Engine::ToUtf8(std::u32string(1, printed));
}

}
