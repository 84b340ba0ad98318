#include "content/hud/Columns.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

namespace Content {

using namespace Engine;

namespace {

// Scales a column in the middle down where it is wider than the room between the sides.
class Narrowing final : public Component {
public:
    float _aside = 0;

    void OnFrame() override {
        auto& column = Node().Require<Rectangle>();
        const float room = column.Parent()->Width() - 2 * _aside;
        const Vector3 scale(std::min(room / std::max(column.Width(), 1.0f), 1.0f));
        // Each call has the HUD drawn anew.
        if (column.LocalScale() != scale)
            column.SetLocalScale(scale);
    }
};

}

SceneNode& AddHudColumn(SceneNode& screen, const HudColumn& column) {
    const HudColumn::Strip& strip = Part<DeviceInfo>().IsPhone() ? column.OnPhone : column.OnPc;
    const Vector2 start = FractionOf(column.Start);
    auto& layout = AddWidget<VerticalLayout>(screen, "Column");
    layout.Rectangle().SetPivot(start);
    // 1 at the left, 0 in the middle, -1 at the right.
    const float inwards = 1 - 2 * start.x;
    layout.Rectangle().SetPlace({start.x, 0}, {start.x, 1},
        {inwards * strip.Aside, Lerp(strip.Bottom, -strip.Top, start.y)}, {0, -strip.Bottom - strip.Top});
    layout.SetChildAlignment(column.Start);
    layout.SetSpacing(strip.Spacing);
    layout.Node().Add<ContentFitter>().SetFits(true, false);
    if (inwards == 0)
        layout.Node().Add<Narrowing>()._aside = strip.Aside;
    return layout.Node();
}

}
