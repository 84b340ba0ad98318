#pragma once

#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::WhatsNew {

// Shows what is new in this version of the game. Its button leads to the store.
class WhatNewPopup final : public ScreenFlow::PopupBase {
public:
    Engine::Handle<Tools::TweenButton> _close;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;
};

}
