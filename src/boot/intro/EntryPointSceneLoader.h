#pragma once

#include "boot/intro/IntroController.h"

namespace Quenlow::Zimbary::Gameplay::Intro {

// Loads the boot scene after the intro, and then unloads its own scene.
class EntryPointSceneLoader final : public Engine::Component {
public:
    Engine::Handle<IntroController> _introVideoController;
    // The key of the boot scene, which must be named "EntryPoint".
    std::string _entryPoint;

    bool IsVideoFinished() const { return _isVideoFinished; }

    void OnStarted() override;
    void OnFrame() override;

private:
    void OnVideoFinished();
    void OnSceneLoaded(const std::string& name);

    bool _isVideoFinished = false;
    bool _isLoadFinished = false;
    bool _isUnloading = false;
};

}
