#pragma once

namespace Vostra::VXCore::Utils {

class ConnectivityUtils {
public:
    ConnectivityUtils() = delete;

    enum class ConnectionType { Wifi, Cellular, Offline, Unavailable };

    // How the internet can be reached at this moment.
    static ConnectionType GetConnectivityStatus();
};

}
