#pragma once

#include "engine/core/Event.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/VideoClip.h"
#include "engine/scene/Component.h"

namespace Engine {

// Plays a clip into a texture, at the clip's own rate. While nobody sees the texture, the clip goes on, but
// is not drawn. Once it is switched off, it must be prepared again.
class VideoPlayer final : public Component {
public:
    // --- The clip ---

    const Ref<VideoClip>& Clip() const { return _clip; }

    // Another clip must be prepared before it can play.
    void SetClip(Ref<VideoClip> clip);

    // What the clip is drawn into: none until it is prepared.
    const Ref<RenderTexture>& Texture() const { return _texture; }

    // Gets the clip ready to play, which is told in the next frame at the earliest. Does nothing without a
    // clip, or if that is ready already.
    void Prepare();

    bool IsPrepared() const { return _isPrepared; }

    // --- Playing ---

    bool IsLooping() const { return _isLooping; }

    // Whether the clip begins anew after its last frame, or else stays there.
    void SetLooping(bool isLooping) { _isLooping = isLooping; }

    // Begins, or goes on after a pause. A clip that is not prepared begins once it is.
    void Play();

    // Stands still.
    void Pause() { _isPlaying = false; }

    // Stands still at the first frame.
    void Stop();

    bool IsPlaying() const { return _isPlaying && _isPrepared; }

    // The frame that is to be seen.
    int Frame() const;

    // Seconds from the clip's beginning.
    double Time() const { return _time; }

    // --- What happens ---

    EventPort<void()>& PrepareCompleted() { return _prepareCompleted; }

    EventPort<void()>& Started() { return _started; }

    // The clip has come to its end; a looping one begins anew.
    EventPort<void()>& Ended() { return _ended; }

    // The clip can't be played. It is no longer prepared.
    EventPort<void(const std::string& message)>& ErrorReceived() { return _errorReceived; }

    void OnFrame() override;
    void OnLate() override;
    void OnDisabled() override;

private:
    void FinishPreparing();
    void Fail(const std::string& message);

    Ref<VideoClip> _clip;
    Ref<RenderTexture> _texture;
    const Ref<DrawList> _list = Make<DrawList>();
    double _time = 0;
    // The frame that the texture shows, or -1.
    int _drawnFrame = -1;
    bool _isPreparing = false;
    bool _isPrepared = false;
    bool _isPlaying = false;
    bool _isLooping = false;
    Event<void()> _prepareCompleted;
    Event<void()> _started;
    Event<void()> _ended;
    Event<void(const std::string&)> _errorReceived;
};

}
