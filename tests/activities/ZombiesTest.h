#pragma once

#include "activities/shooter/enemies/Enemy.h"
#include "activities/shooter/ShooterGameService.h"
#include "things/ThingsTest.h"

// A room with zombies on a real server, whose shooter clock stands at Start while the device's clock is a
// minute fast. There is no navigation mesh, so a zombie that runs stays where it is.
class ZombiesTest : public ThingsTest {
protected:
    using Zombie = Quenlow::Zimbary::Gameplay::Shooter::Enemy::Enemy;
    using Mode = Quenlow::Zimbary::Gameplay::Shooter::EnemyMode;
    using Type = Quenlow::Zimbary::Gameplay::Shooter::EnemyType;
    using HitboxType = Quenlow::Zimbary::Gameplay::Shooter::HitboxType;
    using Clip = Quenlow::Zimbary::Gameplay::Shooter::Enemy::ZombieAnimations;

    static constexpr std::int64_t Start = 1'700'000'000'000;

    // The routes of the zombies. The player stands at the origin; the square is far from him and has sides of
    // 10 units.
    enum Way : int { Far, Near, Close, Square };

    ZombiesTest();

    // The server's handlers use members of this class.
    ~ZombiesTest() override { Server.Stop(); }

    // Brings the player into the zone. No round begins yet.
    void EnterZone();

    // Creates a zombie, as a message from the server does.
    Zombie& CreateZombie(const std::string& id, Way way, Mode mode = Mode::Wandering, double health = 100,
        const std::string& controller = "", Type type = Type::Common);

    void ReceiveStatus(const Zombie& zombie, Mode mode, double health, const std::string& controller = "");

    // The local player's hit with a weapon.
    void Hit(Zombie& zombie, int damage, HitboxType part = HitboxType::Body);

    std::string Me() const { return Players->GetLocalPlayer()->Entity()->Id().ToString(); }

    static Clip Playing(const Zombie& zombie) {
        return static_cast<Clip>(zombie._animatorController->_shaderMeshAnimator->PlayingIndex());
    }

    // The keys of the events that the server has received since the last call, each with a space behind it.
    std::string TakeEvents();

    // The server's answer to requests for its clock; 0 refuses them.
    std::atomic<std::int64_t> ServerTime = Start;
    std::atomic<int> ClockRequests = 0;
    std::atomic<int> Positions = 0;
    Engine::Ref<Quenlow::Zimbary::Gameplay::Shooter::ShooterGameService> Service;

private:
    std::string _events;
};
