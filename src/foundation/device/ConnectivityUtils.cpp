#include "foundation/device/ConnectivityUtils.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"

namespace Vostra::VXCore::Utils {

ConnectivityUtils::ConnectionType ConnectivityUtils::GetConnectivityStatus() {
    switch (Engine::Part<Engine::DeviceInfo>().InternetReachability()) {
    case Engine::Reachability::NotReachable:
        return ConnectionType::Offline;
    case Engine::Reachability::CarrierNetwork:
        return ConnectionType::Cellular;
    case Engine::Reachability::LocalNetwork:
        return ConnectionType::Wifi;
    }
    return ConnectionType::Unavailable;
}

}
