// The component that receives each message.
#include "world/entities/components/ActivityComponent.h"
#include "world/entities/components/AudioSourceComponent.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/entities/components/EnemyRouteComponent.h"
#include "world/entities/components/EnemyStatusComponent.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/components/GestureComponent.h"
#include "world/entities/components/LockableComponent.h"
#include "world/entities/components/ModeComponent.h"
#include "world/entities/components/OccupantComponent.h"
#include "world/entities/components/PlayerHealthComponent.h"
#include "world/entities/components/PrivateServerSettings.h"
#include "world/entities/components/PublicOwnerComponent.h"
#include "world/entities/components/SlotComponent.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/components/WishComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

using namespace Components;

// These methods are defined here and not in the message headers because component headers include
// the headers of their messages. Inline definitions would need the component headers in return,
// and the includes would become circular.
ComponentType ActivityMessage::GetComponentType() const {
    return ComponentType::Of<ActivityComponent>();
}

ComponentType AudioSourceMessage::GetComponentType() const {
    return ComponentType::Of<AudioSourceComponent>();
}

ComponentType AvatarMessage::GetComponentType() const {
    return ComponentType::Of<AvatarComponent>();
}

ComponentType EnemyRouteMessage::GetComponentType() const {
    return ComponentType::Of<EnemyRouteComponent>();
}

ComponentType EnemyStatusMessage::GetComponentType() const {
    return ComponentType::Of<EnemyStatusComponent>();
}

ComponentType EntityColorMessage::GetComponentType() const {
    return ComponentType::Of<EntityColorComponent>();
}

ComponentType GestureMessage::GetComponentType() const {
    return ComponentType::Of<GestureComponent>();
}

// The pairing is stated twice, here and in the base class of LockableComponent,
// AEntityComponentOf<Messages::LockableMessage>. Change both together.
ComponentType LockableMessage::GetComponentType() const {
    return ComponentType::Of<LockableComponent>();
}

ComponentType ModeMessage::GetComponentType() const {
    return ComponentType::Of<ModeComponent>();
}

// The subject is the occupant, whose component records the vessel.
ComponentType OccupyMessage::GetComponentType() const {
    return ComponentType::Of<OccupantComponent>();
}

ComponentType PlayerHealthMessage::GetComponentType() const {
    return ComponentType::Of<PlayerHealthComponent>();
}

// This component class has no Component suffix; the similar name with the suffix Message is the
// message.
ComponentType PrivateServerSettingsMessage::GetComponentType() const {
    return ComponentType::Of<PrivateServerSettings>();
}

ComponentType PublicOwnerMessage::GetComponentType() const {
    return ComponentType::Of<PublicOwnerComponent>();
}

// The other side of OccupyMessage: the subject is the vessel, whose component records the
// occupant. SlotMessage::CreatePair builds both. With occupied set to false, both optionals are
// empty, which clears the two sides.
ComponentType SlotMessage::GetComponentType() const {
    return ComponentType::Of<SlotComponent>();
}

// Receiving this message does not mean that the position changes at once: a locked
// TransformComponent queues it until the last unlock.
ComponentType TransformMessage::GetComponentType() const {
    return ComponentType::Of<TransformComponent>();
}

ComponentType WishMessage::GetComponentType() const {
    return ComponentType::Of<WishComponent>();
}

}
