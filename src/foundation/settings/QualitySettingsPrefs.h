#pragma once

#include "engine/core/Event.h"

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

// The user's setting for high or low graphics quality, stored in the key-value store.
class QualitySettingsPrefs {
public:
    QualitySettingsPrefs() = delete;

    // To be called once at start-up. Applies the stored setting; in the first run, the setting is chosen by
    // the abilities of the device.
    static void InitQualitySettings();

    static bool HighQuality();
    // Stores and applies the setting.
    static void SetHighQuality(bool isHigh);

    // Raised each time the setting is applied.
    static Engine::EventPort<void(bool)>& HighQualitySettingsChanged();

private:
    static bool CanDeviceSupportHighQualitySettings();
    static void SetHighQualitySettings(bool isHigh);
};

}
