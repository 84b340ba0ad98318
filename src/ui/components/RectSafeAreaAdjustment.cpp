#include "ui/components/RectSafeAreaAdjustment.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

namespace Quenlow::Zimbary {

using namespace Engine;

void RectSafeAreaAdjustment::OnFrame() {
    const Rect safeArea = Part<DeviceInfo>().SafeArea();
    if (safeArea != _lastSafeArea)
        Apply(safeArea);
}

void RectSafeAreaAdjustment::Apply(const Rect& safeArea) {
    if (_ignoreVertical)
        _orientation = Orientation::Horizontal;
    const Vector2 screen = Part<DeviceInfo>().ScreenSize();
    Vector2 minimum = Vector2(safeArea.X, safeArea.Y) / screen;
    Vector2 maximum = minimum + safeArea.Size() / screen;
    if (_orientation == Orientation::Horizontal) {
        minimum.y = 0;
        maximum.y = 1;
    } else if (_orientation == Orientation::Vertical) {
        minimum.x = 0;
        maximum.x = 1;
    }
    panel->SetAnchors(minimum, maximum);
    _lastSafeArea = safeArea;
}

}
