#pragma once

#include "social/card/AttributeCellView.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// Lets the player pick one of several roles or traits, then closes. It must be shown with its Args.
class AttributeSelectionPopup final : public ScreenFlow::PopupBase {
public:
    struct Args {
        std::vector<AttributeEntry> Attributes;
        Engine::Callback<void(const AttributeEntry&)> OnAttributeSelected;
        // The localized title.
        std::string Title;
    };

    Engine::Handle<AttributesDynamicScrollView> _scrollView;
    Engine::Handle<Tools::TweenButton> _backButton;
    Engine::Handle<Engine::UiText> _title;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;

    Engine::Routine Hide(ScreenFlow::ScreenArguments) override { return {}; }

    void OnCreated() override;

private:
    void EntryClicked(AttributeCellView& cell);
    void Close();

    // None once the player has answered. The popup may stay visible for a while after that.
    std::optional<Args> _args;
};

}
