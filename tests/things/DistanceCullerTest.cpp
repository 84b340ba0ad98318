#include "things/props/DistanceCuller.h"

#include "engine/scene/Scene.h"
#include "foundation/settings/QualitySettingsPrefs.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::DistanceCuller;
using Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers::QualitySettingsPrefs;

namespace {

using DistanceCullerTest = EngineTest;

}

TEST_F(DistanceCullerTest, DistantSmallThingsAreHiddenUnlessThePlayerWantsHighQuality) {
    QualitySettingsPrefs::SetHighQuality(false);
    auto& camera = NewNode("Camera").Add<Camera>();
    camera.Node().Add<DistanceCuller>();
    Turn();
    const auto smallThings = [&] { return camera.LayerDistances()[11]; };
    EXPECT_EQ(smallThings(), 300);
    EXPECT_TRUE(camera.HasSphericalLayerDistances());
    QualitySettingsPrefs::SetHighQuality(true);
    EXPECT_EQ(smallThings(), 0);
    EXPECT_FALSE(camera.HasSphericalLayerDistances());
}
