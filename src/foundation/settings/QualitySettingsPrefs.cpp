/*
 * Chooses, stores and applies one high or low graphics setting. InitQualitySettings lets the
 * device heuristic decide if nothing is stored yet, and otherwise uses the stored value. Both the
 * start-up path and SetHighQuality end in SetHighQualitySettings, which changes the rendering
 * state and then raises the event.
 */
#include "foundation/settings/QualitySettingsPrefs.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/KeyValueStore.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Shader.h"
#include "foundation/device/AndroidUtils.h"

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

namespace {

constexpr auto HIGH_QUALITY_KEY = "HighQuality";

struct QualityEvents {
    Engine::Event<void(bool)> HighQualitySettingsChanged;
};

// Affects just the camera that is the main one at the time of the call. Without a camera or render
// settings, nothing happens.
void SetCameraShadows(bool areOn) {
    const Engine::Handle<Engine::Camera> camera = Engine::Camera::Main();
    if (!camera)
        return;
    if (const auto settings = camera->Get<Engine::RenderSettings>())
        settings->SetRendersShadows(areOn);
}

}

void QualitySettingsPrefs::InitQualitySettings() {
    if (!Engine::Part<Engine::KeyValueStore>().Has(HIGH_QUALITY_KEY)) {
        Engine::Log::Info("[Quality Settings] Running first-time quality settings heuristic...");
        // Stores the choice, so the heuristic is skipped at later starts and does not override the
        // user.
        SetHighQuality(CanDeviceSupportHighQualitySettings());
    }
    SetHighQualitySettings(HighQuality());
}

bool QualitySettingsPrefs::HighQuality() {
    // The default of 1 matters only before a value has been stored.
    return Engine::Part<Engine::KeyValueStore>().GetInt(HIGH_QUALITY_KEY, 1) != 0;
}

void QualitySettingsPrefs::SetHighQuality(bool isHigh) {
    Engine::Part<Engine::KeyValueStore>().SetInt(HIGH_QUALITY_KEY, isHigh);
    SetHighQualitySettings(isHigh);
}

Engine::EventPort<void(bool)>& QualitySettingsPrefs::HighQualitySettingsChanged() {
    return Engine::Part<QualityEvents>().HighQualitySettingsChanged;
}

bool QualitySettingsPrefs::CanDeviceSupportHighQualitySettings() {
    if (AndroidUtils::IsAndroidPC())
        return true;
    const auto& graphics = Engine::Part<Engine::Graphics>();
    // The limits are inclusive. Graphics memory of 3000 with system memory of 4000 gives low
    // quality; with system memory of 6000, the texture size decides. A maximum texture size of
    // exactly 4096 is still low.
    if (graphics.MemorySize() <= 1024)
        return false;
    if (graphics.MemorySize() <= 4096 && Engine::Part<Engine::DeviceInfo>().SystemMemory() <= 4096)
        return false;
    return graphics.MaximumTextureSize() > 4096;
}

void QualitySettingsPrefs::SetHighQualitySettings(bool isHigh) {
    auto& shaders = Engine::Part<Engine::ShaderGlobals>();
    shaders.SetDetailLimit(isHigh ? 550 : 350);
    // The frame rate depends on the kind of device, not on the chosen quality.
    Engine::Clock::SetTargetFrameRate(AndroidUtils::IsAndroidPC() ? 60 : 30);
    SetCameraShadows(isHigh);
    Engine::Part<Engine::Graphics>().SetSmoothEdges(isHigh);
    shaders.SetKeyword("RECEIVE_SHADOW", isHigh);
    Engine::Log::Info(isHigh ? "[Quality Settings] High Quality" : "[Quality Settings] Low Quality");
    // Raised last, so listeners find the other settings already applied.
    Engine::Part<QualityEvents>().HighQualitySettingsChanged.Raise(isHigh);
}

}
