/*
 * Checks that audio, name and quality preferences are stored, announced and applied to the engine.
 * Setters write to the key-value store, which the tests read by raw key, and run the subscribers.
 * The quality also changes shader, camera, graphics and frame rate state. Its first value is
 * chosen from the device, and the stored key keeps that choice from being made again.
 */
#include "engine/device/DeviceInfo.h"
#include "engine/device/KeyValueStore.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Shader.h"
#include "engine/scene/Scene.h"
#include "foundation/settings/AudioPrefs.h"
#include "foundation/settings/NamingPrefs.h"
#include "foundation/settings/QualitySettingsPrefs.h"
#include "support/EngineTest.h"

namespace {

using namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers;
using testing::ElementsAre;

class SettingsTest : public EngineTest {
protected:
    // Stops log lines from being printed; the quality test can still read them through Logged.
    SettingsTest() { Engine::Log::SetPrinted(false); }

    static Engine::KeyValueStore& Store() { return Engine::Part<Engine::KeyValueStore>(); }
};

TEST_F(SettingsTest, AreKeptUnderTheirKeys) {
    EXPECT_EQ(AudioPrefs::MusicVolume(), 1);
    EXPECT_EQ(AudioPrefs::SfxVolume(), 1);
    EXPECT_FALSE(NamingPrefs::ShowOwnName());
    EXPECT_TRUE(NamingPrefs::ShowOthersNames());
    EXPECT_TRUE(NamingPrefs::ShowRolesBadge());
    EXPECT_TRUE(QualitySettingsPrefs::HighQuality());

    // Volumes are limited to the range 0 to 1 before they are stored: 1.5 becomes 1 and -0.2
    // becomes 0.
    AudioPrefs::SetMusicVolume(1.5F);
    AudioPrefs::SetSfxVolume(-0.2F);
    NamingPrefs::SetShowOwnName(true);
    NamingPrefs::SetShowOthersNames(false);
    NamingPrefs::SetShowRolesBadge(false);
    // The fallback of -1 is no valid setting, so a key that was never written fails the check.
    EXPECT_EQ(Store().GetFloat("MusicVolume", -1), 1);
    EXPECT_EQ(Store().GetFloat("SfxVolume", -1), 0);
    EXPECT_EQ(Store().GetInt("ShowOwnName", -1), 1);
    EXPECT_EQ(Store().GetInt("ShowOthersNames", -1), 0);
    // The key ends in an s that the accessor's name lacks. Renaming it would leave values already
    // stored unread.
    EXPECT_EQ(Store().GetInt("ShowRolesBadges", -1), 0);
    EXPECT_EQ(AudioPrefs::SfxVolume(), 0);
    EXPECT_TRUE(NamingPrefs::ShowOwnName());
    EXPECT_FALSE(NamingPrefs::ShowRolesBadge());
}

TEST_F(SettingsTest, NotifySubscribersEvenWhenNothingChanges) {
    std::vector<bool> values;
    const auto note = [&](bool value) { values.push_back(value); };
    NamingPrefs::ShowOwnNameChanged().Subscribe(note);
    NamingPrefs::SetShowOwnName(false);
    EXPECT_THAT(values, ElementsAre(false));
    NamingPrefs::ShowOthersNamesChanged().Subscribe(note);
    NamingPrefs::SetShowOthersNames(true);
    NamingPrefs::ShowRolesBadgeChanged().Subscribe(note);
    NamingPrefs::SetShowRolesBadge(true);
    QualitySettingsPrefs::HighQualitySettingsChanged().Subscribe(note);
    // Unlike the three calls before, this one does change the value, from the default true.
    QualitySettingsPrefs::SetHighQuality(false);
    EXPECT_THAT(values, ElementsAre(false, true, true, false));
}

TEST_F(SettingsTest, QualityChangesWhatIsDrawn) {
    Engine::Part<Engine::DeviceInfo>().SetPhone(true);
    Engine::SceneNode& node = Engine::NewNode("Camera");
    node.SetTag("MainCamera");
    node.Add<Engine::Camera>();
    const auto& camera = node.Add<Engine::RenderSettings>();
    const auto& shaders = Engine::Part<Engine::ShaderGlobals>();

    QualitySettingsPrefs::SetHighQuality(false);
    EXPECT_EQ(shaders.DetailLimit(), 350);
    EXPECT_FALSE(shaders.IsKeywordEnabled("RECEIVE_SHADOW"));
    EXPECT_FALSE(camera.RendersShadows());
    EXPECT_FALSE(Engine::Part<Engine::Graphics>().HasSmoothEdges());
    EXPECT_EQ(Engine::Clock::TargetFrameRate(), 30);

    QualitySettingsPrefs::SetHighQuality(true);
    EXPECT_EQ(shaders.DetailLimit(), 550);
    EXPECT_TRUE(shaders.IsKeywordEnabled("RECEIVE_SHADOW"));
    EXPECT_TRUE(camera.RendersShadows());
    EXPECT_TRUE(Engine::Part<Engine::Graphics>().HasSmoothEdges());
    EXPECT_THAT(Logged(Engine::LogLevel::Info),
        ElementsAre("[Quality Settings] Low Quality", "[Quality Settings] High Quality"));
}

TEST_F(SettingsTest, TheFirstRunChoosesTheQualityByTheDevice) {
    struct Device {
        int GraphicsMemory;
        int SystemMemory;
        int TextureSize;
        bool IsAble;
    };

    auto& graphics = Engine::Part<Engine::Graphics>();
    std::vector<bool> values;
    QualitySettingsPrefs::HighQualitySettingsChanged().Subscribe(
        [&](bool value) { values.push_back(value); });
    const auto choose = [&](const Device& device) {
        // Deleting the stored choice makes each call a first run again, and clearing values leaves
        // only the notifications of this call.
        Store().Delete("HighQuality");
        values.clear();
        graphics.SetMemorySize(device.GraphicsMemory);
        graphics.SetMaximumTextureSize(device.TextureSize);
        Engine::Part<Engine::DeviceInfo>().SetSystemMemory(device.SystemMemory);
        QualitySettingsPrefs::InitQualitySettings();
        return QualitySettingsPrefs::HighQuality();
    };
    EXPECT_TRUE(choose({1024, 1024, 1024, true})) << "A PC always gets high quality.";
    EXPECT_EQ(Engine::Clock::TargetFrameRate(), 60);

    Engine::Part<Engine::DeviceInfo>().SetPhone(true);
    // Both memories count, and not just as a sum: 4096 with 4096 is too little, while 2048 with
    // 6144 is enough. The last device has plenty of both and fails on its texture size of 4096.
    for (const Device& device :
        {Device{1024, 8192, 8192, false}, Device{4096, 4096, 8192, false}, Device{2048, 6144, 8192, true},
            Device{6144, 4096, 8192, true}, Device{6144, 8192, 4096, false}}) {
        EXPECT_EQ(choose(device), device.IsAble) << device.GraphicsMemory << " " << device.SystemMemory;
        // A first run tells subscribers the chosen value twice.
        EXPECT_THAT(values, ElementsAre(device.IsAble, device.IsAble));
    }

    // With 6144, 8192 and now 8192, the last device would get high quality, but the low choice is
    // already stored and stays.
    graphics.SetMaximumTextureSize(8192);
    QualitySettingsPrefs::InitQualitySettings();
    EXPECT_FALSE(QualitySettingsPrefs::HighQuality()) << "Only the first run chooses.";
}

}
