#pragma once

#include "engine/ui/UiImage.h"

namespace Quenlow::Zimbary::Gameplay::Intro {

// Fades in the maker's logo, and tells once when the player has seen it.
class IntroController final : public Engine::Component {
public:
    Engine::Handle<Engine::UiImage> _quenLowLogoImage;
    // In seconds.
    int _totalFadeTime = 0;
    // The intro takes no longer than this.
    int _forceFinishVideoTime = 0;

    void Init(Engine::Callback<void()> onVideoFinished);

    // Ends the intro; only the first call counts.
    void FinishVideo();

    void OnStarted() override;
    void OnFrame() override;

private:
    void SetupVideo();
    Engine::Routine FadeInQuenLowLogo();

    Engine::Callback<void()> _onVideoFinished;
    bool _videoFinished = false;
    // In real time.
    double _startTime = 0;
};

}
