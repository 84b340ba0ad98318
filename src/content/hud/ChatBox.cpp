#include "content/hud/ChatBox.h"

#include "content/hud/PropertyMenus.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Tabs.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "social/chat/ChatBoxView.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::ChatSystem::ChatBoxView;

namespace {

constexpr float Width = 400;
constexpr float ExpandedHeight = 350;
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
    hollow.Require<LayoutElement>().SetPreferredSize(Vector2(Width, ExpandedHeight));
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
    row.Node().Add<LayoutElement>().SetPreferredSize(Vector2(Width, FieldHeight));
    view._inputField = AddTextField(row.Node(), "Field", Localized("ChatHint"));
    UiImage& plate = AddPlate(row.Node(), "Expand", Leaf);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(FieldHeight));
    AddText(plate.Node(), "Sign", "↕", 40, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    view._expandButton = plate.Node().Add<Button>();
}

}

void AddChatBox(SceneNode& hud) {
    // Beside the hot bar; on phones above it, and to the right of the left thumb.
    const Vector2 corner = Part<DeviceInfo>().IsPhone() ? Vector2(410, 236) : Vector2(40, 130);
    UiImage& opener = AddDisc(hud, "Chat", Paper);
    opener.Rectangle().Place({0, 0}, Vector2(FieldHeight), corner + FieldHeight / 2);
    AddText(opener.Node(), "Sign", "…", 52, Ink, Alignment::MiddleCenter).Rectangle().Fill(0, 14, 0, 0);

    SceneNode& box = AddRectangle(hud, "Chat box").Node();
    box.Require<Rectangle>().Fill();
    auto& view = box.Add<ChatBoxView>();
    view._openButton = MakeTweenButton(opener.Node());
    view._friendColor._color = Color(Leaf);
    view._defaultColor._color = Color(Ink);
    view._localColor._color = Color(Clay);

    auto& column = AddWidget<VerticalLayout>(box, "Viewport");
    column.Rectangle().SetPivot({0, 0});
    column.Rectangle().Place({0, 0}, {Width, 0}, corner + Vector2(FieldHeight + 14, 0));
    column.SetSpacing(8);
    column.SetExpands(true, false);
    column.Node().Add<ContentFitter>().SetFits(false, true);
    view._chatViewport = column.Node();
    view._tabsController = AddTabRow(column.Node(), {"ChatLocal", "ChatRoom"});
    AddLog(column.Node(), view);
    AddNewestLine(column.Node(), view);
    AddWritingRow(column.Node(), view);
}

}
