#include "session/features/GestureFeature.h"

#include "protocol/gestures.pb.h"
#include "world/entities/messages/GestureMessage.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Entities::EntityId;

GestureFeature::GestureFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    OnRoom(EventKeys::GestureUpdate, &GestureFeature::OnGesture);
    OnRoom(EventKeys::InitialGestures, &GestureFeature::OnGestures);
}

void GestureFeature::OnGesture(const Generated::GestureUpdateResponse& message) {
    Dispatch<Entities::Messages::GestureMessage>(EntityId(message.entityid()), message.itemid());
}

void GestureFeature::OnGestures(const Generated::InitialGestures& message) {
    for (const auto& entity : message.gestures())
        OnGesture(entity);
}

void GestureFeature::SendGestureUpdate(int gestureId) const {
    Generated::GestureUpdateRequest message;
    message.set_itemid(gestureId);
    SendToRoom(EventKeys::GestureUpdate, message);
}

void GestureFeature::SendStopGesture() const {
    SendGestureUpdate(-1);
}

void GestureFeature::SendUseGesture(const Gestures::GestureItem& gesture) const {
    SendGestureUpdate(gesture.Id());
}

}
