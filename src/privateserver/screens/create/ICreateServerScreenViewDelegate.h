#pragma once

#include "engine/tasks/Cancellation.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

// The popup's interface for its controller.
class ICreateServerScreenViewDelegate {
public:
    virtual ~ICreateServerScreenViewDelegate() = default;

    // Raised when the player closes the popup.
    virtual Engine::EventPort<void()>& OnClose() = 0;
    // Cancelled when the popup is destroyed.
    virtual Engine::CancellationToken GetTokenOnDestroy() = 0;
    virtual Engine::Handle<ScreenFlow::PopupBase> PopupBase() = 0;

    // Shows what is wrong with the name.
    virtual void ShowInvalidNameError(std::string localizedError) = 0;
};

}
