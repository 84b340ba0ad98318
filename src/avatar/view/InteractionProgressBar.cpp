#include "avatar/view/InteractionProgressBar.h"

#include "audio/AudioService.h"
#include "engine/core/Clock.h"
#include "engine/values/Format.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/time/TimeConverter.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

using namespace Engine;

namespace {

void SwitchOff(Tween& animation) {
    animation.Node().SetActive(false);
    animation.Pause();
}

}

void InteractionProgressBar::OnCreated() {
    _closeCommand->GetForComponent(*this, _collision)
        ->Performed()
        .Subscribe(this, &InteractionProgressBar::Cancel);
    _completedAnimation->Completed().Subscribe(this, &InteractionProgressBar::OnCompletedAnimationEnded);
    Node().SetActive(false);
}

void InteractionProgressBar::OnEnabled() {
    _showUpAnimation->Node().SetActive(true);
    SwitchOff(*_hideAnimation);
    SwitchOff(*_completedAnimation);
}

std::vector<Ref<Entities::Clickable::InteractionCommand>> InteractionProgressBar::Commands() {
    return {_closeCommand->GetForComponent(*this, _collision)};
}

void InteractionProgressBar::StartProgress(float totalTime) {
    StopRoutine(_routine);
    ++_progress;
    _completeFinished = false;
    _isClosing = false;
    // The hide animation may still be playing.
    Node().SetActive(false);
    Node().SetActive(true);
    _routine = StartRoutine(Fill(totalTime));
}

Routine InteractionProgressBar::Fill(float totalTime) {
    using Utils::Time::TimeConverter;
    const std::string unit = TimeConverter::GetTimeUnitSymbol(TimeConverter::TimeUnit::Second);
    for (float elapsed = 0; elapsed < totalTime;) {
        elapsed += Clock::FrameDuration();
        _progressionSlider->SetValue(Clamp01(elapsed / totalTime));
        _timeLabel->SetText(Format("{0:00}{1}", totalTime - elapsed, unit));
        co_await NextFrame();
    }
    _completedAnimation->Node().SetActive(true);
}

void InteractionProgressBar::Cancel() {
    if (_cancelSound)
        Utils::ServiceLocator::Get<QLCore::AudioSystem::AudioService>()->PlayAudioEffect(*_cancelSound);
    AbortProgress();
    _onClosePressed.Raise();
}

void InteractionProgressBar::AbortProgress() {
    StopRoutine(_routine);
    SwitchOff(*_showUpAnimation);
    Hide();
}

void InteractionProgressBar::CloseProgress() {
    if (_completeFinished)
        Hide();
    else
        _isClosing = true;
}

void InteractionProgressBar::OnCompletedAnimationEnded() {
    _completeFinished = true;
    if (std::exchange(_isClosing, false))
        HideLater().Forget();
}

Task<> InteractionProgressBar::HideLater() {
    const int progress = _progress;
    co_await Delay(_hideDelay, LifeToken());
    if (progress == _progress)
        Hide();
}

void InteractionProgressBar::Hide() {
    ++_progress;
    _completeFinished = false;
    _isClosing = false;
    SwitchOff(*_completedAnimation);
    _hideAnimation->Node().SetActive(true);
}

}
