#include "foundation/downloads/HttpUtils.h"

namespace Utils {

bool HttpUtils::HasConnectionError(const Engine::WebRequest& request) {
    using enum Engine::WebResult;
    const Engine::WebResult result = request.Result();
    return result == ConnectionError || result == ProtocolError || result == DataProcessingError;
}

}
