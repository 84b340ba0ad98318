#include "boot/whatsnew/WhatNewPopup.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"

namespace Content {

using namespace Engine;

namespace {

void BuildWhatsNew(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 760, Say("WhatsNewTitle"));
    AddText(column, "Text", Say("WhatsNewText"), 30, Faded);
    root.Add<Quenlow::Zimbary::Gameplay::WhatsNew::WhatNewPopup>()._close =
        AddButton(column, "Close", Say("WhatsNewClose"), Clay);
}

}

void ConfigureWhatsNew(AddressablePopupConfig& config) {
    config.SetName("WhatsNew");
    config._asset->_assetReference = BuildWhatsNew;
}

}
