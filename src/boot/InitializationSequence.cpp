#include "boot/InitializationSequence.h"

#include "engine/device/DeviceInfo.h"
#include "engine/scene/Scene.h"
#include "foundation/settings/QualitySettingsPrefs.h"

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
    if (!std::exchange(_isDisposed, true))
        co_await _runner->DisposeExecutedTasks(_runTimePhaseSchedule);
}

}
