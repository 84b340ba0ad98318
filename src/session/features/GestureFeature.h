#pragma once

#include "protocol/gestures.pb.h"
#include "session/features/EntityDispatchingFeature.h"
#include "world/items/GestureItem.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

// Sends and receives the players' gestures.
class GestureFeature final : public EntityDispatchingFeature {
public:
    explicit GestureFeature(Engine::Ref<IServer> server);

    void SendGestureUpdate(int gestureId) const;
    void SendStopGesture() const;
    void SendUseGesture(const Gestures::GestureItem& gesture) const;

private:
    void OnGesture(const Generated::GestureUpdateResponse& message);
    void OnGestures(const Generated::InitialGestures& message);
};

}
