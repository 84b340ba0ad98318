#pragma once

#include "engine/graphics/VideoPlayer.h"
#include "engine/ui/UiImage.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

// Plays a clip in a loop, and shows a placeholder until it plays.
class CrossAppVideoController final : public Engine::Component {
public:
    Engine::Handle<Engine::UiImage> _placeholder;
    Engine::Handle<Engine::RawImage> _rawImage;
    Engine::Handle<Engine::VideoPlayer> _videoPlayer;

    // May be called again with another clip. One of the two callbacks reports the result; both are optional.
    void Setup(Engine::Ref<Engine::VideoClip> videoClip, Engine::Ref<Engine::Sprite> placeholder,
        Engine::Callback<void()> onSuccess, Engine::Callback<void()> onFailure);

    void OnEnabled() override { _videoPlayer->Prepare(); }

private:
    // The latest Android API level on which no video is played.
    static constexpr int JellyBean = 16;
    // The clip restarts this many frames before its end.
    static constexpr int SkippedFrames = 5;

    void StartVideo();
    void OnPrepareCompleted();
    void OnError(const std::string& message);
    Engine::Routine RestartBeforeEnd();

    Engine::Callback<void()> _onVideoSuccess;
    Engine::Callback<void()> _onVideoFailure;
    Engine::RoutineHandle _restartRoutine;
    bool _isSubscribed = false;
};

}
