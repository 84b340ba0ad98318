#include "localserver/Jobs.h"

#include <algorithm>

namespace LocalServer {

using namespace Protocol;
using namespace std::chrono_literals;

namespace {

constexpr int GemsPerMinute = 10;
constexpr std::chrono::minutes PaidTime = 5min;
// How long after the last paid minute a player may still end his job himself.
constexpr std::chrono::seconds GracePeriod = 10s;

Money Gems(int amount) {
    Money money;
    CurrencyEntry& entry = *money.add_values();
    entry.set_key(HardCurrency);
    entry.set_value(amount);
    return money;
}

int Seconds(std::chrono::milliseconds time) {
    return static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(time).count());
}

void SendEnd(const Room& room, const std::string& entity) {
    ActivityEndedNotification ended;
    ended.set_entityid(entity);
    room.Send("td", ended);
}

}

Jobs::Jobs(Rooms& rooms)
    : _rooms(rooms) {
    _rooms.OnEntered([this](Player& player, Room& room) { SendOthers(player, room); });
    _rooms.OnLeft([this](Player& player, Room&) { End(player); });
    _rooms.OnRequest<ActivityDescriptionRequest, ActivityDescriptionResponse>(
        "tad", [](Player&, const ActivityDescriptionRequest&, ActivityDescriptionResponse& response) {
            *response.mutable_description() = Description();
            return std::string();
        });
    _rooms.OnRequest<StartActivityRequest, StartActivityResponse>(
        "tac", [this](Player& player, const StartActivityRequest&, StartActivityResponse&) {
            return Begin(player, *player.Room);
        });
    _rooms.OnRequest<EndActivityRequest, EndActivityResponse>(
        "tae", [this](Player& player, const EndActivityRequest&, EndActivityResponse& response) {
            const auto job = _jobs.find(player.Entity);
            if (job != _jobs.end()) {
                response.set_totaltimeplayed(Seconds(Now() - job->second.Start));
                // Sent after the reply.
                _rooms.Server().After(
                    0ms, [room = player.Room, entity = player.Entity] { SendEnd(*room, entity); });
            }
            *response.mutable_reward() = Gems(End(player));
            return std::string();
        });
}

bool Jobs::IsWorkDoneOn(int mainRoom) const {
    return std::ranges::any_of(
        _rooms.PlayersOn(mainRoom), [&](const Player* player) { return _jobs.contains(player->Entity); });
}

TimedActivityDescription Jobs::Description() {
    TimedActivityDescription description;
    *description.mutable_rewardperminute() = Gems(GemsPerMinute);
    description.set_maxminutes(static_cast<int>(PaidTime.count()));
    return description;
}

std::string Jobs::Begin(const Player& player, Room& room) {
    const int number = ++_begunSoFar;
    if (!_jobs.try_emplace(player.Entity, Job{number, Now()}).second)
        return "ALREADY_AT_WORK";
    ActivityStartedNotification started;
    *started.mutable_description() = Description();
    started.set_entityid(player.Entity);
    started.set_starttimestamp(Seconds(Now()));
    started.set_expectedendtimestamp(Seconds(Now() + PaidTime));
    room.Send("tc", started);
    _rooms.Server().After(
        PaidTime + GracePeriod, [this, user = player.UserId, number] { EndOverdue(user, number); });
    return "";
}

int Jobs::End(const Player& player) {
    const auto job = _jobs.find(player.Entity);
    if (job == _jobs.end())
        return 0;
    const auto minutes = std::chrono::duration_cast<std::chrono::minutes>(Now() - job->second.Start);
    const int gems = GemsPerMinute * static_cast<int>(std::min(minutes, PaidTime).count());
    _jobs.erase(job);
    _rooms.Profiles().Of(player.UserId).Gems += gems;
    return gems;
}

void Jobs::EndOverdue(const std::string& userId, int number) {
    const Player* const player = _rooms.Find(userId);
    const auto job = player ? _jobs.find(player->Entity) : _jobs.end();
    if (job == _jobs.end() || job->second.Number != number)
        return;
    End(*player);
    _rooms.SendProfile(*player);
    SendEnd(*player->Room, player->Entity);
}

void Jobs::SendOthers(const Player& player, const Room& room) const {
    ActivityStatuses statuses;
    for (const Player* const other : _rooms.PlayersIn(room)) {
        if (other != &player && _jobs.contains(other->Entity))
            statuses.add_statuses()->set_key(other->Entity);
    }
    player.Send("ts", statuses);
}

}
