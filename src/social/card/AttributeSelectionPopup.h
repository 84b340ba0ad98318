#pragma once

#include "social/card/AttributeCellView.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// Lets the player pick one of several roles or traits, and closes with his choice. It is shown with its Args.
class AttributeSelectionPopup final : public ScreenFlow::PopupBase {
public:
    struct Args {
        std::vector<AttributeEntry> Attributes;
        Engine::Callback<void(const AttributeEntry&)> OnAttributeSelected;
        // In the player's language.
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

    // None once the player has answered: the popup may still be there for a while.
    std::optional<Args> _args;
};

}
