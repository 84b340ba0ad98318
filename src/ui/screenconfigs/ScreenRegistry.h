#pragma once

#include "ui/screenflow/PopupConfig.h"
#include "ui/screenflow/ScreenConfig.h"

#include <string_view>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Main {

// A screen or popup that is looked up by a key.
template <class TConfig>
struct TriggeredEntity {
    std::string _key;
    Engine::Handle<TConfig> _config;
};

using TriggeredScreen = TriggeredEntity<ScreenFlow::ScreenConfig>;
using TriggeredPopup = TriggeredEntity<ScreenFlow::PopupConfig>;

// The configurations of the game's common screens and popups. A service.
class ScreenRegistry final : public Engine::Counted {
    using Screen = Engine::Handle<ScreenFlow::ScreenConfig>;
    using Popup = Engine::Handle<ScreenFlow::PopupConfig>;

public:
    Screen _connection;
    Screen _onboarding;
    Screen _mainHud;
    Screen _loading;
    Popup _waiting;
    Popup _generic;
    Screen _termsAndPrivacy;
    Popup _login;
    std::vector<TriggeredScreen> _triggeredScreens;
    std::vector<TriggeredPopup> _triggeredPopups;

    const Screen& Connection() const { return _connection; }

    // The screen for players without a profile.
    const Screen& Onboarding() const { return _onboarding; }

    const Screen& MainHud() const { return _mainHud; }

    const Screen& Loading() const { return _loading; }

    const Popup& Waiting() const { return _waiting; }

    // The popup for messages.
    const Popup& Generic() const { return _generic; }

    const Screen& TermsAndPrivacy() const { return _termsAndPrivacy; }

    // The popup for signing in by e-mail.
    const Popup& Login() const { return _login; }

    const std::vector<TriggeredScreen>& TriggeredScreens() const { return _triggeredScreens; }

    // The first one under exactly this key, or none.
    Screen GetScreenConfig(std::string_view key) const { return Find(_triggeredScreens, key); }

    Popup GetPopupConfig(std::string_view key) const { return Find(_triggeredPopups, key); }

private:
    template <class TConfig>
    static Engine::Handle<TConfig> Find(
        const std::vector<TriggeredEntity<TConfig>>& entities, std::string_view key) {
        const auto found = std::ranges::find(entities, key, &TriggeredEntity<TConfig>::_key);
        return found == entities.end() ? nullptr : found->_config;
    }
};

}
