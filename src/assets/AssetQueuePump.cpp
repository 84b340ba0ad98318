/*
 * Connects the pump to the runtime's early phase and disconnects it with the same object and
 * method.
 */
#include "assets/AssetQueuePump.h"

#include "engine/core/Runtime.h"

namespace Quenlow::AddressableExtras {

using Engine::Phase;
using Engine::Runtime;

void AssetQueuePump::Start() {
    Runtime::Current().At(Phase::Early).Subscribe(this, &AssetQueuePump::Pump);
}

void AssetQueuePump::Stop() {
    Runtime::Current().At(Phase::Early).Unsubscribe(this, &AssetQueuePump::Pump);
}

}
