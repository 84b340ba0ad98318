/*
 * Moves a clip's time on and paints the current frame into a texture. Preparing is put off to the
 * next OnFrame; later calls of OnFrame advance _time, and OnLate paints when the frame number
 * differs from _drawnFrame. _isPlaying holds the wish to play even while the clip is not prepared,
 * which is why IsPlaying also asks for _isPrepared.
 */
#include "engine/graphics/VideoPlayer.h"

#include "engine/core/Log.h"
#include "engine/graphics/Graphics.h"

namespace Engine {

void VideoPlayer::SetClip(Ref<VideoClip> clip) {
    if (_clip == clip)
        return;
    _clip = std::move(clip);
    _isPreparing = false;
    _isPrepared = false;
    Stop();
}

void VideoPlayer::Prepare() {
    _isPreparing = _clip && !_isPrepared;
}

void VideoPlayer::Play() {
    if (!_clip || std::exchange(_isPlaying, true))
        return;
    if (!_isPrepared) {
        Prepare();
        return;
    }
    if (_time >= static_cast<double>(_clip->Length()))
        _time = 0;
    _started.Raise();
}

void VideoPlayer::Stop() {
    _isPlaying = false;
    _time = 0;
}

int VideoPlayer::Frame() const {
    if (!_clip)
        return 0;
    // The addend keeps rounding errors from showing the frame before: 2.9999999 counts as frame 3.
    // At the end, a clip of 90 frames gives the number 90, which is limited to 89.
    const int frame = static_cast<int>(_time * static_cast<double>(_clip->FrameRate) + 1e-6);
    return std::clamp(frame, 0, std::max(_clip->FrameCount - 1, 0));
}

void VideoPlayer::FinishPreparing() {
    _isPreparing = false;
    if (_clip->FrameCount <= 0 || !(_clip->FrameRate > 0) || !_clip->DrawFrame) {
        Fail("The clip '" + _clip->Name() + "' has no frames.");
        return;
    }
    if (!_texture || _texture->Size() != Vector2(_clip->Size))
        _texture = Make<RenderTexture>(_clip->Size.x, _clip->Size.y);
    _drawnFrame = -1;
    _isPrepared = true;
    // Read before the event, as a handler may call Play or Pause. If the handler itself starts the
    // clip, Play has already raised _started, so it is not raised twice.
    const bool wasAskedToPlay = _isPlaying;
    _prepareCompleted.Raise();
    if (wasAskedToPlay && IsPlaying())
        _started.Raise();
}

void VideoPlayer::Fail(const std::string& message) {
    _isPrepared = false;
    Stop();
    _errorReceived.Raise(message);
}

void VideoPlayer::OnFrame() {
    if (_isPreparing) {
        FinishPreparing();
        return;
    }
    if (!IsPlaying())
        return;
    _time += static_cast<double>(Clock::FrameDuration());
    const double length = static_cast<double>(_clip->Length());
    if (_time < length)
        return;
    if (_isLooping) {
        _time = std::fmod(_time, length);
    } else {
        _time = length;
        _isPlaying = false;
    }
    _ended.Raise();
}

void VideoPlayer::OnLate() {
    if (!_isPrepared || _drawnFrame == Frame() || !_texture->WasSeen())
        return;
    _drawnFrame = Frame();
    _list->Clear();
    try {
        _clip->DrawFrame(*_list, _drawnFrame);
    } catch (...) {
        Fail(MessageOf(std::current_exception()));
        return;
    }
    Part<Graphics>().Paint(*_list, *_texture);
}

void VideoPlayer::OnDisabled() {
    _isPreparing = false;
    _isPrepared = false;
    Stop();
}

}
