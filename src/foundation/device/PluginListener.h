#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

namespace Vostra::VXCore::Utils::PluginUtils {

using PluginCallback = Engine::Callback<void(const std::string&)>;

// Receives the answers to one asynchronous plug-in call as messages. OnSuccess and OnError destroy the
// listener's object.
class PluginListener final : public Engine::Component {
public:
    PluginCallback Success;
    PluginCallback Error;
    // May be empty, unlike the other callbacks.
    PluginCallback StatusUpdate;

    void OnSuccess(const std::string& text);
    void OnError(const std::string& text);
    void OnStatusUpdate(const std::string& text);

    void OnMessage(std::string_view method, const std::string& text) override;
};

}
