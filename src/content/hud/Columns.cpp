#include "content/hud/Columns.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

namespace Content {

using namespace Engine;

namespace {

// The part of the screen for a column. Scales the panels down as far as they are wider.
class ColumnRoom final : public LayoutController {
public:
    const HudColumn* _column = nullptr;
    Handle<Engine::Rectangle> _panels;

    void Arrange(int axis) override {
        if (axis != 0)
            return;
        const float width = std::max(MeasureLayout(*_panels, 0)->Preferred, 1.0f);
        _panels->SetLocalScale(Vector3(std::min(Rectangle().Width() / width, 1.0f)));
    }
};

}

Vector2 ButtonSize(float onPc) {
    return Vector2(Part<DeviceInfo>().IsPhone() ? FingerSize : onPc);
}

const LayoutPadding& EdgesOf(const HudColumn& column) {
    return Part<DeviceInfo>().IsPhone() ? column.OnPhone : column.OnPc;
}

SceneNode& ColumnOn(SceneNode& screen, const HudColumn& column) {
    for (const Handle<SceneNode>& child : screen.Children()) {
        if (const auto room = child->Get<ColumnRoom>(); room && room->_column == &column)
            return room->_panels->Node();
    }
    auto& room = AddWidget<ColumnRoom>(screen, "Room");
    const LayoutPadding& edges = EdgesOf(column);
    room.Rectangle().Fill(edges.Left, edges.Bottom, edges.Right, edges.Top);
    auto& panels = AddWidget<VerticalLayout>(room, "Column");
    room._column = &column;
    room._panels = panels.Rectangle();
    const Vector2 start = FractionOf(column.Start);
    panels.Rectangle().SetPivot(start);
    panels.Rectangle().SetPlace({start.x, 0}, {start.x, 1}, {}, {});
    panels.SetChildAlignment(column.Start);
    panels.SetSpacing(12);
    panels.Node().Add<ContentFitter>().SetFits(true, false);
    return panels.Node();
}

}
