#include "content/boot/SquareInitializer.h"

#include "assets/AddressableExtensions.h"
#include "content/sounds/Sounds.h"

namespace Content {

using namespace Engine;
using Quenlow::AddressableExtras::AddressableExtensions;
using Quenlow::AddressableExtras::AddressableLoadQueue;
using Quenlow::Zimbary::Gameplay::Initialization::AStep;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

Task<AStep::RunResult> SquareInitializer::Run(CancellationToken) {
    Part<Scenes>().SetActive(*co_await LoadScene("Square", SceneMode::Additive));
    const auto queue = ServiceLocator::Get<AddressableLoadQueue>();
    const auto music = co_await AddressableExtensions::Load(*queue, this, Promenade());
    ServiceLocator::Get<QLCore::AudioSystem::AudioService>()->PlayBackgroundMusic(*music.Value(), false);
    co_return Done();
}

}
