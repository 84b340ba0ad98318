#include "boot/legal/LegalInfoScreen.h"

#include "boot/legal/LegalInfoScreenController.h"

namespace Quenlow::Zimbary::Gameplay::TermsAndPrivacy {

using namespace Engine;

Routine LegalInfoScreen::Show(ScreenFlow::ScreenArguments args) {
    _controller = Make<LegalInfoScreenController>(*this, args.As<Callback<void()>>());
    return {};
}

Routine LegalInfoScreen::Hide(ScreenFlow::ScreenArguments) {
    _controller->UnbindView();
    return {};
}

}
