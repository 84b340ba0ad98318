/*
 * Keeps the time within one animation of a figure, and turns it into a pose index for the renderer
 * and into places for the objects that follow bones. While enabled, it is registered with
 * FigureLoop. Advance moves the time, sends events, moves on to queued animations and then shows
 * the result. Event receivers and the completion callback may start something else midway, so each
 * Play and SetFigure raises a counter, and the code that calls out stops when it has changed.
 */
#include "animation/BakedAnimator.h"

#include "animation/FigureLoop.h"

namespace Engine {

void BakedAnimator::SetFigure(Ref<BakedFigure> figure) {
    _figure = std::move(figure);
    // The index and the queue refer to the old figure's list, so they are dropped with it. Nothing
    // plays until the next Play.
    _playing = -1;
    _queue.clear();
    _fadeLeft = 0;
    ++_playCount;
    BakedMeshRenderer& renderer = *Get<BakedMeshRenderer>();
    renderer.SetMesh(_figure ? _figure->Shape() : nullptr);
    renderer.SetPoses(_figure ? _figure->Poses() : nullptr);
    if (_figure)
        renderer.SetSharedMaterials(_figure->Materials());
}

const std::vector<BakedFigure::Animation>& BakedAnimator::Animations() const {
    static const std::vector<BakedFigure::Animation> none;
    return _figure ? std::as_const(*_figure).Animations() : none;
}

int BakedAnimator::IndexOf(std::string_view name) const {
    const auto found = std::ranges::find(Animations(), name, &BakedFigure::Animation::Name);
    return found == Animations().end() ? -1 : static_cast<int>(found - Animations().begin());
}

const BakedFigure::Animation& BakedAnimator::Playing() const {
    return Animations()[static_cast<std::size_t>(_playing)];
}

float BakedAnimator::NormalizedTime() const {
    return _playing < 0 ? 0 : static_cast<float>(_time) / Playing().Length;
}

float BakedAnimator::PlayingPose() const {
    return _playing < 0 ? 0 : Playing().PoseAt(_time);
}

void BakedAnimator::Play(int index) {
    if (index < 0 || index >= static_cast<int>(Animations().size()))
        return;
    _queue.clear();
    _playing = index;
    _time = 0;
    _isAtStart = true;
    _hasStopped = false;
    _isPaused = false;
    _fadeLeft = 0;
    // Counts even if the same animation starts again, so that a restart from a callback is noticed
    // as well.
    ++_playCount;
}

void BakedAnimator::Play(int index, float normalizedTime) {
    Play(index);
    if (_playing != index)
        return;
    _time = static_cast<double>(Clamp01(normalizedTime) * Playing().Length);
    // When starting further in, the events at time 0 are left out.
    _isAtStart = _time == 0;
}

void BakedAnimator::PlayQueued(int index) {
    if (index < 0 || index >= static_cast<int>(Animations().size()))
        return;
    if (_playing < 0 || _hasStopped)
        Play(index);
    else
        _queue.push_back(index);
}

bool BakedAnimator::StartCrossfade(int index, float seconds) {
    if (index < 0 || index >= static_cast<int>(Animations().size()))
        return false;
    const bool hasPrevious = _playing >= 0;
    // Read before Play, which replaces the animation and its time. The fade starts from this one
    // still pose.
    const float previous = PlayingPose();
    Play(index);
    if (hasPrevious && seconds > 0) {
        // Set after Play, because Play ends any fade.
        _fadeStartPose = previous;
        _fadeLeft = _fadeTime = seconds;
    }
    return true;
}

void BakedAnimator::Expose(std::string_view bone, Handle<Engine::Transform> follower) {
    _followers.push_back({std::string(bone), std::move(follower)});
}

void BakedAnimator::OnEnabled() {
    Part<FigureLoop>().Add(*this);
}

void BakedAnimator::OnStarted() {
    // Keeps an animation that was started earlier. For an unknown name the index is -1, which Play
    // ignores.
    if (_playing < 0)
        Play(IndexOf(_defaultAnimation));
}

void BakedAnimator::OnDisabled() {
    Part<FigureLoop>().Remove(*this);
}

void BakedAnimator::Advance(float seconds) {
    if (_playing < 0)
        return;
    if (!_isPaused) {
        // The fade runs in unscaled seconds, whatever the playback speed, and goes on after the
        // animation has stopped. Only a pause holds it.
        _fadeLeft = std::max(_fadeLeft - seconds, 0.0f);
        if (!_hasStopped)
            AdvanceTime(static_cast<double>(seconds * _speed * Playing().PlaybackSpeed));
    }
    if (IsOn())
        Show();
}

void BakedAnimator::AdvanceTime(double seconds) {
    // Event receivers and the completion callback may play something else or set another figure.
    const Ref<BakedFigure> figure = _figure;
    const BakedFigure::Animation& animation = Playing();
    const auto length = static_cast<double>(animation.Length);
    const unsigned play = _playCount;
    double before = std::exchange(_isAtStart, false) ? -1 : _time;
    _time += seconds;
    while (true) {
        // With length 1, a step of 1.3 from 0.9 sends the events up to 1, then those of a whole
        // round, then those up to 0.2.
        SendEvents(animation, before, std::min(_time, length));
        if (_playCount != play || _time < length)
            return;
        // A queued animation ends a loop, but only at the end of the present round.
        if (!animation.IsLooping || !_queue.empty())
            break;
        _time -= length;
        before = -1;
        OnAnimationCompleted(false);
        if (_playCount != play)
            return;
    }
    _time = length;
    _hasStopped = _queue.empty();
    if (!_hasStopped) {
        // Play clears the queue, so the rest is set aside and put back afterwards. The next
        // animation starts at 0; time beyond the end of the last one is dropped.
        std::deque<int> queue = std::exchange(_queue, {});
        const int next = queue.front();
        queue.pop_front();
        Play(next);
        _queue = std::move(queue);
    }
    // Called last, so that whatever the callback plays is not overwritten here.
    OnAnimationCompleted(_hasStopped);
}

void BakedAnimator::SendEvents(const BakedFigure::Animation& animation, double after, double until) {
    const unsigned play = _playCount;
    for (const AnimationClip::Event& event : animation.Events) {
        const auto time = static_cast<double>(event.Time);
        if (time <= after || time > until)
            continue;
        const Handle<SceneNode> receiver = _receiver ? _receiver : Handle<SceneNode>(Node());
        receiver->SendMessage(event.Method, event.Text);
        if (_playCount != play || !IsOn())
            return;
    }
}

void BakedAnimator::Show() {
    // The former pose's share falls from 1 to 0: in a fade of 0.2 seconds with 0.05 left, it is
    // 0.25. The fade time starts at 1 and is only set to values above 0, so the division is
    // defined.
    const BakedMoment moment{PlayingPose(), _fadeStartPose, _fadeLeft / _fadeTime};
    Get<BakedMeshRenderer>()->SetMoment(moment);
    for (const Follower& follower : _followers) {
        const int bone = _figure->BoneIndex(follower.Bone);
        if (bone < 0 || !follower.Object)
            continue;
        Matrix4 place = _figure->BoneMatrix(bone, moment.Pose);
        if (moment.FormerShare > 0)
            place = place * (1 - moment.FormerShare) +
                    _figure->BoneMatrix(bone, moment.FormerPose) * moment.FormerShare;
        place = Transform().WorldMatrix() * place;
        // The columns of the matrix supply the position (3), the forward direction (2) and the up
        // direction (1).
        follower.Object->SetPlacement(Vector3(place[3]), LookRotation(Vector3(place[2]), Vector3(place[1])));
    }
}

}
