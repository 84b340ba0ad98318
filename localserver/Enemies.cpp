#include "localserver/Enemies.h"

#include "localserver/Avatars.h"

#include <fmt/format.h>

namespace LocalServer {

using namespace Protocol;
using namespace std::chrono_literals;

namespace {

constexpr int CommonZombies = 6;
// The number of routes. Only the clients know where they lead.
constexpr int Routes = 4;
// The time between two zombies on the same route.
constexpr std::chrono::milliseconds Headway = 40s;
// A zombie gets up after this time, even if no client says so.
constexpr std::chrono::milliseconds LongestSleep = 10s;

double FullHealth(EnemyType type) {
    return type == ELITE_ZOMBIE ? Enemies::EliteHealth : Enemies::CommonHealth;
}

}

Enemies::Enemies(Rooms& rooms, PrivateServers& servers)
    : _rooms(rooms)
    , _servers(servers)
    , _start(std::chrono::duration_cast<std::chrono::milliseconds>(
          std::chrono::system_clock::now().time_since_epoch())) {
    _rooms.OnEntered([this](const Player& player, Room& room) {
        UpdateHunt(room);
        if (const Hunt* const hunt = FindHunt(room))
            SendAll(*hunt, [&](auto key, auto payload) { player.Send(key, payload); });
    });
    _rooms.OnLeft([this](const Player& player, const Room& room) { EndRound(player, room); });
    _servers.OnThemeChanged([this](Room& room) {
        const bool hadZombies = FindHunt(room) != nullptr;
        UpdateHunt(room);
        if (const Hunt* const hunt = FindHunt(room); hunt && !hadZombies)
            SendAll(*hunt, [&](auto key, auto payload) { room.Send(key, payload); });
    });
    OnEnemy("esphe", &Enemies::Hit);
    OnEnemy("eseas", &Enemies::Chase);
    OnEnemy("esede", &Enemies::CountKill);
    OnEnemy("esedr", &Enemies::GetUp);
    HandleRounds();
    HandleRequests();
}

template <class Message>
void Enemies::OnEnemy(
    std::string key, void (Enemies::*handle)(const Player&, Hunt&, Enemy&, const Message&)) {
    _rooms.On<Message>(std::move(key), [this, handle](Player& player, Room& room, const Message& message) {
        if (Enemy* const enemy = FindEnemy(room, message.enemyid()))
            (this->*handle)(player, *FindHunt(room), *enemy, message);
    });
}

// --- Who is there ---

Enemies::Hunt* Enemies::FindHunt(const Room& room) {
    const auto found = _hunts.find(room.Id);
    return found == _hunts.end() ? nullptr : &found->second;
}

Enemies::Enemy* Enemies::FindEnemy(const Room& room, const std::string& id) {
    Hunt* const hunt = FindHunt(room);
    if (!hunt)
        return nullptr;
    const auto found = hunt->Enemies.find(id);
    return found == hunt->Enemies.end() ? nullptr : &found->second;
}

void Enemies::UpdateHunt(Room& room) {
    // There are zombies in main rooms only, not in houses.
    const bool isNight =
        Rooms::MainRoomOf(room.Id) == room.Id && _servers.ThemeOf(room) == PrivateServers::ApocalypticTheme;
    if (isNight) {
        if (!FindHunt(room))
            _hunts.emplace(room.Id, NewHunt());
        return;
    }
    const auto over = _hunts.extract(room.Id);
    if (!over)
        return;
    for (const auto& [id, enemy] : over.mapped().Enemies)
        room.Destroy(id);
}

Enemies::Hunt Enemies::NewHunt() {
    Hunt hunt;
    for (int i = 0; i <= CommonZombies; ++i) {
        // The elite zombie has a route of its own.
        const bool isElite = i == CommonZombies;
        const int route = isElite ? Routes - 1 : i % (Routes - 1);
        const std::string id = fmt::format("zombie-{}", ++_createdSoFar);
        Enemy& enemy = hunt.Enemies[id];
        enemy.Status.set_entityid(id);
        enemy.Status.set_type(isElite ? ELITE_ZOMBIE : COMMON_ZOMBIE);
        enemy.Status.set_health(FullHealth(enemy.Status.type()));
        enemy.Route.set_entityid(id);
        enemy.Route.set_id(route);
        enemy.Route.set_startingtickat(Now() - Headway.count() * (i / (Routes - 1)));
    }
    return hunt;
}

void Enemies::SendAll(const Hunt& hunt, const std::function<void(std::string_view, std::string_view)>& send) {
    EnemyStatusState statuses;
    EnemyRouteState routes;
    for (const auto& [id, enemy] : hunt.Enemies) {
        *statuses.add_entities() = enemy.Status;
        *routes.add_entities() = enemy.Route;
    }
    send("ess", statuses.SerializeAsString());
    send("ers", routes.SerializeAsString());
}

// --- The fight ---

void Enemies::Hit(const Player& player, Hunt&, Enemy& enemy, const PlayerHitEnemyMessage& hit) {
    EnemyStatusUpdate& status = enemy.Status;
    const auto damage = static_cast<double>(hit.damage());
    if (status.mode() == RESPAWNING || !(damage > 0))
        return;
    status.set_health(std::max(status.health() - damage, 0.0));
    // The client doesn't report that the zombie chases the player who has hit it.
    if (status.mode() == WANDERING) {
        status.set_mode(AGGRAVATED);
        status.set_controlledby(player.Entity);
    }
    if (status.health() > 0)
        player.Room->Send("esu", status);
    else
        LieDown(*player.Room, enemy);
}

void Enemies::Chase(const Player& player, Hunt&, Enemy& enemy, const EnemyAggroStart&) {
    // The zombie chases another player already, and this one has been told so.
    if (enemy.Status.mode() != WANDERING)
        return;
    enemy.Status.set_mode(AGGRAVATED);
    enemy.Status.set_controlledby(player.Entity);
    player.Room->Send("esu", enemy.Status);
}

void Enemies::CountKill(const Player& player, Hunt& hunt, Enemy& enemy, const EnemyDeathMessage&) {
    if (!enemy.Killers.insert(player.UserId).second)
        return;
    Round& round = hunt.Rounds[player.UserId];
    ++(enemy.Status.type() == ELITE_ZOMBIE ? round.EliteZombies : round.CommonZombies);
    if (enemy.Status.mode() != RESPAWNING)
        LieDown(*player.Room, enemy);
}

void Enemies::GetUp(const Player& player, Hunt&, Enemy& enemy, const EnemyRespawnMessage&) {
    if (enemy.Status.mode() == RESPAWNING)
        Rise(*player.Room, enemy);
}

void Enemies::LieDown(const Room& room, Enemy& enemy) {
    enemy.Status.set_mode(RESPAWNING);
    enemy.Status.set_health(0);
    room.Send("esu", enemy.Status);
    const int fall = ++enemy.Falls;
    _rooms.Server().After(LongestSleep, [this, &room, id = enemy.Status.entityid(), fall] {
        Enemy* const sleeper = FindEnemy(room, id);
        if (sleeper && sleeper->Falls == fall && sleeper->Status.mode() == RESPAWNING)
            Rise(room, *sleeper);
    });
}

void Enemies::Rise(const Room& room, Enemy& enemy) {
    enemy.Killers.clear();
    enemy.Status.set_health(FullHealth(enemy.Status.type()));
    Wander(room, enemy);
}

void Enemies::Wander(const Room& room, Enemy& enemy) {
    enemy.Status.set_mode(WANDERING);
    enemy.Status.clear_controlledby();
    room.Send("esu", enemy.Status);
}

std::vector<Enemies::Enemy*> Enemies::ChasersOf(const Player& player, const Room& room) {
    std::vector<Enemy*> chasers;
    if (Hunt* const hunt = FindHunt(room)) {
        for (auto& [id, enemy] : hunt->Enemies) {
            if (enemy.Status.mode() == AGGRAVATED && enemy.Status.controlledby() == player.Entity)
                chasers.push_back(&enemy);
        }
    }
    return chasers;
}

// --- The rounds ---

void Enemies::HandleRounds() {
    _rooms.On<PlayerGameStart>("espgs", [this](Player& player, const Room& room, const PlayerGameStart&) {
        Avatars::SetHealth(player, room, Avatars::FullHealth);
        if (Hunt* const hunt = FindHunt(room))
            hunt->Rounds[player.UserId].Deaths = 0;
    });
    _rooms.On<PlayerDeathMessage>(
        "espde", [this](const Player& player, const Room& room, const PlayerDeathMessage&) {
            if (Hunt* const hunt = FindHunt(room))
                ++hunt->Rounds[player.UserId].Deaths;
        });
    _rooms.On<Request>("esprs", [this](Player& player, const Room& room, const Request&) {
        Avatars::SetHealth(player, room, Avatars::FullHealth);
        // Otherwise they would knock him out again before he has looked around.
        for (Enemy* const enemy : ChasersOf(player, room))
            Wander(room, *enemy);
    });
    _rooms.On<PlayerGameQuitRequest>("espgq", [this](const Player& player, const Room& room,
                                                  const PlayerGameQuitRequest&) { EndRound(player, room); });
    _rooms.OnRequest<PlayerGameEndRequest, PlayerGameEndResponse>(
        "espge", [this](const Player& player, const PlayerGameEndRequest&, PlayerGameEndResponse& response) {
            const int score = EndRound(player, *player.Room);
            AddProgress(player, score, response);
            UpdateRecord(player, *player.Room, score);
            return std::string();
        });
}

int Enemies::EndRound(const Player& player, const Room& room) {
    Hunt* const hunt = FindHunt(room);
    if (!hunt)
        return 0;
    for (Enemy* const enemy : ChasersOf(player, room))
        LieDown(room, *enemy);
    const auto round = hunt->Rounds.extract(player.UserId);
    return round ? round.mapped().Score() : 0;
}

void Enemies::AddProgress(const Player& player, int score, PlayerGameEndResponse& response) {
    Profile& profile = _rooms.Profiles().Of(player.UserId);
    const int before = profile.HuntProgress;
    profile.HuntProgress += std::max(score, 0);
    response.set_oldtrackprogress(before);
    response.set_currenttrackprogress(profile.HuntProgress);
    for (const Reward& reward : Rewards) {
        if (reward.Points <= before || reward.Points > profile.HuntProgress)
            continue;
        ++profile.Items[reward.Item];
        auto& entry = *response.add_receivedrewards();
        entry.set_key(reward.Item);
        entry.set_value(1);
    }
}

void Enemies::UpdateRecord(const Player& player, const Room& room, int score) {
    Profile& profile = _rooms.Profiles().Of(player.UserId);
    if (score <= RecordOf(room).score() || !profile.Public)
        return;
    profile.HuntRecords[_servers.IdOf(room.Id)] = score;
    room.Send("eshsu", RecordOf(room));
}

UpdateRoomHighScore Enemies::RecordOf(const Room& room) {
    const std::string& server = _servers.IdOf(room.Id);
    const std::string champion = _rooms.Profiles().FindChampion(server);
    UpdateRoomHighScore record;
    if (champion.empty())
        return record;
    const Profile& profile = _rooms.Profiles().Of(champion);
    record.set_userid(champion);
    record.set_score(profile.HuntRecords.at(server));
    AvatarScoreInfo& avatar = *record.mutable_avatar();
    avatar.set_nickname(profile.Public->nickname());
    *avatar.mutable_dna() = profile.Public->dna();
    *avatar.mutable_equippeditems() = profile.Public->equippeditems();
    return record;
}

// --- Requests and shots ---

void Enemies::HandleRequests() {
    _rooms.OnRequest<IsRunningEnemyShooterRequest, IsRunningEnemyShooterResponse>("esir",
        [this](Player& player, const IsRunningEnemyShooterRequest&, IsRunningEnemyShooterResponse& response) {
            response.set_isrunningenemyshooter(
                _servers.ThemeOf(*player.Room) == PrivateServers::ApocalypticTheme);
            return std::string();
        });
    _rooms.OnRequest<GetShooterTimestampRequest, GetShooterTimestampResponse>(
        "ests", [this](Player&, const GetShooterTimestampRequest&, GetShooterTimestampResponse& response) {
            response.set_timestamp(Now());
            return std::string();
        });
    _rooms.On<FetchEnemyShooterHighScoreRequest>(
        "eshs", [this](const Player& player, const Room& room, const FetchEnemyShooterHighScoreRequest&) {
            if (const UpdateRoomHighScore record = RecordOf(room); record.score() > 0)
                player.Send("eshsu", record);
        });
    _rooms.On<FireMessage>("esfi", [this](const Player& player, const Room& room, const FireMessage& shot) {
        FireBroadcast fire;
        fire.set_senderuserid(player.UserId);
        *fire.mutable_destination() = shot.destination();
        for (const Player* const other : _rooms.PlayersIn(room)) {
            if (other != &player)
                other->Send("esfi", fire);
        }
    });
}

std::int64_t Enemies::Now() const {
    return (_start + _rooms.Server().Now()).count();
}

}
