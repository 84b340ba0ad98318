#include "boot/whatsnew/WhatNewPopup.h"

#include "foundation/services/ServiceLocator.h"
#include "store/screens/StoreHelper.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::WhatsNew {

using namespace Engine;
using ScreenFlow::ScreenManager;
using Store::ContentPassStore::StoreHelper;

void WhatNewPopup::OnCreated() {
    _close->OnClick().Subscribe([] {
        Utils::ServiceLocator::Get<ScreenManager>()->CloseForegroundPopup();
        StoreHelper::ShowContentPassScreen(StoreHelper::Origin::WhatsNew);
    });
}

Routine WhatNewPopup::Show(ScreenFlow::ScreenArguments) {
    co_await NextFrame();
}

Routine WhatNewPopup::Hide(ScreenFlow::ScreenArguments) {
    co_await NextFrame();
}

}
