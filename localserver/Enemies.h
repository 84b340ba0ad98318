#pragma once

#include "localserver/PrivateServers.h"
#include "protocol/enemy.pb.h"
#include "protocol/enemyShooter.pb.h"

namespace LocalServer {

// The zombies on servers with the apocalyptic theme, and the rounds in which players hunt them. The players'
// clients move the zombies; the server knows their health, their targets and the players' scores.
class Enemies {
public:
    // Clients use the same values: they consider a zombie recovered once its health is full again.
    static constexpr double CommonHealth = 100;
    static constexpr double EliteHealth = 300;

    // An item that players get only by hunting.
    struct Reward {
        int Item;
        // The points that a player must have collected to get the item.
        int Points;
    };

    // The nightcap, the slippers and the sleepwalker's walk.
    static constexpr std::array<Reward, 3> Rewards{{{26, 15}, {106, 150}, {900'004, 300}}};

    Enemies(Rooms& rooms, PrivateServers& servers);

private:
    // A zombie, with the status and route that clients are told.
    struct Enemy {
        Protocol::EnemyStatusUpdate Status;
        Protocol::EnemyRouteUpdate Route;
        // How often it has lain down so far.
        int Falls = 0;
        // The user ids of those who have killed it since it got up.
        std::set<std::string> Killers;
    };

    // A player's kills since his last round ended, and his deaths since the present one began. Clients count
    // in the same way.
    struct Round {
        int CommonZombies = 0;
        int EliteZombies = 0;
        int Deaths = 0;

        int Score() const { return (CommonZombies - Deaths) * 5 + EliteZombies * 15; }
    };

    // The zombies of a room, and the rounds that are played there.
    struct Hunt {
        // Zombies by entity id.
        std::map<std::string, Enemy> Enemies;
        // Rounds by user id.
        std::map<std::string, Round> Rounds;
    };

    // Sets the handler for a message about a zombie. Messages about unknown zombies are ignored.
    template <class Message>
    void OnEnemy(std::string key, void (Enemies::*handle)(const Player&, Hunt&, Enemy&, const Message&));

    void HandleRounds();
    void HandleRequests();

    // The room's hunt, or none.
    Hunt* FindHunt(const Room& room);
    Enemy* FindEnemy(const Room& room, const std::string& id);
    // Creates or removes the room's zombies, as its theme demands.
    void UpdateHunt(Room& room);
    Hunt NewHunt();
    static void SendAll(
        const Hunt& hunt, const std::function<void(std::string_view, std::string_view)>& send);

    void Hit(const Player&, Hunt&, Enemy&, const Protocol::PlayerHitEnemyMessage&);
    void Chase(const Player&, Hunt&, Enemy&, const Protocol::EnemyAggroStart&);
    void CountKill(const Player&, Hunt&, Enemy&, const Protocol::EnemyDeathMessage&);
    void GetUp(const Player&, Hunt&, Enemy&, const Protocol::EnemyRespawnMessage&);

    void LieDown(const Room& room, Enemy& enemy);
    static void Rise(const Room& room, Enemy& enemy);
    // Sends the zombie back to its route.
    static void Wander(const Room& room, Enemy& enemy);
    std::vector<Enemy*> ChasersOf(const Player& player, const Room& room);

    // Ends the player's round and returns its score. The zombies that chase him lie down.
    int EndRound(const Player& player, const Room& room);
    // Adds the score to the player's progress on the reward track, and gives him the rewards that he has
    // reached.
    void AddProgress(const Player& player, int score, Protocol::PlayerGameEndResponse& response);
    void UpdateRecord(const Player& player, const Room& room, int score);
    // The room's record, with a score of 0 if there is none.
    Protocol::UpdateRoomHighScore RecordOf(const Room& room);

    // The hunt's clock, in milliseconds since 1970. It is never 0, which would mean that there is none.
    std::int64_t Now() const;

    Rooms& _rooms;
    PrivateServers& _servers;
    const std::chrono::milliseconds _start;
    // By room number.
    std::map<int, Hunt> _hunts;
    int _createdSoFar = 0;
};

}
