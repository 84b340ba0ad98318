#pragma once

#include "localserver/Rooms.h"
#include "protocol/activity.pb.h"

namespace LocalServer {

// The players' jobs. They pay ten gems for each whole minute, for up to five minutes. A job ends when its
// player says so, when he leaves the room, or shortly after the last paid minute.
class Jobs {
public:
    explicit Jobs(Rooms& rooms);

    // Whether anybody on the server with this main room is at work.
    bool IsWorkDoneOn(int mainRoom) const;

private:
    struct Job {
        // Unique for each job.
        int Number;
        std::chrono::milliseconds Start;
    };

    static Protocol::TimedActivityDescription Description();

    // Returns why the player cannot begin, or an empty text.
    std::string Begin(const Player& player, Room& room);
    // Pays the player and returns how many gems he has earned: 0 if he has no job.
    int End(const Player& player);
    void EndOverdue(const std::string& userId, int number);
    void SendOthers(const Player& player, const Room& room) const;

    std::chrono::milliseconds Now() const { return _rooms.Server().Now(); }

    Rooms& _rooms;
    // Jobs by the player's entity id.
    std::map<std::string, Job> _jobs;
    int _begunSoFar = 0;
};

}
