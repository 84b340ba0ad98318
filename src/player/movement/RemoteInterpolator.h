#pragma once

#include "avatar/IVelocityProvider.h"
#include "engine/scene/Component.h"
#include "player/movement/IAngularVelocityProvider.h"
#include "player/movement/TransformSnapshot.h"

#include <cstdint>
#include <deque>

namespace Quenlow::Zimbary::Gameplay::MovementController {

// Moves the local copy of an object that another client owns. The owner samples the object's pose about
// once in each tick of his clock, 15 times a second, and gives each sample the number of the tick. The
// samples are played back a third of a second late along a smooth curve, so that late, missing and reordered
// samples are not visible.
class RemoteInterpolator final : public Engine::Component,
                                 public Animation::IVelocityProvider,
                                 public IAngularVelocityProvider {
public:
    // Whether samples are ignored while the object is attached to a seat.
    bool _staticSetup = false;

    // --- For owners ---

    // How long an owner keeps sending after its last change, in seconds.
    static constexpr float IdleUpdateInterval() { return 1 / 3.0f; }

    // The delay of the playback, in seconds.
    static constexpr float AnimationDelayInterval() { return 1 / 3.0f; }

    // The sequence number for this real time. It wraps after 127.
    static std::uint8_t CalculateSequence(double time);

    // When the tick of this real time has begun.
    static double StartOfTick(double time);

    // The shortest time between two samples: a tick, less half of this physics step.
    static double MinimumSequenceInterval(float deltaTime);

    // --- Samples ---

    // Adds a sample. Without interpolation, the object is moved there immediately and the playback stops.
    void SetTransform(std::uint8_t sequence, const Engine::Vector3& position,
        const Engine::Quaternion& rotation, bool interpolate);

    // Moves the object immediately; the playback continues.
    void ForceTransform(const Engine::Vector3& position, const Engine::Quaternion& rotation);

    // --- Seats ---

    // Attaches the object to a seat, which it follows instead of its samples.
    void AttachRemoteToSlot(Engine::Transform& parent, const Engine::Vector3& offset);
    void RemoveRemoteFromSlot();

    bool IsStatic() const { return _isStatic; }

    // While true, the object ignores samples and doesn't move.
    bool IgnoreInterpolator() const { return _ignoreInterpolator; }

    void SetIgnoreInterpolator(bool isIgnored) { _ignoreInterpolator = isIgnored; }

    // --- Motion ---

    Engine::Vector3 Velocity() const override;
    float AngularVelocity() const override;

    void OnPhysicsStep() override;
    void OnFrame() override;

private:
    static int NearSequenceMinus(int a, int b);

    static bool NearSequenceGreater(int a, int b) { return NearSequenceMinus(a, b) > 0; }

    bool HasSegment() const { return _start.sequence < _end.sequence; }

    // Whether the object waits in place because samples are missing.
    bool IsFallingBack() const;
    // Whether the last sample is so old that the next sequence number can't be related to it.
    bool IsSilent() const;

    bool IsPlaying() const { return !_isStatic && !_ignoreInterpolator && _interpolationIsRunning; }

    // The playback time of a snapshot, without the delay.
    double TickTime(const TransformSnapshot& snapshot) const;
    // Drops the samples that were taken on the seat.
    void DropSeatedSamples();
    // Starts the playback: from the object's present pose if the oldest sample is near, otherwise from that
    // sample.
    void FirstInterpolation();
    // Restarts the playback at the oldest sample.
    void InterpolateFromOldest();
    void SetTimeBase(const TransformSnapshot& snapshot);
    void Advance(double renderTime);
    void Fallback();
    void Stop();
    void StopAtPosition(const Engine::Vector3& position, const Engine::Quaternion& rotation);
    TransformSnapshot PopOldest();

    Engine::Vector3 _lastSpeed;
    float _lastAngularSpeed = 0;
    std::deque<TransformSnapshot> _snapshotBuffer;
    bool _interpolationIsRunning = false;
    // Whether the curve's points and the time base are set.
    bool _isAnchored = false;
    // The control points of the curve, which leads from _start to _end; _previous and _next are their
    // neighbours.
    TransformSnapshot _previous;
    TransformSnapshot _start;
    TransformSnapshot _end;
    TransformSnapshot _next;
    // How often the sequence number has wrapped since the playback started.
    int _sequenceLoops = 0;
    // The time base: the sequence number of a snapshot, and the real time that corresponds to it.
    int _startSequence = 0;
    double _startTime = 0;
    std::uint8_t _lastSequence = 0;
    double _lastSampleTime = 0;
    // The number of consecutive frames without a segment to play.
    int _hadToFallbackCounter = 0;
    bool _isStatic = false;
    bool _ignoreInterpolator = false;
};

}
