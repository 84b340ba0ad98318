#include "content/hud/KeyNames.h"

#include "engine/core/Runtime.h"
#include "engine/input/Input.h"
#include "engine/values/Text.h"

namespace Content {

using namespace Engine;

namespace {

class KeyName final : public Component {
public:
    const InputControl* _key = nullptr;
    std::string _english;

    void OnFrame() override {
        const char32_t printed = _key->Character();
        if (std::exchange(_shown, printed) == printed)
            return;
        // Keyboards with other scripts also have Latin letters, usually where English ones have them.
        constexpr char32_t LastLatin = 0x24f;
        const bool isLatin = printed != 0 && printed <= LastLatin;
        Get<UiText>()->SetText(isLatin ? ToUtf8(std::u32string(1, printed)) : _english);
    }

private:
    char32_t _shown = 0;
};

}

void FollowKeyboard(UiText& name) {
    // The names of other keys, like Space, are no characters.
    if (name.Text().size() != 1)
        return;
    auto& key = name.Node().Add<KeyName>();
    key._english = name.Text();
    key._key = &Part<Input>().At("<Keyboard>/" + (key._english == "-" ? "minus" : ToLower(key._english)));
}

}
