#include "ui/thumbnails/NetworkConnectionView.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

namespace Quenlow::Zimbary::Gameplay::UI::Thumbnails {

using namespace Engine;

Routine NetworkConnectionView::Sample() {
    for (;;) {
        co_await RealDelay(SAMPLING_PERIOD);
        const bool isAvailable = Part<DeviceInfo>().InternetReachability() != Reachability::NotReachable;
        if (_networkAvailableView)
            _networkAvailableView->SetActive(isAvailable);
        if (_networkUnavailableView)
            _networkUnavailableView->SetActive(!isAvailable);
    }
}

}
