#include "boot/intro/IntroController.h"

#include "engine/core/Clock.h"

namespace Quenlow::Zimbary::Gameplay::Intro {

using namespace Engine;

void IntroController::OnStarted() {
    _startTime = Clock::RealTime();
}

void IntroController::OnFrame() {
    if (Clock::RealTime() - _startTime >= _forceFinishVideoTime)
        FinishVideo();
}

void IntroController::Init(Callback<void()> onVideoFinished) {
    _onVideoFinished = std::move(onVideoFinished);
    SetupVideo();
}

void IntroController::SetupVideo() {
    _quenLowLogoImage->SetColor(Color(1, 1, 1, 0));
    StartRoutine(FadeInQuenLowLogo());
}

void IntroController::FinishVideo() {
    if (std::exchange(_videoFinished, true))
        return;
    if (const auto onVideoFinished = std::exchange(_onVideoFinished, nullptr))
        onVideoFinished();
}

Routine IntroController::FadeInQuenLowLogo() {
    for (float time = 0; _quenLowLogoImage->Color().A < 1;) {
        time += Clock::FrameDuration();
        _quenLowLogoImage->SetColor(Color(1, 1, 1, time / static_cast<float>(_totalFadeTime)));
        co_await NextFrame();
    }
    FinishVideo();
}

}
