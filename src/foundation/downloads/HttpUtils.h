#pragma once

#include "engine/device/Http.h"

namespace Utils {

class HttpUtils {
public:
    HttpUtils() = delete;

    // Whether the request failed: no connection, an error status, or a reply that could not be processed.
    static bool HasConnectionError(const Engine::WebRequest& request);
};

}
