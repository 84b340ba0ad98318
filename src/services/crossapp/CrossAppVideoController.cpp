#include "services/crossapp/CrossAppVideoController.h"

#include "engine/core/Runtime.h"
#include "engine/device/PluginBridge.h"
#include "engine/tasks/Waits.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

using namespace Engine;

void CrossAppVideoController::Setup(Ref<VideoClip> videoClip, Ref<Sprite> placeholder,
    Callback<void()> onSuccess, Callback<void()> onFailure) {
    _placeholder->SetSprite(std::move(placeholder));
    _videoPlayer->SetClip(std::move(videoClip));
    _onVideoSuccess = std::move(onSuccess);
    _onVideoFailure = std::move(onFailure);
    StartVideo();
}

void CrossAppVideoController::StartVideo() {
    const auto version = Part<PluginBridge>().Open("android.os.Build$VERSION")->StaticField("SDK_INT");
    if (PluginValueAs<int>(version) <= JellyBean) {
        if (_onVideoFailure)
            _onVideoFailure();
        return;
    }
    if (!std::exchange(_isSubscribed, true)) {
        _videoPlayer->ErrorReceived().Subscribe(this, &CrossAppVideoController::OnError);
        _videoPlayer->PrepareCompleted().Subscribe(this, &CrossAppVideoController::OnPrepareCompleted);
    }
    _videoPlayer->SetLooping(true);
    if (!_videoPlayer->IsPrepared())
        _videoPlayer->Prepare();
    _restartRoutine.Stop();
    // The screen may have been closed while the clip was loading.
    if (IsOn())
        _restartRoutine = StartRoutine(RestartBeforeEnd());
}

void CrossAppVideoController::OnPrepareCompleted() {
    _rawImage->Node().SetActive(true);
    _rawImage->SetTexture(_videoPlayer->Texture());
    _videoPlayer->Play();
    if (_onVideoSuccess)
        _onVideoSuccess();
}

void CrossAppVideoController::OnError(const std::string&) {
    _rawImage->Node().SetActive(false);
    if (_onVideoFailure)
        _onVideoFailure();
}

Routine CrossAppVideoController::RestartBeforeEnd() {
    while (IsOn()) {
        const Ref<VideoClip>& clip = _videoPlayer->Clip();
        if (clip && _videoPlayer->IsPlaying() && _videoPlayer->Frame() >= clip->FrameCount - SkippedFrames) {
            _videoPlayer->Stop();
            _videoPlayer->Play();
        }
        co_await NextFrame();
    }
}

}
