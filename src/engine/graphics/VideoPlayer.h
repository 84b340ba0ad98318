#pragma once

#include "engine/core/Event.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/VideoClip.h"
#include "engine/scene/Component.h"

namespace Engine {

// Plays a clip into a texture, at the clip's own rate. While the texture is not visible, the clip goes on
// without being drawn. After the component was disabled, the clip must be prepared again.
class VideoPlayer final : public Component {
public:
    // --- The clip ---

    const Ref<VideoClip>& Clip() const { return _clip; }

    // Another clip must be prepared before it can play.
    void SetClip(Ref<VideoClip> clip);

    // The texture that shows the clip; none until the clip is prepared.
    const Ref<RenderTexture>& Texture() const { return _texture; }

    // Gets the clip ready to play; PrepareCompleted is raised in the next frame at the earliest. Does nothing
    // without a clip, or if the clip is ready.
    void Prepare();

    bool IsPrepared() const { return _isPrepared; }

    // --- Playing ---

    bool IsLooping() const { return _isLooping; }

    // Whether the clip starts again after its last frame, or else stops there.
    void SetLooping(bool isLooping) { _isLooping = isLooping; }

    // Starts, or goes on after a pause. A clip that has ended starts again from its first frame. A clip that
    // is not prepared starts as soon as it is.
    void Play();

    void Pause() { _isPlaying = false; }

    // Stops, and returns to the first frame.
    void Stop();

    bool IsPlaying() const { return _isPlaying && _isPrepared; }

    // The number of the current frame.
    int Frame() const;

    // Seconds from the clip's beginning.
    double Time() const { return _time; }

    // --- Events ---

    EventPort<void()>& PrepareCompleted() { return _prepareCompleted; }

    EventPort<void()>& Started() { return _started; }

    // Raised at the end of the clip; a looping clip then starts again.
    EventPort<void()>& Ended() { return _ended; }

    // Raised if the clip can't be played. It is no longer prepared then.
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
