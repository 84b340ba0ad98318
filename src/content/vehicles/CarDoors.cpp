#include "content/vehicles/CarDoors.h"

#include "engine/core/Clock.h"
#include "engine/ui/Tween.h"

namespace Content::Vehicles {

using namespace Engine;

namespace {

// In degrees.
constexpr float OpenAngle = 64;
constexpr float SwingSeconds = 0.2f;
// How long a door stays open: enough for a player to come to a stop and then glide to his seat.
constexpr float OpenSeconds = 0.6f;

}

void CarDoors::OnCreated() {
    for (const Handle<Seat>& seat : _seats)
        seat->OnOccupantChanged().Subscribe(this, [this, seat](const auto&) { OpenBeside(*seat); });
}

void CarDoors::OpenBeside(const Seat& seat) {
    if (!_body->Body())
        return;
    if (_doors.empty())
        TakeFromBody();
    // Hinges are at the front of the doors, so the seat's door has the nearest hinge ahead of the seat, on
    // its side.
    const Vector3 place = seat.Transform().LocalPosition();
    Door* found = nullptr;
    float shortest = 0;
    for (Door& door : _doors) {
        const Vector3 hinge = door.Hinge->Transform().LocalPosition();
        const float distance = hinge.z - place.z;
        if (hinge.x * place.x > 0 && distance > 0 && (!found || distance < shortest)) {
            found = &door;
            shortest = distance;
        }
    }
    if (found)
        found->TimeToClosing = OpenSeconds;
}

void CarDoors::TakeFromBody() {
    for (const CarBody::Door& door : _body->Body()->Doors) {
        SceneNode& hinge = Node().AddChild("Door");
        hinge.Transform().SetLocalPosition(door.Hinge);
        const auto addPart = [&](const MeshRenderer& original, const Ref<Mesh>& mesh) {
            auto& part = hinge.AddChild(original.Node().Name()).Add<MeshRenderer>();
            part.SetMesh(mesh);
            part.SetSharedMaterial(original.SharedMaterial());
            part.SetCastsShadows(original.CastsShadows());
        };
        addPart(*_body->_paint, door.Panel.Paint);
        addPart(*_body->_trim, door.Panel.Trim);
        addPart(*_body->_glass, door.Panel.Glass);
        _doors.push_back({hinge});
    }
    _body->ShowDoors(false);
}

void CarDoors::ReturnToBody() {
    for (const Door& door : std::exchange(_doors, {}))
        Destroy(door.Hinge);
    _body->ShowDoors(true);
}

void CarDoors::OnFrame() {
    if (_doors.empty())
        return;
    const float passed = Clock::FrameDuration();
    for (Door& door : _doors) {
        door.TimeToClosing -= passed;
        door.Opening = MoveTowards(door.Opening, door.TimeToClosing > 0 ? 1 : 0, passed / SwingSeconds);
        Engine::Transform& hinge = door.Hinge->Transform();
        const float outwards = hinge.LocalPosition().x > 0 ? -OpenAngle : OpenAngle;
        hinge.SetLocalEuler({0, outwards * Ease(Easing::InOutSine, door.Opening), 0});
    }
    // In a frame without duration, a door that is about to open is still closed.
    const auto isClosed = [](const Door& door) { return door.Opening == 0 && door.TimeToClosing <= 0; };
    if (std::ranges::all_of(_doors, isClosed))
        ReturnToBody();
}

}
