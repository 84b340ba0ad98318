#include "boot/InitializationSequence.h"

#include "engine/device/DeviceInfo.h"
#include "engine/scene/Scene.h"
#include "engine/ui/UiEvents.h"
#include "foundation/settings/QualitySettingsPrefs.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

using namespace Engine;

void InitializationSequence::OnCreated() {
    Utils::PrefsHandlers::QualitySettingsPrefs::InitQualitySettings();
    Part<DeviceInfo>().SetKeepsScreenAwake(true);
    // Some steps need frames to end, but at shutdown no frame follows the destruction of the scenes.
    Runtime::Current().Quitting().Subscribe(this, &InitializationSequence::Dispose);
}

void InitializationSequence::OnStarted() {
    if (!_initializeFromLifetime)
        return;
    Part<Scenes>().SetActive(*Node().SceneOf());
    Initialize().Forget();
}

void InitializationSequence::OnDestroyed() {
    Dispose().Forget();
}

Task<> InitializationSequence::Initialize() {
    _runTimePhaseSchedule = Make<DependencyScheduler::Data::Schedule::ConcurrentRunSchedule>();
    _schedule.Populate(*_runTimePhaseSchedule);
    co_await _runner->Run(_runTimePhaseSchedule);
}

Task<> InitializationSequence::Dispose() {
    if (std::exchange(_isDisposed, true))
        co_return;
    // The world's scenes, the selected text field and the connection use the services, so they end first.
    UnloadOtherScenes();
    Part<UiEvents>().Select(nullptr);
    if (const auto controller = Utils::ServiceLocator::TryGet<Connection::ConnectionController>())
        co_await controller->Disconnect();
    co_await _runner->DisposeExecutedTasks(_runTimePhaseSchedule);
}

void InitializationSequence::UnloadOtherScenes() const {
    auto& scenes = Part<Scenes>();
    const std::vector<Handle<Scene>> all = scenes.All();
    // The last scene is skipped: it has the objects that survive scene changes.
    for (const Handle<Scene>& scene : std::span(all).first(all.size() - 1)) {
        if (scene && scene != Node().SceneOf())
            scenes.Unload(*scene);
    }
}

}
