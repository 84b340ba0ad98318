#pragma once

#include "audio/events/AAudioEventData.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/DataAsset.h"
#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::ToastSystem {

// The look and the duration of a toast. A config that inherits from another one changes only what it
// overrides.
class ToastViewConfig : public Engine::DataAsset {
public:
    Engine::Handle<ToastViewConfig> _inheritedConfig;
    bool _overrideBackgroundColor = false;
    Engine::Color _backgroundColor;
    bool _overrideIcon = false;
    Engine::Ref<Engine::Sprite> _icon;
    bool _overrideDurationInSeconds = false;
    float _durationInSeconds = 0;
    // Played when the toast appears. May be none; it is not inherited.
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _sound;

    bool IsConfigInherited() const { return static_cast<bool>(_inheritedConfig); }

    const Engine::Color& BackgroundColor() const {
        return IsOwn(_overrideBackgroundColor) ? _backgroundColor : _inheritedConfig->BackgroundColor();
    }

    // May be none.
    const Engine::Ref<Engine::Sprite>& Icon() const {
        return IsOwn(_overrideIcon) ? _icon : _inheritedConfig->Icon();
    }

    float DurationInSeconds() const {
        return IsOwn(_overrideDurationInSeconds) ? _durationInSeconds : _inheritedConfig->DurationInSeconds();
    }

private:
    bool IsOwn(bool isOverridden) const { return isOverridden || !IsConfigInherited(); }
};

}
