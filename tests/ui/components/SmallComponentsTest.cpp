#include "engine/device/DeviceInfo.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "support/UiTest.h"
#include "ui/components/FpsOverlayManager.h"
#include "ui/components/ParticlesAutoDestructShuriken.h"
#include "ui/components/RectSafeAreaAdjustment.h"

using namespace Engine;
using Quenlow::Zimbary::RectSafeAreaAdjustment;
using Quenlow::Zimbary::Art::UI::Components::Particles::ParticlesAutoDestructShuriken;
using Zimbary::FpsOverlayManager;

namespace {

using SmallComponentsTest = UiTest;

// Sparks on a child object fly for a second.
void BuildEffect(SceneNode& root) {
    root.Add<ParticleSystem>()._settings.PlaysByItself = false;
    root.Add<ParticlesAutoDestructShuriken>();
    auto& settings = root.AddChild("Sparks").Add<ParticleSystem>()._settings;
    settings.IsLooping = false;
    settings.Duration = 0.1f;
    settings.StartLifetime = 1;
    settings.Burst = 5;
}

}

TEST_F(SmallComponentsTest, APanelStaysWithinTheSafeArea) {
    using enum RectSafeAreaAdjustment::Orientation;
    auto& device = Part<DeviceInfo>();
    device.SetScreenSize(1080, 2400);
    device.SetSafeArea(Rect{108, 240, 864, 1920});
    auto& adjustment = NewNode("Adjustment").Add<RectSafeAreaAdjustment>();
    adjustment.panel = AddRectangle(MakeCanvas("Screen").Node(), "Panel");
    const auto expectAnchors = [&](const Vector2& minimum, const Vector2& maximum) {
        EXPECT_LT(glm::distance(adjustment.panel->AnchorMin(), minimum), 0.0001f);
        EXPECT_LT(glm::distance(adjustment.panel->AnchorMax(), maximum), 0.0001f);
    };
    Turn();
    expectAnchors({0.1f, 0.1f}, {0.9f, 0.9f});

    adjustment._orientation = Vertical;
    device.SetSafeArea(Rect{0, 240, 864, 1920});
    Turn();
    expectAnchors({0, 0.1f}, {1, 0.9f});

    adjustment._ignoreVertical = true;
    device.SetSafeArea(Rect{108, 240, 864, 1920});
    Turn();
    expectAnchors({0.1f, 0}, {0.9f, 1});
}

TEST_F(SmallComponentsTest, AnEffectIsRemovedAfterItsLastParticle) {
    const auto addEffect = [](bool onlyDeactivate) {
        SceneNode& node = Copy(TemplateOf(BuildEffect));
        node.Get<ParticlesAutoDestructShuriken>()->OnlyDeactivate = onlyDeactivate;
        return Handle<SceneNode>(node);
    };
    const Handle<SceneNode> gone = addEffect(false);
    const Handle<SceneNode> off = addEffect(true);
    Turn(0.1, 9);
    EXPECT_TRUE(gone && off->IsActive());
    Turn(0.1, 10);
    EXPECT_FALSE(gone);
    EXPECT_FALSE(off->IsActive());

    off->SetActive(true);
    Turn(0.1, 25);
    EXPECT_FALSE(off->IsActive()) << "It checks again each time it is activated.";
}

TEST_F(SmallComponentsTest, TheFirstOverlayCounts) {
    auto& first = NewNode("First").Add<FpsOverlayManager>();
    auto& overlay = *(first._fpsOverlay = NewNode("Overlay"));
    Turn();
    auto& second = NewNode("Second").Add<FpsOverlayManager>();
    Turn();
    FpsOverlayManager::Instance()->ToogleVisibility();
    EXPECT_FALSE(overlay.IsActive());
    Destroy(second.Node());
    Turn();
    EXPECT_EQ(FpsOverlayManager::Instance().Get(), &first);
    Part<Scenes>().UnloadAll();

    EXPECT_TRUE(FpsOverlayManager::Instance()) << "It survives scene changes.";
    Destroy(first.Node());
    Turn();
    EXPECT_FALSE(FpsOverlayManager::Instance());
}
