#pragma once

#include "content/vehicles/CarBody.h"
#include "things/slots/SlotController.h"

namespace Content::Vehicles {

// The doors of a car. The door beside a seat opens for a moment when a player gets in or out there. As long
// as all doors are closed, they are a part of the body's meshes; for the time of a movement each gets an
// object.
class CarDoors final : public Engine::Component {
public:
    using Seat = Quenlow::Zimbary::Gameplay::SlotSystem::SlotController;

    Engine::Handle<CarBodyView> _body;
    std::vector<Engine::Handle<Seat>> _seats;

    // Does nothing while the car's meshes are being modelled.
    void OpenBeside(const Seat& seat);

    void OnCreated() override;
    void OnFrame() override;

private:
    struct Door {
        // The object that turns.
        Engine::Handle<Engine::SceneNode> Hinge;
        // How far the door is open, from 0 to 1.
        float Opening = 0;
        // The time in seconds until the door begins to close.
        float TimeToClosing = 0;
    };

    void TakeFromBody();
    void ReturnToBody();

    // Empty while all doors are closed.
    std::vector<Door> _doors;
};

}
