#include "boot/intro/EntryPointSceneLoader.h"

#include "engine/content/ContentStore.h"

namespace Quenlow::Zimbary::Gameplay::Intro {

using namespace Engine;

void EntryPointSceneLoader::OnStarted() {
    Part<Scenes>().Loaded().Subscribe(this, &EntryPointSceneLoader::OnSceneLoaded);
    _introVideoController->Init({this, &EntryPointSceneLoader::OnVideoFinished});
}

void EntryPointSceneLoader::OnVideoFinished() {
    _isVideoFinished = true;
    Part<ContentStore>().LoadScene(_entryPoint, SceneMode::Additive).Result.Forget();
}

void EntryPointSceneLoader::OnSceneLoaded(const std::string& name) {
    if (name == "EntryPoint")
        _isLoadFinished = true;
}

void EntryPointSceneLoader::OnFrame() {
    if (!_isVideoFinished || !_isLoadFinished || std::exchange(_isUnloading, true))
        return;
    UnloadScene(Node().SceneOf()).Forget();
}

}
