#pragma once

#include "engine/ui/UiImage.h"

namespace Quenlow::Zimbary::Gameplay::Intro {

// Fades in the publisher's logo, and calls a callback once when the intro has ended.
class IntroController final : public Engine::Component {
public:
    Engine::Handle<Engine::UiImage> _quenLowLogoImage;
    // In seconds.
    int _totalFadeTime = 0;
    // The longest duration of the intro, in seconds.
    int _forceFinishVideoTime = 0;

    void Init(Engine::Callback<void()> onVideoFinished);

    // Ends the intro. Only the first call has an effect.
    void FinishVideo();

    void OnStarted() override;
    void OnFrame() override;

private:
    void SetupVideo();
    Engine::Routine FadeInQuenLowLogo();

    Engine::Callback<void()> _onVideoFinished;
    bool _videoFinished = false;
    // Clock::RealTime() when the intro began.
    double _startTime = 0;
};

}
