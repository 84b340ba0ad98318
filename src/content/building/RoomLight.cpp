#include "content/building/RoomLight.h"

#include "content/building/Site.h"
#include "engine/core/Clock.h"
#include "physics/Physics.h"

namespace Content {

using namespace Engine;

bool IsInLitRoom(const Vector3& feet) {
    constexpr float ChestHeight = 0.9f;
    std::array<Handle<Collider>, 1> rooms;
    const CastFilter filter{.Layers = LayerMask::Of(UntouchableLayer),
        .Triggers = Triggers::Included,
        .Accepts = [](Collider& collider) { return static_cast<bool>(collider.Get<RoomLight>()); }};
    return Physics::OverlapSphere(feet + Axis::Up * ChestHeight, 0.05f, rooms, filter) > 0;
}

void LitByRooms::OnFrame() {
    constexpr float SharePerSecond = 4;
    const bool isInRoom = IsInLitRoom(Transform().Position());
    _share = MoveTowards(
        _share, isInRoom ? 1.0f : 0.0f, SharePerSecond * static_cast<float>(Clock::FrameDuration()));
    // Whoever changes the figure's colours replaces the whole block.
    static const int property = ShaderPropertyId("_RoomLight");
    if (_renderer->PropertyBlock().FloatOf(property) == _share)
        return;
    ShaderValues values = _renderer->PropertyBlock();
    values.SetFloat(property, _share);
    _renderer->SetPropertyBlock(std::move(values));
}

}
