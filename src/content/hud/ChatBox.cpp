#include "content/hud/ChatBox.h"

#include "content/hud/Columns.h"
#include "content/hud/PropertyMenus.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Tabs.h"
#include "social/chat/ChatBoxView.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::ChatSystem::ChatBoxView;

namespace {

constexpr float Width = 400;
constexpr float LineHeight = 54;
constexpr float FieldHeight = 72;

// Contracts the menus of the player's house and vehicle when its object appears, which they would cover.
class MenuContractor final : public Component {
public:
    void OnEnabled() override { ContractPropertyMenus(); }
};

// Adds the expanded log, which scrolls.
void AddLog(SceneNode& viewport, ChatBoxView& view) {
    ScrollArea& log = AddScrollArea(viewport);
    SceneNode& hollow = *log.Node().Parent();
    hollow.Add<MenuContractor>();
    UiText& lines = AddText(log.Content()->Node(), "Lines", "", 26);
    lines.SetHasTags(true);
    lines.Node().Require<Rectangle>().Fill();
    auto& column = log.Content()->Node().Add<VerticalLayout>();
    column.SetExpands(true, false);
    log.Content()->Node().Add<ContentFitter>().SetFits(false, true);
    view._chatScroll = log;
    view._expandedChatMessages = lines;
    view._expandedViewport = hollow;
}

void AddNewestLine(SceneNode& viewport, ChatBoxView& view) {
    UiImage& plate = AddPlate(viewport, "Newest", Paper);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(Width, LineHeight));
    UiText& line = AddText(plate.Node(), "Line", "", 26, Ink, Alignment::MiddleLeft);
    line.Rectangle().Fill(22, 4, 84, 4);
    TextStyle style = line.Style();
    style.Overflow = TextOverflow::Ellipsis;
    style.HasTags = true;
    line.SetStyle(std::move(style));
    view._condensedTextButton = plate.Node().Add<Button>();
    view._condensedChatMessages = line;
    view._minimizedViewport = plate.Node();
}

void AddWritingRow(SceneNode& viewport, ChatBoxView& view) {
    auto& row = AddWidget<HorizontalLayout>(viewport, "Writing");
    row.SetSpacing(10);
    row.SetExpands(true, true);
    auto& size = row.Node().Add<LayoutElement>();
    size.SetPreferredSize(Vector2(Width, FieldHeight));
    size.SetFlexibleSize(Vector2(0));
    view._inputField = AddTextField(row.Node(), "Field", Localized("ChatHint"));
    UiImage& plate = AddPlate(row.Node(), "Expand", Leaf);
    plate.Node().Add<LayoutElement>().SetMinimumSize(Vector2(FieldHeight));
    AddText(plate.Node(), "Sign", "↕", 40, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    for (SceneNode* const control : {&view._inputField->Node(), &plate.Node()})
        WidenForThumbs(*control, 20);
    view._expandButton = plate.Node().Add<Button>();
}

}

void AddChatBox(SceneNode& hud) {
    auto& row = AddWidget<HorizontalLayout>(ColumnOn(hud, ChatColumn), "Chat box");
    row.SetSpacing(14);
    row.SetChildAlignment(Alignment::LowerLeft);
    UiImage& opener = AddDisc(row.Node(), "Chat", Paper);
    opener.Node().Add<LayoutElement>().SetPreferredSize(ButtonSize(FieldHeight));
    AddText(opener.Node(), "Sign", "…", 52, Ink, Alignment::MiddleCenter).Rectangle().Fill(0, 14, 0, 0);

    auto& view = row.Node().Add<ChatBoxView>();
    view._openButton = MakeTweenButton(opener.Node());
    view._friendColor._color = Color(Leaf);
    view._defaultColor._color = Color(Ink);
    view._localColor._color = Color(Clay);

    auto& column = AddWidget<VerticalLayout>(row, "Viewport");
    column.SetSpacing(8);
    column.Node().Add<LayoutElement>().SetPreferredSize(Vector2(Width, -1));
    view._chatViewport = column.Node();
    view._tabsController = AddTabRow(column.Node(), {"ChatLocal", "ChatRoom"});
    for (const Handle<SceneNode>& tab : view._tabsController->Node().Children())
        WidenForThumbs(*tab, 20);
    AddLog(column.Node(), view);
    AddNewestLine(column.Node(), view);
    AddWritingRow(column.Node(), view);
}

}
