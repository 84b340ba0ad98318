#include "localserver/SimulatedPlayer.h"

#include "localserver/Positions.h"
#include "protocol/entity.pb.h"
#include "protocol/friends.pb.h"
#include "protocol/login.pb.h"
#include "protocol/onboarding.pb.h"

#include <bit>
#include <fmt/format.h>
#include <numbers>

namespace LocalServer {

namespace Protocol = com::quenlow::zimbary::serialization::protobuf;

namespace {

// The length of a tick of the clock that stamps poses, in seconds.
constexpr double TickLength = 1 / 15.0;
// A tick has a whole number of steps, so that players see him move evenly.
constexpr double StepLength = TickLength / 4;
// How long an unchanged pose is still sent, in seconds.
constexpr double UnchangedPoseTime = 1 / 3.0;
constexpr float SmallestChange = 0.01f;

constexpr float WalkingSpeed = 6;
constexpr float TurningSpeed = 540;
constexpr float JumpingSpeed = 9.5f;
constexpr float Gravity = 30;

constexpr double LongestDelay = 0.2;

// How long he waits for his drink, and how often he looks at the bar meanwhile, in seconds.
constexpr double LongestWait = 60;
constexpr double LookInterval = 1;

// How long he waits before he accepts a friendship request, in seconds.
constexpr double AcceptingTime = 2;

constexpr const char* Names[] = {"Ana", "Bruno", "Carla", "Davi", "Elisa", "Felipe", "Gabi", "Hugo", "Iris",
    "Joca", "Kika", "Leo", "Mila", "Nando", "Olga", "Pedro", "Rita", "Saulo", "Tina", "Vera"};

float DistanceTo(const Point& a, const Point& b) {
    return std::hypot(b.X - a.X, b.Z - a.Z);
}

float YawTo(const Point& from, const Point& to) {
    return std::atan2(to.X - from.X, to.Z - from.Z) * 180 / std::numbers::pi_v<float>;
}

}

std::string SimulatedPlayer::UserIdOf(unsigned seed) {
    // Saved friendships and profiles name him so.
    return fmt::format("guest-{}", seed);
}

std::string SimulatedPlayer::NicknameOf(unsigned seed) {
    return Names[seed % std::size(Names)];
}

SimulatedPlayer::SimulatedPlayer(
    int tcpPort, int udpPort, const Venue& place, unsigned seed, std::string token, FollowHosts followHosts)
    : _tcpPort(tcpPort)
    , _udpPort(udpPort)
    , _place(place)
    , _seed(seed)
    , _random(seed)
    , _userId(UserIdOf(seed))
    , _token(token.empty() ? _userId : std::move(token))
    , _followHosts(std::move(followHosts))
    , _nickname(NicknameOf(seed))
    , _look(PickAny(place.Outfits)) {}

void SimulatedPlayer::Update(double now) {
    if (!_now)
        _now = now;
    for (; *_now + StepLength <= now; *_now += StepLength)
        Step(*_now + StepLength);
    if (_connection)
        Receive();
}

// --- Coming and going ---

void SimulatedPlayer::Connect() {
    _connection.emplace(_tcpPort, _udpPort);
    _state = State::Connecting;
}

void SimulatedPlayer::Disconnect() {
    _connection.reset();
    _datagramQueue.clear();
    _seat = nullptr;
    _isThirsty = false;
    _wish = 0;
    _things.clear();
    _held.clear();
    _state = State::Away;
}

void SimulatedPlayer::LogIn() {
    _state = State::LoggingIn;
    Protocol::LoginRequest login;
    login.mutable_header()->set_id(1);
    login.set_usertoken(_token);
    _connection->Send(Wire::Event("l", login.SerializeAsString()));
}

void SimulatedPlayer::Receive() {
    const std::vector<ClientConnection::Event> events = _connection->Receive();
    if (!_connection->IsOpen()) {
        Disconnect();
        return;
    }
    if (_state == State::Connecting && _connection->Id() > 0)
        LogIn();
    for (const auto& [key, payload] : events)
        HandleEvent(key, payload);
}

void SimulatedPlayer::HandleEvent(std::string_view key, std::string_view payload) {
    const auto read = [&](auto message) {
        message.ParseFromArray(payload.data(), static_cast<int>(payload.size()));
        return message;
    };
    if (key == "l" && !read(Protocol::LoginResponse()).has_profile()) {
        Protocol::CompleteOnboardingRequest onboarding;
        onboarding.mutable_header()->set_id(2);
        onboarding.set_nickname(_nickname);
        *onboarding.mutable_dna() = MakeDna();
        onboarding.mutable_equippeditems()->Add(_look.begin(), _look.end());
        SendToRoom("fo", onboarding);
    } else if (key == "l" || key == "fo") {
        // A player whose profile is older than his first login wears nothing yet.
        if (key == "l" && read(Protocol::LoginResponse()).profile().equippeditems().empty()) {
            Protocol::UpdateAvatarRequest avatar;
            *avatar.mutable_dna() = MakeDna();
            avatar.mutable_newitems()->Add(_look.begin(), _look.end());
            SendToRoom("ecu", avatar);
        }
        _pose = {PickAny(_place.Waypoints), static_cast<float>(RandomBetween(0, 360))};
        _state = State::Resting;
        _until = *_now + RandomBetween(0, 3);
        // He may have received friendship requests while he was away.
        SendToRoom("f", Protocol::GetFriendsRequest());
    } else if (key == "ies") {
        const auto things = read(Protocol::InitialEntityState());
        for (const auto& thing : things.entities())
            _things[thing.entityid()].Item = thing.itemid();
    } else if (key == "iec") {
        const auto thing = read(Protocol::EntityCreated());
        _things[thing.entityid()].Item = thing.itemid();
    } else if (key == "ied") {
        _things.erase(read(Protocol::EntityDestroyed()).entityid());
    } else if (key == "EPI" || key == "EPC") {
        for (const auto& [entity, place] : ReadPositions(payload))
            SetPlace(entity, place);
    } else if (key == "iss") {
        const auto taken = read(Protocol::InitialSlotsState());
        for (const auto& slot : taken.slots())
            SetPlace(slot.placeable(), {});
    } else if (key == "f" || key == "fc") {
        const auto addRequest = [&](const Protocol::FriendData& other) {
            if (other.status() == Protocol::RECEIVED_REQUEST)
                _friendsToAccept.emplace(other.frienduserid(), *_now + AcceptingTime);
        };
        if (key == "fc")
            addRequest(read(Protocol::FriendData()));
        else
            std::ranges::for_each(read(Protocol::GetFriendsResponse()).friends(), addRequest);
    } else if (key == "suc") {
        const auto slot = read(Protocol::UpdateEntitySlotResponse());
        if (slot.occupying())
            SetPlace(slot.placeable(), {});
        if (slot.occupying() && slot.entityid() == HandSlot()) {
            StartDrinking(slot.placeable());
            return;
        }
        if (slot.placeable() != std::to_string(_connection->Id()))
            return;
        if (!_seat || slot.entityid() != _seat->Id) {
            // The answer came so late that he has gone elsewhere.
            if (slot.occupying())
                RequestSeat(slot.entityid(), false);
            return;
        }
        _pose.Place = slot.occupying() ? _seat->Place : _seat->StandingPoint;
        _state = slot.occupying() ? State::Seated : State::Resting;
        _until = *_now + (slot.occupying() ? RandomBetween(4, 12) : RandomBetween(0, 1));
        if (!slot.occupying())
            _seat = nullptr;
    }
}

// Random warm colours for skin and hair.
Protocol::Dna SimulatedPlayer::MakeDna() {
    Protocol::Dna dna;
    dna.set_skintone(0xE0B090 - static_cast<int>(RandomBetween(0, 6)) * 0x151515);
    dna.set_haircolor(0x201810 + static_cast<int>(RandomBetween(0, 6)) * 0x201808);
    return dna;
}

// --- What he does ---

void SimulatedPlayer::Step(double now) {
    constexpr double BetweenFollowings = 2;
    const bool isFollowingDue =
        _followHosts && (IsInWorld() ? now >= _nextFollowing : _state == State::Away && now >= _until);
    if (isFollowingDue) {
        _nextFollowing = now + BetweenFollowings;
        if (_followHosts()) {
            Disconnect();
            _until = now + 1;
        }
    }
    if (_state == State::Away && now >= _until) {
        Connect();
    } else if (_state == State::Walking) {
        Walk(static_cast<float>(StepLength));
    } else if (_state == State::Seated && now >= _until) {
        RequestSeat(_seat->Id, false);
        _until = now + 1;
    } else if (_state == State::Resting && now >= _until) {
        ChooseGoal(now);
    } else if (_state == State::Waiting) {
        WaitForDrink(now);
    }
    if (!_held.empty() && now >= _finished)
        ThrowAway();
    if (!IsInWorld())
        return;
    SendPose(now);
    SendDueDatagrams(now);
    SendFriendRequests(now);
}

void SimulatedPlayer::SendFriendRequests(double now) {
    Protocol::FriendRequest request;
    if (!_friendToRequest.empty()) {
        request.set_frienduserid(std::exchange(_friendToRequest, {}));
        SendToRoom("fa", request);
    }
    std::erase_if(_friendsToAccept, [&](const auto& asking) {
        if (asking.second > now)
            return false;
        request.set_frienduserid(asking.first);
        SendToRoom("acceptFr", request);
        return true;
    });
}

void SimulatedPlayer::ChooseGoal(double now) {
    if (_place.DoPlayersLeave && Chance(0.03)) {
        Disconnect();
        _until = now + RandomBetween(3, 10);
        return;
    }
    _isThirsty = _place.Bar && _held.empty() && (_isSentToBar || Chance(_place.Bar->Popularity));
    constexpr int MaxAttempts = 20;
    for (int attempt = 0; attempt < MaxAttempts; ++attempt) {
        // Also drops a seat that he has requested but not got.
        _seat = !_isThirsty && !_place.Seats.empty() && Chance(0.25) ? &PickAny(_place.Seats) : nullptr;
        // The bar cannot be reached from everywhere, so the later attempts are for other goals.
        _isThirsty = _isThirsty && attempt < MaxAttempts / 2;
        // Guests who come one after the other wait side by side.
        _goal = _isThirsty ? _place.Bar->Front[_seed % _place.Bar->Front.size()]
                : _seat    ? _seat->StandingPoint
                           : PickAny(_place.Waypoints);
        if (!_place.IsClear || _place.IsClear(_pose.Place, _goal)) {
            _state = State::Walking;
            return;
        }
    }
    _seat = nullptr;
    _until = now + 1;
}

void SimulatedPlayer::Walk(float seconds) {
    Point& place = _pose.Place;
    const float left = DistanceTo(place, _goal);
    if (left > 0.01f) {
        const float way = std::min(WalkingSpeed * seconds, left);
        const float turn = std::remainder(YawTo(place, _goal) - _pose.Yaw, 360.0f);
        _pose.Yaw += std::clamp(turn, -TurningSpeed * seconds, TurningSpeed * seconds);
        place.X += (_goal.X - place.X) * way / left;
        place.Z += (_goal.Z - place.Z) * way / left;
    }
    if (place.Y <= _goal.Y && left > 2 && Chance(0.005))
        _speed = JumpingSpeed;
    place.Y = std::max(place.Y + _speed * seconds, _goal.Y);
    _speed = place.Y > _goal.Y ? _speed - Gravity * seconds : 0;
    if (left > 0.01f || place.Y > _goal.Y)
        return;
    _state = State::Resting;
    _until = *_now + RandomBetween(0, 4);
    if (_seat) {
        RequestSeat(_seat->Id, true);
        // Time for the answer.
        _until += 1;
    } else if (std::exchange(_isThirsty, false)) {
        OrderDrink(*_now);
    }
}

void SimulatedPlayer::RequestSeat(const std::string& seat, bool isTaken) const {
    Protocol::UpdateEntitySlotRequest request;
    request.set_entityid(seat);
    request.set_placeable(std::to_string(_connection->Id()));
    request.set_occupying(isTaken);
    SendToRoom("seu", request);
}

// --- His drink ---

std::string SimulatedPlayer::HandSlot() const {
    return fmt::format("{}+holdable0", _connection->Id());
}

void SimulatedPlayer::SendToBar() {
    if (_state == State::Waiting)
        _until = *_now + LongestWait;
    else
        _isSentToBar = true;
}

void SimulatedPlayer::OrderDrink(double now) {
    const Point& bar = _place.Bar->Place;
    _pose.Yaw = YawTo(_pose.Place, bar);
    SendWish(PickAny(_place.Bar->Drinks));
    _isSentToBar = false;
    _state = State::Waiting;
    _until = now + LongestWait;
    _nextLook = now + LookInterval;
}

void SimulatedPlayer::SetPlace(const std::string& entity, std::optional<Point> place) {
    if (const auto thing = _things.find(entity); thing != _things.end())
        thing->second.Place = place;
}

void SimulatedPlayer::WaitForDrink(double now) {
    constexpr float Near = 3;
    if (now >= _until) {
        // Nobody has served him.
        SendWish(0);
        _state = State::Resting;
        return;
    }
    if (now < _nextLook)
        return;
    _nextLook = now + LookInterval;
    const auto served = std::ranges::find_if(_things, [&](const auto& entry) {
        const Thing& thing = entry.second;
        return thing.Item == _wish && thing.Place && DistanceTo(*thing.Place, _place.Bar->Place) <= Near;
    });
    if (served == _things.end())
        return;
    Protocol::HoldExistingEntity request;
    request.set_entityid(served->first);
    request.set_handslotentity(HandSlot());
    SendToRoom("hee", request);
}

void SimulatedPlayer::StartDrinking(const std::string& thing) {
    _held = thing;
    _finished = *_now + RandomBetween(15, 40);
    SendWish(0);
    if (_state != State::Waiting)
        return;
    _state = State::Resting;
    _until = *_now + RandomBetween(1, 3);
}

void SimulatedPlayer::SendWish(int item) {
    _wish = item;
    Protocol::EntityWishUpdated wish;
    wish.set_entityid(std::to_string(_connection->Id()));
    wish.set_wisheditemid(item > 0 ? item : -1);
    SendToRoom("ewu", wish);
}

void SimulatedPlayer::ThrowAway() {
    Protocol::EntityDestroyed request;
    request.set_entityid(std::exchange(_held, ""));
    SendToRoom("ied", request);
}

// --- His pose ---

// Sends the pose as the game's client does: 15 times a second, stamped with the clock's tick, while the pose
// changes and shortly afterwards.
void SimulatedPlayer::SendPose(double now) {
    if (now - _lastPose < TickLength - StepLength / 2)
        return;
    _lastPose = now;
    const auto differs = [](float a, float b) { return std::abs(a - b) > SmallestChange; };
    if (differs(_pose.Place.X, _latestSent.Place.X) || differs(_pose.Place.Y, _latestSent.Place.Y) ||
        differs(_pose.Place.Z, _latestSent.Place.Z) || differs(_pose.Yaw, _latestSent.Yaw))
        _lastChange = now;
    else if (now - _lastChange >= UnchangedPoseTime)
        return;
    _latestSent = _pose;
    std::string pose(1, static_cast<char>(static_cast<long>(std::floor(now / TickLength)) % 128));
    for (const float value : {_pose.Place.X, _pose.Place.Y, _pose.Place.Z, _pose.Yaw})
        pose += Wire::Number(std::bit_cast<std::int32_t>(value));
    const std::string body = Wire::RoomEvent("PPU", pose);
    if (Chance(0.05))
        return;
    _datagramQueue.push_back({Chance(0.1) ? now + RandomBetween(0, LongestDelay) : now, body});
    if (Chance(0.05))
        _datagramQueue.push_back({now + RandomBetween(0, LongestDelay), body});
}

void SimulatedPlayer::SendDueDatagrams(double now) {
    std::erase_if(_datagramQueue, [&](const Datagram& datagram) {
        if (datagram.Due > now)
            return false;
        _connection->SendDatagram(datagram.Body);
        ++_sentPoses;
        return true;
    });
}

}
