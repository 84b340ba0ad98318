#pragma once

#include "localserver/Rooms.h"
#include "protocol/activity.pb.h"

namespace LocalServer {

// Who works, and what it pays: ten gems for each whole minute, for five minutes. A job ends when its player
// says so, when he leaves the room, or a little after the time that is paid.
class Jobs {
public:
    explicit Jobs(Rooms& rooms);

private:
    struct Job {
        // No other job has it.
        int Number;
        std::chrono::milliseconds Start;
    };

    static Protocol::TimedActivityDescription Description();

    // Why he can't, or an empty text.
    std::string Begin(const Player& player, Room& room);
    // Pays the player, and gives how many gems he has earned; none if he has no job.
    int End(const Player& player);
    void EndUnasked(const std::string& userId, int number);
    void SendOthers(const Player& player, const Room& room) const;

    std::chrono::milliseconds Now() const { return _rooms.Server().Now(); }

    Rooms& _rooms;
    // By the player's entity.
    std::map<std::string, Job> _jobs;
    int _begunSoFar = 0;
};

}
