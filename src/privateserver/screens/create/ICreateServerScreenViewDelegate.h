#pragma once

#include "ui/components/ClosableView.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

// The popup's interface for its controller.
class ICreateServerScreenViewDelegate : public UI::IClosableView {
public:
    virtual Engine::Handle<ScreenFlow::PopupBase> PopupBase() = 0;

    // Shows what is wrong with the name.
    virtual void ShowInvalidNameError(std::string localizedError) = 0;
};

}
