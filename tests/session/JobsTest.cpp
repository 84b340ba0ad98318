#include "localserver/BarVisits.h"
#include "localserver/PrivateServers.h"

#include "session/features/ActivityFeature.h"
#include "session/features/HoldableFeature.h"
#include "session/features/RoomChangeFeature.h"
#include "session/features/WishFeature.h"
#include "session/WorldServerTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace std::chrono_literals;
using ActivitySystem::ActivityId;
using Entities::EntityId;
using Entities::Components::ActivityComponent;
using Entities::Components::TransformComponent;
using Entities::Components::WishComponent;
using Server::Generated::RoomType;

namespace {

class JobsTest : public WorldServerTest {
protected:
    // The component of a user's avatar at one client. Waits until it is there.
    template <class T>
    Ref<T> Watch(const Client& client, const std::string& user) {
        TurnUntil([&] { return client.Find<T>(AvatarOf(user)) != nullptr; });
        return client.Find<T>(AvatarOf(user));
    }

    // Waits until the client has handled all that the server has sent so far.
    void Settle(const Client& client) {
        Await(client.Server().Activity->DescribeActivity(ActivityId::Bartender));
        Turn(0, 5);
    }

    static bool Works(const Ref<ActivityComponent>& component) {
        return ActivitySystem::IdOf(component->Current()).has_value();
    }

    EntityId HandOf(const std::string& user) { return EntityId(World.EntityOf(user) + "+holdable0"); }

    // The id of the thing in a user's hand.
    std::string Held(const std::string& user) {
        const std::string hand = HandOf(user).ToString();
        return Server.Locked([&]() -> std::string {
            const auto& slots = World.PrivateServers().World().At(LocalServer::Rooms::Main).Slots;
            const auto slot = slots.find(hand);
            return slot == slots.end() ? "" : slot->second;
        });
    }

    void PickUp(const Client& client, const std::string& user, const std::string& thing) {
        client.Server().Holdable->SendHoldExistingEntity(EntityId(thing), HandOf(user));
        TurnUntil([&] { return Held(user) == thing; });
    }

    // Puts two coffees on the bar: "entity-1-" on the left and "entity-2-" on the right.
    void ServeCoffees(const Client& client, const std::string& user) {
        for (const auto& [cup, place] : {std::pair("entity-1-", Left), std::pair("entity-2-", Right)}) {
            client.Server().Holdable->SendHoldEntity(Coffee, HandOf(user));
            TurnUntil([&] { return Held(user) == cup; });
            client.Server().Holdable->SendDropEntity(EntityId(cup), HandOf(user), place, {});
            TurnUntil([&] { return Held(user).empty(); });
        }
    }

    static constexpr int Coffee = 200'001;
    static constexpr Vector3 Left{1, 1, 0};
    static constexpr Vector3 Right{1, 1, 1};

    static int Gems(const Client& client) {
        return client.Own->Profile()->Wallet()[WalletSystem::Currency::HardCurrency];
    }
};

TEST_F(JobsTest, AShiftPaysWholeMinutesHoweverItEnds) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    const auto job = Watch<ActivityComponent>(ana, "ana");
    const auto seen = Watch<ActivityComponent>(bob, "ana");
    const auto pay = Await(ana.Server().Activity->DescribeActivity(ActivityId::Bartender));
    EXPECT_EQ(pay.RewardPerMinute, WalletSystem::Money(WalletSystem::Currency::HardCurrency, 10));
    EXPECT_EQ(pay.RewardPerMinute.Count(), 1u);
    EXPECT_EQ(pay.MaxRewardingMinutes, 5);
    const int before = Gems(ana);
    const auto begin = [&] {
        ana.Server().Activity->SendChangeActivity(ActivityId::Bartender);
        TurnUntil([&] { return Works(job) && Works(seen); });
    };

    // The player ends the shift.
    begin();
    const auto& details = std::get<ActivitySystem::DetailedActivity>(job->Current());
    EXPECT_EQ(details.ExpectedEndTimestamp - details.StartTimestamp, 300);
    Server.Tick(2min + 59s);
    ana.Server().Activity->SendChangeActivity({});
    TurnUntil([&] { return !Works(job) && !Works(seen); });
    TurnUntil([&] { return Gems(ana) == before + 20; });

    // The shift ends by itself, 10 seconds after the paid time.
    begin();
    Server.Tick(5min + 9s);
    Settle(ana);
    EXPECT_TRUE(Works(job));
    Server.Tick(1s);
    TurnUntil([&] { return !Works(job); });
    EXPECT_EQ(Gems(ana), before + 70);

    // Leaving the room ends the shift.
    begin();
    Server.Tick(1min);
    Await(ana.Server().RoomChange->ChangeRoom(RoomType::NIGHT_CLUB));
    TurnUntil([&] { return Gems(ana) == before + 80; });
    Server.Tick(10min);
    Settle(ana);
    EXPECT_EQ(Gems(ana), before + 80) << "nobody pays twice";
}

TEST_F(JobsTest, NewcomersGetTheJobsAndWishesOfPlayersInTheRoom) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    const auto job = Watch<ActivityComponent>(ana, "ana");
    const auto wish = Watch<WishComponent>(ana, "bob");
    ana.Server().Activity->SendChangeActivity(ActivityId::Bartender);
    bob.Server().Wish->SendWishUpdate(100'013, AvatarOf("bob"));
    TurnUntil([&] { return Works(job) && wish->WishedItem() == 100'013; });

    const Client cleo = Enter("cleo");
    const auto jobOfAna = Watch<ActivityComponent>(cleo, "ana");
    const auto wishOfBob = Watch<WishComponent>(cleo, "bob");
    TurnUntil([&] { return Works(jobOfAna) && wishOfBob->WishedItem() == 100'013; });

    // Another player fulfils the wish.
    cleo.Server().Wish->SendWishUpdate(-1, AvatarOf("bob"));
    TurnUntil([&] { return wish->WishedItem() == -1; });
    bob.Server().Wish->SendWishUpdate(100'014, AvatarOf("bob"));
    TurnUntil([&] { return wish->WishedItem() == 100'014; });
    Await(bob.Server().RoomChange->ChangeRoom(RoomType::NIGHT_CLUB));
    Await(bob.Server().RoomChange->ChangeRoom(RoomType::MAIN));
    const Client dora = Enter("dora");
    const auto forgotten = Watch<WishComponent>(dora, "bob");
    Turn(0, 5);
    EXPECT_EQ(forgotten->WishedItem(), 0);
}

TEST_F(JobsTest, WhoHoldsADrinkAndTakesAnotherLeavesHisOwnInItsPlace) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    const auto cup = Make<TransformComponent>();
    bob.Entities->RegisterEntity(EntityId("entity-1-"), EntitySystem::Components{cup});
    ServeCoffees(ana, "ana");
    TurnUntil([&] { return cup->Position() == Left; });
    PickUp(ana, "ana", "entity-1-");
    PickUp(ana, "ana", "entity-2-");
    TurnUntil([&] { return cup->Position() == Right; });
    PickUp(bob, "bob", "entity-1-");
}

TEST_F(JobsTest, AGuestWhoIsSentToTheBarTakesADrinkThatStandsThereAlready) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    ServeCoffees(ana, "ana");
    PickUp(bob, "bob", "entity-1-");

    const LocalServer::Venue square{.Waypoints = {{0, 0, 0}},
        .Bar = LocalServer::Venue::Counter{{1, 1, 0}, {{0, 0, 0}}, {Coffee}, 0},
        .DoPlayersLeave = false};
    LocalServer::SimulatedPlayer guest(Server.TcpPort(), Server.UdpPort(), square, 3);
    guest.SendToBar();
    double now = 0;
    TurnUntil([&] {
        guest.Update(now += 0.02);
        return Held(guest.UserId()) == "entity-2-";
    });
    EXPECT_LT(now, 60) << "He has not given up before.";
}

TEST_F(JobsTest, AGuestWhoIsSentToTheBarWhileHeWaitsThereKeepsHisWish) {
    const Client ana = Enter("ana");
    const LocalServer::Venue square{.Waypoints = {{0, 0, 0}},
        .Bar = LocalServer::Venue::Counter{{1, 1, 0}, {{0, 0, 0}}, {200'001, 200'002, 200'003}, 0},
        .DoPlayersLeave = false};
    LocalServer::SimulatedPlayer guest(Server.TcpPort(), Server.UdpPort(), square, 3);
    double now = 0;
    TurnUntil([&] {
        guest.Update(now += 0.02);
        return guest.IsInWorld();
    });
    const auto wish = Watch<WishComponent>(ana, guest.UserId());
    guest.SendToBar();
    guest.Update(now += 10);
    TurnUntil([&] { return wish->WishedItem() > 0; });

    // He is never served, and leaves in the end without a second order.
    guest.SendToBar();
    guest.Update(now += 65);
    TurnUntil([&] { return wish->WishedItem() < 0; });
    Settle(ana);
    EXPECT_LT(wish->WishedItem(), 0);
}

TEST_F(JobsTest, WhileSomebodyWorksAtTheBarAGuestComesEveryHalfMinute) {
    const Client ana = Enter("ana");
    const LocalServer::Venue square{.Waypoints = {{0, 0, 0}},
        .Bar = LocalServer::Venue::Counter{{1, 1, 0}, {{0, 0, 0}}, {200'001}, 0},
        .DoPlayersLeave = false};
    std::vector<std::unique_ptr<LocalServer::SimulatedPlayer>> guests;
    for (const unsigned number : {1, 2, 3})
        guests.push_back(std::make_unique<LocalServer::SimulatedPlayer>(
            Server.TcpPort(), Server.UdpPort(), square, number));
    std::vector<LocalServer::SimulatedPlayer*> company;
    for (const auto& guest : guests)
        company.push_back(guest.get());
    LocalServer::BarVisits visits;
    double now = 0;
    const auto pass = [&](double seconds, bool isSomebodyAtWork) {
        for (const double end = now + seconds; now < end;) {
            now += 0.02;
            visits.Update(now, isSomebodyAtWork, company);
            for (const auto& guest : guests)
                guest->Update(now);
        }
    };
    std::vector<Ref<WishComponent>> wishes;
    for (const auto& guest : guests) {
        TurnUntil([&] {
            pass(0.02, false);
            return guest->IsInWorld();
        });
        wishes.push_back(Watch<WishComponent>(ana, guest->UserId()));
    }
    const auto waiting = [&] {
        return std::ranges::count_if(wishes, [](const auto& wish) { return wish->WishedItem() > 0; });
    };

    pass(60, false);
    Settle(ana);
    EXPECT_EQ(waiting(), 0);
    // Each guest takes a few seconds to notice.
    pass(15, true);
    TurnUntil([&] { return waiting() == 1; });
    pass(30, true);
    TurnUntil([&] { return waiting() == 2; });
    Settle(ana);
    EXPECT_EQ(waiting(), 2);
}

}
