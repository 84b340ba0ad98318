#pragma once

#include "engine/graphics/VideoPlayer.h"
#include "engine/ui/UiImage.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

// Plays a clip over and over in an image, with a picture in its place until it plays.
class CrossAppVideoController final : public Engine::Component {
public:
    Engine::Handle<Engine::UiImage> _placeholder;
    Engine::Handle<Engine::RawImage> _rawImage;
    Engine::Handle<Engine::VideoPlayer> _videoPlayer;

    // May be called again with another clip. One of the callbacks tells how it went; each may be none.
    void Setup(Engine::Ref<Engine::VideoClip> videoClip, Engine::Ref<Engine::Sprite> placeholder,
        Engine::Callback<void()> onSuccess, Engine::Callback<void()> onFailure);

    void OnEnabled() override { _videoPlayer->Prepare(); }

private:
    // The latest version of Android on which no clip is played.
    static constexpr int JellyBean = 16;
    // So many frames before its end, the clip begins anew.
    static constexpr int SparedFrames = 5;

    void StartVideo();
    void OnPrepareCompleted();
    void OnError(const std::string& message);
    Engine::Routine GuardLoop();

    Engine::Callback<void()> _onVideoSuccess;
    Engine::Callback<void()> _onVideoFailure;
    Engine::RoutineHandle _loopGuard;
    bool _hearsPlayer = false;
};

}
