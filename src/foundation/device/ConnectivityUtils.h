#pragma once

namespace Vostra::VXCore::Utils {

class ConnectivityUtils {
public:
    ConnectivityUtils() = delete;

    enum class ConnectionType { Wifi, Cellular, Offline, Unavailable };

    // The present kind of internet connection.
    static ConnectionType GetConnectivityStatus();
};

}
