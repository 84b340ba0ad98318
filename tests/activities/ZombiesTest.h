#pragma once

#include "activities/shooter/enemies/Enemy.h"
#include "activities/shooter/ShooterGameService.h"
#include "things/ThingsTest.h"

// A room with zombies on a real server, whose shooter clock stands at Start while the device's goes a minute
// fast, and the local player in the zone. There is no ground that agents know: whoever runs stays where he
// is.
class ZombiesTest : public ThingsTest {
protected:
    using Zombie = Quenlow::Zimbary::Gameplay::Shooter::Enemy::Enemy;
    using Mode = Quenlow::Zimbary::Gameplay::Shooter::EnemyMode;
    using Type = Quenlow::Zimbary::Gameplay::Shooter::EnemyType;
    using HitboxType = Quenlow::Zimbary::Gameplay::Shooter::HitboxType;
    using Clip = Quenlow::Zimbary::Gameplay::Shooter::Enemy::ZombieAnimations;

    static constexpr std::int64_t Start = 1'700'000'000'000;

    // Where a zombie can be: the player stands at the origin. The square has sides of 10 units and begins in
    // the distance.
    enum Way : int { Far, Near, Close, Square };

    ZombiesTest();

    // The server's handlers use what goes here.
    ~ZombiesTest() override { Server.Stop(); }

    // The player is there and in the zone. Ends before a round begins.
    void EnterZone();

    // A new zombie of which the server tells this.
    Zombie& Announce(const std::string& id, Way way, Mode mode = Mode::Wandering, double health = 100,
        const std::string& controller = "", Type type = Type::Common);

    void Tell(const Zombie& zombie, Mode mode, double health, const std::string& controller = "");

    // The local player's hit with a weapon.
    void Hit(Zombie& zombie, int damage, HitboxType part = HitboxType::Body);

    std::string Me() const { return Players->GetLocalPlayer()->Entity()->Id().ToString(); }

    static Clip Playing(const Zombie& zombie) {
        return static_cast<Clip>(zombie._animatorController->_shaderMeshAnimator->PlayingIndex());
    }

    // The events that the server has got since it was last asked, with a blank after each.
    std::string TakeHeard();

    // What the server says of its clock; 0 if it refuses.
    std::atomic<std::int64_t> ServerTime = Start;
    std::atomic<int> Questions = 0;
    std::atomic<int> Positions = 0;
    Engine::Ref<Quenlow::Zimbary::Gameplay::Shooter::ShooterGameService> Service;

private:
    std::string _heard;
};
