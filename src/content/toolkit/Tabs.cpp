#include "content/toolkit/Tabs.h"

#include "content/toolkit/Letters.h"
#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::UI::Tabs::TabButton;
using Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController;
using Quenlow::Zimbary::Tools::TweenButton;

TweenButton& AddTab(TabsController& tabs, const std::string& titleKey, const Vector2& size, float fontSize) {
    TweenButton& button = AddLocalizedButton(tabs.Node(), titleKey, titleKey, Faded);
    button.Node().Require<LayoutElement>().SetPreferredSize(size);
    button.GetInChildren<UiText>(Inactive::Included)->SetFontSize(ReadableFontSize(fontSize));
    SetSelectionColors(button, Faded, Clay);
    tabs._tabButtonList.emplace_back(button.Node().Add<TabButton>());
    return button;
}

TabsController& AddTabRow(SceneNode& column, const std::vector<std::string>& titleKeys) {
    auto& row = AddWidget<HorizontalLayout>(column, "Tabs");
    row.SetSpacing(12);
    row.SetExpands(true, true);
    auto& size = row.Node().Add<LayoutElement>();
    size.SetPreferredSize(Vector2(540, 68));
    size.SetFlexibleSize(Vector2(1, 0));
    auto& tabs = row.Node().Add<TabsController>();
    for (const std::string& key : titleKeys)
        SizeToText(AddTab(tabs, key, {}, 28));
    return tabs;
}

}
