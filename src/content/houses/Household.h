#pragma once

#include "content/houses/Site.h"
#include "things/houses/devices/ClosedCircuitTV.h"
#include "things/houses/House.h"
#include "things/houses/HouseLock.h"

namespace Content {

// Makes the root of a template a house that players own, with what can be used in it. Ids within a house are
// the same in every client; no two things of a house have the same one.
class Household {
public:
    explicit Household(Building& building);

    // The box that holds all rooms, from one corner to the opposite one.
    void SetInside(const Site& site, const Engine::Vector3& from, const Engine::Vector3& to);

    // Where people find themselves outside, looking to -z, when the house goes.
    void SetExit(const Site& site);

    // A door whose hinges are at the site; it fills the way to +x and opens towards +z. An outer one is shut
    // when the house is locked.
    void AddFrontDoor(const Site& site, const Engine::Vector2& size, const Engine::Color32& color);
    void AddDoor(const Site& site, std::string id, const Engine::Vector2& size, const Engine::Color32& color);

    // On a cushion over the site. Who sits there looks to -z, and gets up to the place beside.
    void AddSeat(const Site& site, const std::string& id, const Engine::Vector3& beside = {0, 0, -0.85f});

    // These hang on a wall behind the site, and face -z.
    void AddBell(const Site& site);
    void AddKeyBox(const Site& site);
    void AddNameBoard(const Site& site);

    // A name board on two posts, which stand at the site.
    void AddNameSign(const Site& site);

    // A radio, standing at the site, that turns the house's music on and off.
    void AddRadio(const Site& site, int musicId);

    // The doors of a lift on two floors; one steps out in front of them.
    void AddElevator(const Site& lower, const Site& upper);

    // Its middle is at the wall behind it. Each camera looks to the -z of its site.
    void AddTelevision(const Site& site, const std::vector<Site>& cameras);

    // Shows the building in this colour.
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
