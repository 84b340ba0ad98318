#include "foundation/device/PluginListener.h"

namespace Vostra::VXCore::Utils::PluginUtils {

void PluginListener::OnSuccess(const std::string& text) {
    Success(text);
    Engine::Destroy(Node());
}

void PluginListener::OnError(const std::string& text) {
    Error(text);
    Engine::Destroy(Node());
}

void PluginListener::OnStatusUpdate(const std::string& text) {
    if (StatusUpdate)
        StatusUpdate(text);
}

void PluginListener::OnMessage(std::string_view method, const std::string& text) {
    if (method == "OnSuccess")
        OnSuccess(text);
    else if (method == "OnError")
        OnError(text);
    else if (method == "OnStatusUpdate")
        OnStatusUpdate(text);
}

}
