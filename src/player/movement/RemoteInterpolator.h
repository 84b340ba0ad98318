#pragma once

#include "avatar/IVelocityProvider.h"
#include "engine/scene/Component.h"
#include "player/movement/IAngularVelocityProvider.h"
#include "player/movement/TransformSnapshot.h"

#include <cstdint>
#include <deque>

namespace Quenlow::Zimbary::Gameplay::MovementController {

// Moves the copy of an object that another client owns. The owner samples its pose 15 times a second and
// stamps each sample with a sequence that is read off its clock; here they are played a third of a second
// late, along a smooth curve, so that late, missing and reordered samples do not show.
class RemoteInterpolator final : public Engine::Component,
                                 public Animation::IVelocityProvider,
                                 public IAngularVelocityProvider {
public:
    // Takes no samples while it is seated.
    bool _staticSetup = false;

    // --- For owners ---

    // How long an owner goes on sending after its last change, in seconds.
    static constexpr float IdleUpdateInterval() { return 1 / 3.0f; }

    // How far behind real time the copies are.
    static constexpr float AnimationDelayInterval() { return 1 / 3.0f; }

    // The tick of the clock at this real time, from 0 to 127, then again from 0.
    static std::uint8_t CalculateSequence(double time);

    // The shortest time between two samples for an owner that looks at its clock every deltaTime seconds.
    static double MinimumSequenceInterval(float deltaTime);

    // --- Samples ---

    // Takes one sample. Without interpolation the object goes there at once and stays.
    void SetTransform(std::uint8_t sequence, const Engine::Vector3& position,
        const Engine::Quaternion& rotation, bool interpolate);

    // Puts the object somewhere; what is being played goes on.
    void ForceTransform(const Engine::Vector3& position, const Engine::Quaternion& rotation);

    // --- Seats ---

    // The object follows the seat instead of its samples.
    void AttachRemoteToSlot(Engine::Transform& parent, const Engine::Vector3& offset);
    void RemoveRemoteFromSlot();

    bool IsStatic() const { return _isStatic; }

    // Neither takes samples nor moves.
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

    // Whether it holds still for want of samples.
    bool IsFallingBack() const;
    // Whether the last sample is so old that the next one's sequence says nothing.
    bool IsSilent() const;

    bool IsPlayed() const { return !_isStatic && !_ignoreInterpolator && _interpolationIsRunning; }

    // When a snapshot is to be seen, without the delay.
    double TickTime(const TransformSnapshot& snapshot) const;
    // Keeps only what tells how the object gets up.
    void DropWhatIsFromTheSeat();
    // Begins to play: from where the object stands, if the oldest sample is not far from there.
    void FirstInterpolation();
    // Begins anew with the oldest sample.
    void InterpolateFromOldest();
    void TimeBy(const TransformSnapshot& snapshot);
    void Advance(double renderTime);
    void Fallback();
    void Stop();
    void StopAtPosition(const Engine::Vector3& position, const Engine::Quaternion& rotation);
    TransformSnapshot TakeOldest();

    Engine::Vector3 _lastSpeed;
    float _lastAngularSpeed = 0;
    std::deque<TransformSnapshot> _snapshotBuffer;
    bool _interpolationIsRunning = false;
    // Whether there are points to play.
    bool _isAnchored = false;
    // The curve goes from start to end; the others are the points before and after.
    TransformSnapshot _previous;
    TransformSnapshot _start;
    TransformSnapshot _end;
    TransformSnapshot _next;
    // How often the sequence has wrapped since the interpolation began.
    int _sequenceLoops = 0;
    // The snapshot that playing is timed by, and when it was taken.
    int _startSequence = 0;
    double _startTime = 0;
    std::uint8_t _lastSequence = 0;
    double _lastSampleTime = 0;
    // Frames in a row without anything to play.
    int _hadToFallbackCounter = 0;
    bool _isStatic = false;
    bool _ignoreInterpolator = false;
};

}
