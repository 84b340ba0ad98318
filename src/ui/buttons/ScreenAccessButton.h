#pragma once

#include "engine/ui/Button.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Opens a screen or popup of the screen registry when the button on the same object is clicked: a
// TweenButton, or else a plain Button.
class AAccessButton : public Engine::Component {
public:
    void OnStarted() override;

protected:
    // The configuration that is registered under the key, or none.
    virtual Engine::Handle<ScreenFlow::UIEntityBaseConfig> FindConfig() const = 0;

private:
    void OnClick();

    Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
};

class ScreenAccessButton final : public AAccessButton {
public:
    std::string _triggeredScreenKey;

private:
    Engine::Handle<ScreenFlow::UIEntityBaseConfig> FindConfig() const override;
};

class PopupAccessButton final : public AAccessButton {
public:
    std::string _triggeredPopupKey;

private:
    Engine::Handle<ScreenFlow::UIEntityBaseConfig> FindConfig() const override;
};

}
