#pragma once

#include "content/building/Site.h"
#include "things/houses/devices/ClosedCircuitTV.h"
#include "things/houses/House.h"
#include "things/houses/HouseLock.h"

namespace Content {

// Makes the root of a template a house that players can own, and adds its doors, seats and devices. Ids must
// be unique within the house and the same in all clients.
class Household {
public:
    using SlotController = Quenlow::Zimbary::Gameplay::SlotSystem::SlotController;

    explicit Household(Building& building);

    // Sets a box for each storey that contains all its rooms, with their outer walls. The house uses them to
    // tell who is inside. While it is locked, players outside can use nothing there. Without wings, no outer
    // wall is ever between a player and the camera in the same storey.
    void SetInside(const Site& site, const std::vector<Engine::Bounds>& storeys);

    // Sets where players are moved out to when the house appears or disappears. They face the house there.
    void SetExit(const Site& site);

    // Adds a door whose hinges are at the site. It fills the doorway to +x and opens towards +z. Locking the
    // house closes and blocks its front doors.
    void AddFrontDoor(const Site& site, const Engine::Vector2& size, const Engine::Color32& color);
    void AddDoor(const Site& site, std::string id, const Engine::Vector2& size, const Engine::Color32& color);

    // Adds a seat on the cushion above the site, which faces -z. A player who gets up is moved to `beside`,
    // relative to the site.
    SlotController& AddSeat(
        const Site& site, const std::string& id, const Engine::Vector3& beside = {0, 0, -0.85f});

    // Adds a bed, whose head is at the site's +z. Players sit on its foot.
    void AddBed(const Site& site, const Engine::Color32& blanket);

    // Adds the doorbell, which hangs on the wall behind the site and faces -z.
    void AddBell(const Site& site);
    // Adds the box that locks the house. It hangs on the wall behind the site and faces -z.
    void AddKeyBox(const Site& place);
    // Adds a board with the owner's name, which hangs on the wall behind the site and faces -z.
    void AddNameBoard(const Site& site);

    // Adds a name board on two posts, which stand at the site.
    void AddNameSign(const Site& site);

    // Adds a radio that switches the house's music on and off.
    void AddRadio(const Site& site, int musicId);

    // Adds the doors of a lift on two floors. Passengers arrive in front of them.
    void AddElevator(const Site& lower, const Site& upper);

    // Adds a television on the wall behind the site, which shows the pictures of the cameras. A camera looks
    // to the -z of its site.
    void AddTelevision(const Site& place, const std::vector<Site>& cameras);

    // Creates the building's meshes, with the house's initial colour. Call it last.
    void Finish(const Engine::Color& color);

private:
    using House = Quenlow::Zimbary::Gameplay::House::House;
    using HouseLock = Quenlow::Zimbary::Gameplay::House::HouseLock;

    Quenlow::Zimbary::Gameplay::WorldInteractions::CommandBasedToggle& HangDoor(
        const Site& site, std::string id, const Engine::Vector2& size, const Engine::Color32& color);

    Building& _building;
    House& _house;
    HouseLock& _lock;
};

}
