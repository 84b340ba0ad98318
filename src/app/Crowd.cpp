#include "Crowd.h"

#include "activities/customers/BartenderDropSpot.h"
#include "content/items/AvatarItems.h"
#include "engine/core/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/values/Random.h"
#include "foundation/services/ServiceLocator.h"
#include "physics/Physics.h"
#include "player/players/PlayerService.h"
#include "things/slots/SlotController.h"
#include "world/tags/TagId.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using LocalServer::Point;
using LocalServer::Venue;

namespace {

// The greatest distance from the world's centre at which the others walk, along each axis.
constexpr float WalkingRange = 21;
constexpr float PersonRadius = 0.4f;
// Height of the centre of the sphere that must fit wherever somebody walks.
constexpr float PersonCentre = 0.8f;
// Enough for each of the usual five players to pick another.
constexpr int OutfitCount = 64;
// The number of the first player on the other square. Those on the first square have lower ones.
constexpr unsigned StrangerNumber = 1009;

Point ToPoint(const Vector3& place) {
    return {place.x, place.y, place.z};
}

Vector3 CentreAt(const Point& point) {
    return {point.X, point.Y + PersonCentre, point.Z};
}

bool IsClear(const Point& from, const Point& to) {
    const Vector3 way = CentreAt(to) - CentreAt(from);
    const float length = glm::length(way);
    return length < 0.01f || !Physics::SphereCast({CentreAt(from), way / length}, PersonRadius, length);
}

// Points of level ground with room for a person.
std::vector<Point> FindWalkablePoints() {
    constexpr int Tries = 200;
    std::vector<Point> ways;
    Random random(11);
    for (int i = 0; i < Tries; ++i) {
        const Vector3 above(
            random.Range(-WalkingRange, WalkingRange), 12, random.Range(-WalkingRange, WalkingRange));
        const auto ground = Physics::Raycast({above, -Axis::Up});
        if (!ground || std::abs(ground->Point.y) > 0.1f)
            continue;
        const Point point = ToPoint(ground->Point);
        std::array<Handle<Collider>, 1> inTheWay;
        if (Physics::OverlapSphere(CentreAt(point), PersonRadius, inTheWay) == 0)
            ways.push_back(point);
    }
    return ways;
}

std::vector<Venue::Seat> FindSeats() {
    std::vector<Venue::Seat> seats;
    for (const auto& seat : FindAll<SlotSystem::SlotController>()) {
        const Vector3 place = seat->Transform().Position();
        const Handle<Transform> beside = seat->SafeRespawn();
        if (seat->_command && beside && seat->Owner().empty() && glm::length(place) < WalkingRange)
            seats.push_back({seat->Id().ToString(), ToPoint(place), ToPoint(beside->Position())});
    }
    return seats;
}

// The café's counter, seen from the guests' side.
std::optional<Venue::Counter> FindBar() {
    const auto spot = FindAny<BartenderActivity::BartenderDropSpot>();
    if (!spot)
        return {};
    Venue::Counter bar{ToPoint(spot->Transform().Position()), {}, {}};
    const Transform& cafe = spot->Node().Parent()->Transform();
    const Vector3 middle = spot->Transform().LocalPosition();
    // A place for each of the usual five guests. Those who come one after the other leave a gap between them.
    for (const float aside : {-2.1f, -0.9f, 0.3f, -1.5f, -0.3f})
        bar.Front.push_back(ToPoint(cafe.ToWorld({middle.x + aside, 0.04f, middle.z - 1})));
    for (const auto& drink : spot->_acceptedHoldables)
        bar.Drinks.push_back(drink->Id());
    return bar;
}

// Sets of clothes for the others: the default pieces, and now and then another one.
std::vector<std::vector<int>> ChooseClothes() {
    std::map<TagSystem::Tag*, std::vector<Ref<ItemSystem::AItem>>> kinds;
    for (const auto& item : AssetOf(Content::BuildAvatarItems).Items)
        kinds[item->Tags().front().Get()].push_back(item);
    std::vector<std::vector<int>> looks(OutfitCount);
    Random random(3);
    for (std::vector<int>& look : looks) {
        for (auto& [tag, pieces] : kinds) {
            // Pieces with this tag are work clothes.
            if (tag->Id == TagSystem::TagId::UpperBodySecondary)
                continue;
            const auto* usual = dynamic_cast<const ItemSystem::Avatar::AvatarItem*>(pieces.front().Get());
            if (usual->DefaultItem || random.Range(0, 3) == 0)
                look.push_back(random.Pick(pieces)->Id());
        }
    }
    return looks;
}

}

void Crowd::Update() {
    const double now = Clock::RealTime();
    for (const auto& other : _others)
        other->Update(now);
    for (const auto& stranger : _strangers)
        stranger->Update(now);
    const auto players = Utils::ServiceLocator::TryGet<Player::PlayerService>();
    const auto player = players ? players->TryGetLocalPlayer() : nullptr;
    if (_invited == 0 || !player)
        return;
    if (!_start) {
        _start = now;
        FindPlaces();
    }
    if (_strangers.empty() && now >= *_start + FriendRequestDelay) {
        _strangers.push_back(_backend.CreatePlayerOnOtherSquare(_otherSquare, StrangerNumber));
        _strangers.front()->RequestFriendship(player->Id().ToString());
    }
    if (now < _lastArrival + ArrivalInterval)
        return;
    _lastArrival = now;
    if (static_cast<int>(_others.size()) < _invited)
        _others.push_back(_backend.CreatePlayer(_place, static_cast<unsigned>(_others.size()) + 1));
    KeepCompany(player->Id().ToString(), player->ActivityTracker()->Activity().has_value(), now);
}

void Crowd::KeepCompany(const std::string& player, bool isAtWork, double now) {
    std::vector<LocalServer::SimulatedPlayer*> company;
    const bool isVisiting = _backend.Locked([&](LocalServer::Rooms& rooms) {
        const auto roomOf = [&](const std::string& user) {
            const LocalServer::Player* const found = rooms.Find(user);
            return found ? found->Room : nullptr;
        };
        const LocalServer::Room* const room = roomOf(player);
        for (const auto* others : {&_others, &_strangers}) {
            for (const auto& other : *others) {
                if (room && roomOf(other->UserId()) == room)
                    company.push_back(other.get());
            }
        }
        return room && room->Id == LocalServer::Rooms::OtherSquare;
    });
    if (isVisiting && static_cast<int>(_strangers.size()) < _invited)
        _strangers.push_back(_backend.CreatePlayerOnOtherSquare(
            _otherSquare, StrangerNumber + static_cast<unsigned>(_strangers.size())));
    _barVisits.Update(now, isAtWork, company);
}

void Crowd::FindPlaces() {
    _place = {.Waypoints = FindWalkablePoints(),
        .IsClear = IsClear,
        .Seats = FindSeats(),
        .Bar = FindBar(),
        .Outfits = ChooseClothes()};
    _otherSquare = _place;
    _otherSquare.DoPlayersLeave = false;
}
