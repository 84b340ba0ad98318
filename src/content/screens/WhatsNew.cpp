#include "boot/whatsnew/WhatNewPopup.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"

namespace Content {

using namespace Engine;

namespace {

void BuildWhatsNew(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 760, Localized("WhatsNewTitle"));
    AddText(column, "Text", Localized("WhatsNewText"), 30, Faded);
    auto& popup = root.Add<Quenlow::Zimbary::Gameplay::WhatsNew::WhatNewPopup>();
    popup._close = AddButton(column, "Close", Localized("WhatsNewClose"), Clay);
    auto& cross = AddCloseButton(column, {1, 1}, {-66, -62});
    cross.Node().SetName("Cross");
    cross.Node().Add<LayoutElement>().SetIgnoresLayout(true);
    cross.OnClick().Subscribe(&popup, &Quenlow::ScreenFlow::PopupBase::ClosePopup);
}

}

void ConfigureWhatsNew(AddressablePopupConfig& config) {
    config.SetName("WhatsNew");
    config._asset->_assetReference = BuildWhatsNew;
}

}
