/*
 * One shared record holds the listener and its target, apart from any single component. A target
 * that is set before a listener exists therefore waits there until OnCreated enters one and
 * OnFrame starts to move it.
 */
#include "audio/AudioListenerController.h"

#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

using namespace Engine;

void AudioListenerController::SetTarget(Handle<Engine::Transform> target) {
    auto& following = Part<Following>();
    following.Target = std::move(target);
    // Clearing the target must move the listener here, since OnFrame skips an empty target.
    if (following.Listener)
        following.Listener->SetPosition(following.Target ? following.Target->Position() : Vector3(0));
}

void AudioListenerController::OnCreated() {
    Part<Following>().Listener = Transform();
}

void AudioListenerController::OnFrame() {
    const auto& following = Part<Following>();
    if (following.Listener && following.Target)
        following.Listener->SetPosition(following.Target->Position());
    // At 60 frames a second a step is at most 6 degrees, so a half turn takes 30 frames.
    constexpr float DegreesPerSecond = 360;
    if (const auto camera = Camera::Main())
        Transform().SetRotation(RotateTowards(Transform().Rotation(), camera->Transform().Rotation(),
            DegreesPerSecond * Clock::UnscaledFrameDuration()));
}

void AudioListenerController::OnDestroyed() {
    // The listener of another scene may have replaced this one already.
    auto& following = Part<Following>();
    if (following.Listener.Get() == &Transform())
        following = {};
}

}
