/*
 * Moves a target and turns a camera, and expects the listener to take the position of the one and
 * gradually the direction of the other. The target is set through the class and not on an
 * instance, so a listener made later finds it already set.
 */
#include "audio/AudioListenerController.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Audio::AudioListenerController;

namespace {

class AudioListenerControllerTest : public EngineTest {};

}

TEST_F(AudioListenerControllerTest, TheListenerFollowsItsTarget) {
    SceneNode& avatar = NewNode("Avatar");
    avatar.Transform().SetPosition({1, 2, 3});
    AudioListenerController::SetTarget(avatar.Transform());
    SceneNode& former = NewNode("Listener");
    former.Add<AudioListenerController>();
    Turn();
    EXPECT_EQ(former.Transform().Position(), Vector3(1, 2, 3));

    // The next scene's listener exists before the former one is destroyed.
    SceneNode& listener = NewNode("Listener");
    listener.Add<AudioListenerController>();
    DestroyNow(former);
    avatar.Transform().SetPosition({4, 5, 6});
    // Destroying the former listener must not take the target from the one that has replaced it.
    Turn();
    EXPECT_EQ(listener.Transform().Position(), Vector3(4, 5, 6));

    AudioListenerController::SetTarget(nullptr);
    // No turn passes here: without a target the listener goes straight to the origin.
    EXPECT_EQ(listener.Transform().Position(), Vector3(0));
    AudioListenerController::SetTarget(avatar.Transform());
    EXPECT_EQ(listener.Transform().Position(), Vector3(4, 5, 6)) << "at once";
}

TEST_F(AudioListenerControllerTest, TheListenerLooksWhereTheCameraLooks) {
    SceneNode& camera = NewNode("Camera");
    camera.SetTag("MainCamera");
    camera.Add<Camera>();
    SceneNode& listener = NewNode("Listener");
    listener.Add<AudioListenerController>();
    camera.Transform().SetEuler({0, 90, 0});
    Turn(0.05);
    // Of the 90 degrees, less than half is turned after 0.05 seconds; another half second is
    // enough to arrive.
    EXPECT_LT(Angle(listener.Transform().Forward(), Axis::Forward), 45) << "it turns softly";
    Turn(0.05, 10);
    EXPECT_LT(Distance(listener.Transform().Forward(), Axis::Right), 1e-3f);
}
