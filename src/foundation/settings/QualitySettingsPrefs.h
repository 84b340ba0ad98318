#pragma once

#include "engine/core/Event.h"

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

// Whether the user wants everything drawn as well as it can be. Kept in the key-value store.
class QualitySettingsPrefs {
public:
    QualitySettingsPrefs() = delete;

    // Once at start-up: applies the stored choice. In the very first run, the device's abilities choose.
    static void InitQualitySettings();

    static bool HighQuality();
    // Applies the choice at once.
    static void SetHighQuality(bool isHigh);

    // Comes each time that the choice is applied.
    static Engine::EventPort<void(bool)>& HighQualitySettingsChanged();

private:
    static bool CanDeviceSupportHighQualitySettings();
    static void SetHighQualitySettings(bool isHigh);
};

}
