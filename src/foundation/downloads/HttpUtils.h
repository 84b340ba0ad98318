#pragma once

#include "engine/device/Http.h"

namespace Utils {

class HttpUtils {
public:
    HttpUtils() = delete;

    // Whether the exchange failed: no connection, an error status, or a reply that could not be taken in.
    static bool HasConnectionError(const Engine::WebRequest& request);
};

}
