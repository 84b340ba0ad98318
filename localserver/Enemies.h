#pragma once

#include "localserver/PrivateServers.h"
#include "protocol/enemy.pb.h"
#include "protocol/enemyShooter.pb.h"

namespace LocalServer {

// The zombies that walk where the theme is the night, and the rounds in which players hunt them. The players'
// clients move them; this knows their health, who is after whom, and what a round was worth.
class Enemies {
public:
    // Clients must know the same numbers: they take a zombie for risen once it has so much health again.
    static constexpr double CommonHealth = 100;
    static constexpr double EliteHealth = 300;

    // What the hunt brings that can't be bought.
    struct Reward {
        int Item;
        // As soon as a player has collected so many.
        int Points;
    };

    // Nightcap, slippers, and the sleepwalker's walk.
    static constexpr std::array<Reward, 3> Rewards{{{26, 15}, {106, 150}, {900'004, 300}}};

    Enemies(Rooms& rooms, PrivateServers& servers);

private:
    // A zombie, as everybody is told of it.
    struct Enemy {
        Protocol::EnemyStatusUpdate Status;
        Protocol::EnemyRouteUpdate Route;
        // How often it has lain down.
        int Falls = 0;
        // The user ids of those who have killed it since it got up.
        std::set<std::string> Killers;
    };

    // What a player has done since his last round. It begins there, since clients count like that, too.
    struct Round {
        int CommonZombies = 0;
        int EliteZombies = 0;
        int Deaths = 0;

        int Score() const { return (CommonZombies - Deaths) * 5 + EliteZombies * 15; }
    };

    // What goes on in a room that has zombies.
    struct Hunt {
        // By entity.
        std::map<std::string, Enemy> Enemies;
        // By user id.
        std::map<std::string, Round> Rounds;
    };

    // Handles what a player says of a zombie that is there.
    template <class Message>
    void OnEnemy(std::string key, void (Enemies::*handle)(const Player&, Hunt&, Enemy&, const Message&));

    void HandleRounds();
    void HandleQuestions();

    // The room's hunt, or none.
    Hunt* Find(const Room& room);
    Enemy* Find(const Room& room, const std::string& id);
    // Lets the zombies come or go as the room's theme has it.
    void Dress(Room& room);
    Hunt NewHunt();
    static void SendAll(
        const Hunt& hunt, const std::function<void(std::string_view, std::string_view)>& send);

    void Hit(const Player&, Hunt&, Enemy&, const Protocol::PlayerHitEnemyMessage&);
    void Chase(const Player&, Hunt&, Enemy&, const Protocol::EnemyAggroStart&);
    void CountKill(const Player&, Hunt&, Enemy&, const Protocol::EnemyDeathMessage&);
    void GetUp(const Player&, Hunt&, Enemy&, const Protocol::EnemyRespawnMessage&);

    void LieDown(const Room& room, Enemy& enemy);
    static void Rise(const Room& room, Enemy& enemy);

    // The player hunts no more: the zombies that are after him lie down. Gives what his round was worth.
    int EndRound(const Player& player, const Room& room);
    // Moves the player on his reward track.
    void Pay(const Player& player, int score, Protocol::PlayerGameEndResponse& response);
    void CheckRecord(const Player& player, const Room& room, int score);

    // The hunt's clock, in milliseconds since 1970. It is never 0, which would mean that there is none.
    std::int64_t Now() const;

    Rooms& _rooms;
    PrivateServers& _servers;
    const std::chrono::milliseconds _start;
    // By the room's number, like the records.
    std::map<int, Hunt> _hunts;
    std::map<int, Protocol::UpdateRoomHighScore> _records;
    int _createdSoFar = 0;
};

}
