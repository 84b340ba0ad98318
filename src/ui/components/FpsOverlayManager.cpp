#include "ui/components/FpsOverlayManager.h"

#include "engine/scene/Scene.h"

namespace Zimbary {

using namespace Engine;

namespace {

struct Registered {
    Handle<FpsOverlayManager> Instance;
};

}

Handle<FpsOverlayManager> FpsOverlayManager::Instance() {
    return Part<Registered>().Instance;
}

void FpsOverlayManager::ToogleVisibility() {
    _fpsOverlay->SetActive(!_fpsOverlay->IsActiveSelf());
}

void FpsOverlayManager::OnStarted() {
    if (Instance())
        return;
    Part<Registered>().Instance = *this;
    if (!Node().Parent())
        Part<Scenes>().Keep(Node());
}

void FpsOverlayManager::OnDestroyed() {
    if (Instance().Get() == this)
        Part<Registered>().Instance = nullptr;
}

}
