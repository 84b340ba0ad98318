/*
 * Runs the client's features against a server in the same process, with up to three clients in a
 * test. A client sends through a feature, and the test turns the game until the effect shows in
 * that client, in another one or in the server's world. To show that something did not happen,
 * several tests await the answer to a later, harmless nickname question: a connection's messages
 * are handled in order, so the earlier ones are done by then. Some tests replace the server's
 * answer for a key to provoke errors.
 */
#include "protocol/MapField.h"
#include "protocol/purchase.pb.h"
#include "session/chat/ChatService.h"
#include "session/features/ActivityFeature.h"
#include "session/features/EntityFeature.h"
#include "session/features/EntityItemFeature.h"
#include "session/features/EntityMovementFeature.h"
#include "session/features/FriendsFeature.h"
#include "session/features/HoldableFeature.h"
#include "session/features/KeepAliveFeature.h"
#include "session/features/ModeFeature.h"
#include "session/features/ProfileFeature.h"
#include "session/features/VehicleFeature.h"
#include "session/features/WorldInteractionFeature.h"
#include "session/friends/FriendExceptions.h"
#include "session/ProtobufExtensions.h"
#include "session/purchases/PurchaseExceptions.h"
#include "session/purchases/PurchaseService.h"
#include "session/WorldServerTest.h"
#include "world/entities/components/ActivityComponent.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/components/LockableComponent.h"
#include "world/entities/components/ModeComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Quenlow::Zimbary::Gameplay::Entities;
using namespace Components;
using Server::ProtobufExtensions;
using Server::DataStructures::UserId;
using testing::ElementsAre;
using testing::HasSubstr;
using WalletSystem::Currency;
using WalletSystem::Money;
namespace Protocol = Server::Generated;

namespace {

// Records the friendships that the connection reports.
class SimpleFriends final : public Counted, public FriendsSystem::IWriteHandle {
public:
    // Updates keeps the whole history with its toasts, while Statuses holds just the latest state
    // for each user, which is what IsFriend looks at.
    void UpdateFriendshipFromServer(const UserId& subject, const Ref<FriendsSystem::IFriendshipEntry>& record,
        bool showFriendshipToast) override {
        Updates.push_back(
            Format("{0} {1} {2}", subject, static_cast<int>(record->Status()), showFriendshipToast));
        Statuses[subject.ToString()] = record->Status();
    }

    bool IsFriend(const UserId& user) const override {
        const auto found = Statuses.find(user.ToString());
        return found != Statuses.end() && found->second == Protocol::ESTABLISHED;
    }

    std::vector<std::string> Updates;
    std::map<std::string, Protocol::FriendshipStatus> Statuses;
};

}

class FeaturesTest : public WorldServerTest {
protected:
    // Friends is declared further down but is constructed before this body runs. It is registered
    // before a test makes its clients, so one recorder serves them all.
    FeaturesTest() { Utils::ServiceLocator::Add<FriendsSystem::IWriteHandle>(Friends); }

    // Registers an entity with these components at the client.
    static void RegisterEntity(const Client& client, const char* id, EntitySystem::Components components) {
        client.Entities->RegisterEntity(EntityId(id), components);
    }

    const Ref<SimpleFriends> Friends = Make<SimpleFriends>();
};

TEST_F(FeaturesTest, PositionsTravelAsSmallRecords) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    const auto own = ana.Find<TransformComponent>(AvatarOf("ana"));
    // Of the three angles only the one around y is transmitted, so 5, 90, 5 arrives as 0, 90, 0.
    own->Apply(*this->Entities, {Vector3(1, 2, 3), Vector3(5, 90, 5), std::uint8_t(5)});
    RegisterEntity(bob, "ball", {Make<TransformComponent>()});
    // The loop below dereferences ana's avatar at bob's client without a check, so it has to be
    // there first.
    TurnUntil([&] { return static_cast<bool>(bob.Find<TransformComponent>(AvatarOf("ana"))); });
    TurnUntil([&] {
        // Datagrams may be lost.
        ana.Server().Movement->SendLocalPlayerState(*own);
        ana.Server().Movement->SendEntityState(EntityId("ball"), *own);
        return bob.Find<TransformComponent>(AvatarOf("ana"))->Position() == Vector3(1, 2, 3) &&
               bob.Find<TransformComponent>(EntityId("ball"))->Position() == Vector3(1, 2, 3);
    });
    EXPECT_EQ(bob.Find<TransformComponent>(AvatarOf("ana"))->RotationEuler(), Vector3(0, 90, 0));
    EXPECT_EQ(bob.Find<TransformComponent>(AvatarOf("ana"))->Sequence(), 5);

    // Ana sends nothing more, so the position that the newcomer sees is the one the server has
    // kept.
    const Client late = Enter("late");
    TurnUntil([&] {
        const auto place = late.Find<TransformComponent>(AvatarOf("ana"));
        return place && place->Position() == Vector3(1, 2, 3);
    });

    // An id of 129 bytes is refused with a logged error; the caller gets no exception.
    ana.Server().Movement->SendEntityState(EntityId(std::string(129, 'x')), *own);
    EXPECT_THAT(Logged(LogLevel::Error), testing::Contains(HasSubstr("its id is too long")));
}

TEST_F(FeaturesTest, ABatchEndsWhereItCannotBeRead) {
    const Client ana = Enter("ana");
    RegisterEntity(ana, "a", {Make<TransformComponent>()});
    const std::string pose = std::string("\5\x3f\x80\0\0\x40\0\0\0\x40\x40\0\0\x42\xb4\0\0", 17);
    // Hands compressed records directly to the decoder, without a trip through the server, so that
    // errors reach the test as exceptions.
    const auto decode = [&](const std::string& records) {
        const std::string payload = LocalServer::CompressPositions(records);
        ana.Server().Movement->DecodeCompressedStateBuffer(
            {payload.begin(), payload.end()}, Server::ServerBehaviour::EntityMovementFeature::Moment::Update);
    };
    EXPECT_NO_THROW(decode(""));
    EXPECT_NO_THROW(decode(LocalServer::PositionRecord("a", pose) + "xx")) << "less than a record is left";
    Turn();
    EXPECT_EQ(ana.Find<TransformComponent>(EntityId("a"))->Position(), Vector3(1, 2, 3));
    // Two bytes left over were ignored above; nine are the start of a record whose pose of 17
    // bytes is cut off, and that is an error.
    EXPECT_THROW(decode(LocalServer::PositionRecord("a", pose).substr(0, 9)), Error);
    EXPECT_THROW(decode(LocalServer::PositionRecord(std::string(129, 'x'), pose)), Error);
    // 5 << 20 is 5,242,880 zero bytes. Zeros compress so well that a small payload would otherwise
    // fill that much memory, so the decoder has to stop at a limit.
    EXPECT_THROW(decode(std::string(5 << 20, '\0')), FormatError) << "a few bytes that decompress to many";
    EXPECT_THROW(ana.Server().Movement->DecodeCompressedStateBuffer(
                     {1, 2, 3}, Server::ServerBehaviour::EntityMovementFeature::Moment::Update),
        FormatError);
}

TEST_F(FeaturesTest, ModesLocksAndColoursReachEverybodyAndLaterPlayers) {
    const auto registerDoor = [](const Client& client) {
        RegisterEntity(client, "door", {Make<ModeComponent>()});
    };
    const Client ana = Enter("ana");
    registerDoor(ana);
    ana.Server().Mode->SendInteractableModeChange(EntityId("door"), 3, "");
    TurnUntil([&] { return ana.Find<ModeComponent>(EntityId("door"))->Mode() == 3; });

    // The first thing that the server creates here gets the id entity-1-, and the test waits for
    // it before it sends a lock and a colour for that id.
    ana.Server().Vehicle->SendSpawnVehicle({0, 255, 0}, 600'001, {1, 0, 2}, {0, 45, 0});
    TurnUntil([&] { return World.HasEntity("entity-1-"); });
    RegisterEntity(ana, "entity-1-",
        {Make<LockableComponent>(false), Make<EntityColorComponent>(Color::White),
            Make<TransformComponent>()});
    ana.Server().Entity->SendLockUpdate(EntityId("entity-1-"), true);
    // The fourth number, transparency, is dropped on the way; the colour arrives as plain red.
    ana.Server().Entity->SendColorUpdate(EntityId("entity-1-"), {255, 0, 0, 128});
    TurnUntil([&] {
        return ana.Find<LockableComponent>(EntityId("entity-1-"))->Lock() &&
               ana.Find<EntityColorComponent>(EntityId("entity-1-"))->Color() == Color(1, 0, 0);
    });

    const Client bob = Enter("bob");
    registerDoor(bob);
    // Registered unlocked, white and with a fresh transform, so the values awaited next can come
    // only from the state that the server kept.
    RegisterEntity(bob, "entity-1-",
        {Make<LockableComponent>(false), Make<EntityColorComponent>(Color::White),
            Make<TransformComponent>()});
    TurnUntil([&] {
        return bob.Find<ModeComponent>(EntityId("door"))->Mode() == 3 &&
               bob.Find<LockableComponent>(EntityId("entity-1-"))->Lock() &&
               bob.Find<EntityColorComponent>(EntityId("entity-1-"))->Color() == Color(1, 0, 0) &&
               bob.Find<TransformComponent>(EntityId("entity-1-"))->Position() == Vector3(1, 0, 2);
    });

    // Only the owner can destroy a vehicle.
    bob.Server().Vehicle->SendDestroyVehicle(EntityId("entity-1-"));
    // The answer shows that the server has dealt with bob's request, so the vehicle still being
    // there means it was refused.
    Await(bob.Server().Profile->CheckIsValidNickname("x"));
    EXPECT_TRUE(bob.Entities->TryGet(EntityId("entity-1-")));
    Await(ana.Controller->Disconnect());
    TurnUntil([&] { return !bob.Entities->TryGet(EntityId("entity-1-")); });
}

TEST_F(FeaturesTest, OnlyItsHolderControlsAThingAndAGateStaysOpenWhileSomebodyStandsInIt) {
    // The elements of a braced list are evaluated from left to right, so ana enters before bob.
    const std::array clients = {Enter("ana"), Enter("bob")};
    const auto& [ana, bob] = clients;
    // Gives the structured binding a name of its own, since capturing one directly isn't accepted
    // by every compiler.
    const auto modeOf = [&, &watcher = ana](
                            const char* id) { return watcher.Find<ModeComponent>(EntityId(id))->Mode(); };
    const EntityId hand(AvatarOf("ana").ToString() + "+holdable0");
    ana.Server().Holdable->SendHoldEntity(200'001, hand);
    TurnUntil([&] { return World.HasEntity("entity-1-"); });
    for (const char* thing : {"entity-1-", "gate"})
        RegisterEntity(ana, thing, {Make<ModeComponent>()});
    ana.Server().Mode->SendModeChange(EntityId("entity-1-"), 1);
    TurnUntil([&] { return modeOf("entity-1-") == 1; });
    // Bob doesn't hold the thing, so this must have no effect. It is checked after his next
    // message has opened the gate, when the server has already read this one.
    bob.Server().Mode->SendModeChange(EntityId("entity-1-"), 0);

    const auto stand = [](const Client& client, bool isInside) {
        client.Server().WorldInteractions->SendToggleState(
            EntityId("visitor"), EntityId("sensor"), {"gate"}, isInside);
    };
    stand(bob, true);
    TurnUntil([&] { return modeOf("gate") == 1; });
    EXPECT_EQ(modeOf("entity-1-"), 1);
    // Bob is still inside, so ana's coming and going must leave the gate at 1. What counts is who
    // stands there, not the latest message.
    stand(ana, true);
    stand(ana, false);
    Await(ana.Server().Profile->CheckIsValidNickname("x"));
    EXPECT_EQ(modeOf("gate"), 1);
    // Losing the connection counts as stepping out, otherwise the gate would stay open for good.
    Await(bob.Controller->Disconnect());
    TurnUntil([&] { return modeOf("gate") == 0; });
}

TEST_F(FeaturesTest, NobodySeatsAnotherPlayerOrEmptiesAndFillsHisHand) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    const EntityId hand(AvatarOf("ana").ToString() + "+holdable0");
    ana.Server().Holdable->SendHoldEntity(200'001, hand);
    TurnUntil([&] { return World.HasEntity("entity-1-"); });

    bob.Server().EntityItem->SendDestroy(EntityId("entity-1-"), hand);
    bob.Server().Holdable->SendHoldEntity(200'002, hand);
    bob.Server().Entity->SendSlotUpdate(EntityId("bench"), AvatarOf("ana"), true, "");
    // Bob's answer shows that the server has read his three messages; ana's shows that her client
    // has received whatever the server passed on because of them. Both are needed before the
    // checks.
    Await(bob.Server().Profile->CheckIsValidNickname("x"));
    Await(ana.Server().Profile->CheckIsValidNickname("x"));
    EXPECT_TRUE(World.HasEntity("entity-1-"));
    EXPECT_FALSE(World.HasEntity("entity-2-"));
    EXPECT_FALSE(ana.Find<OccupantComponent>(AvatarOf("ana"))->Vessel());
}

TEST_F(FeaturesTest, AVehicleIsRemovedWithItsOwnSeatsOnly) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    // Each of them drives the other's vehicle.
    ana.Server().Vehicle->SendSpawnVehicle({0, 255, 0}, 600'001, {}, {});
    // Awaited so that ana's vehicle is surely the first and bob's the second. Without it the two
    // connections would race for entity-1-.
    Await(ana.Server().Profile->CheckIsValidNickname("x"));
    bob.Server().Vehicle->SendSpawnVehicle({0, 255, 0}, 600'001, {}, {});
    Await(bob.Server().Profile->CheckIsValidNickname("x"));
    ana.Server().Entity->SendSlotUpdate(EntityId("entity-2-driver"), AvatarOf("ana"), true, "");
    bob.Server().Entity->SendSlotUpdate(EntityId("entity-1-driver"), AvatarOf("bob"), true, "");
    TurnUntil([&] { return ana.Find<OccupantComponent>(AvatarOf("bob"))->Vessel().has_value(); });
    // Bob sits in this vehicle and loses his seat. Ana owns it but sits in entity-2-, so she must
    // stay seated.
    ana.Server().Vehicle->SendDestroyVehicle(EntityId("entity-1-"));
    Await(ana.Server().Profile->CheckIsValidNickname("x"));
    EXPECT_FALSE(World.HasEntity("entity-1-"));

    const Client newcomer = Enter("newcomer");
    TurnUntil([&] {
        const auto seated = newcomer.Find<OccupantComponent>(AvatarOf("ana"));
        return seated && seated->Vessel() == EntityId("entity-2-driver");
    });
    TurnUntil([&] { return newcomer.Find<OccupantComponent>(AvatarOf("bob")) != nullptr; });
    EXPECT_FALSE(newcomer.Find<OccupantComponent>(AvatarOf("bob"))->Vessel());
}

TEST_F(FeaturesTest, FriendshipsAreKeptByTheServer) {
    const Client bob = Enter("bob");
    const Client ana = Enter("ana");
    using Operation = Server::Features::FriendsFeature::FriendOperation;
    const auto& friends = *ana.Server().Friends;
    // A user is found by nickname and number together; with the wrong number the answer is an
    // empty id.
    EXPECT_EQ(Await(friends.GetUserId("bob", 1)), UserId("bob"));
    EXPECT_TRUE(Await(friends.GetUserId("bob", 2)).IsNullOrEmpty());
    EXPECT_THROW(Await(friends.ChangeFriendshipStatus(UserId("bob"), Operation::Accept)),
        Friends::Exceptions::AcceptFriendshipException);

    // Both clients update the same list here. Only the update that bob gets unasked may show a toast.
    Await(friends.ChangeFriendshipStatus(UserId("bob"), Operation::Add));
    // Ana's client reports bob with status 1 and bob's reports ana with 2, in no fixed order.
    TurnUntil([&] { return Friends->Updates.size() == 2; });
    EXPECT_THAT(Friends->Updates, testing::UnorderedElementsAre("bob 1 False", "ana 2 True"));
    Await(bob.Server().Friends->ChangeFriendshipStatus(UserId("ana"), Operation::Accept));
    // Fetches ana's list afresh, so the check doesn't depend on when bob's acceptance is passed on
    // to her.
    Await(friends.GetFriends());
    EXPECT_TRUE(Friends->IsFriend(UserId("bob")));
    Await(friends.ChangeFriendshipStatus(UserId("bob"), Operation::Add));
    EXPECT_TRUE(Friends->IsFriend(UserId("bob"))) << "another request doesn't end a friendship";
    EXPECT_EQ(Await(friends.VisitFriend(UserId("bob"))).serverport(), Server.TcpPort());
    EXPECT_THROW(
        Await(friends.VisitFriend(UserId("nobody"))), Friends::Exceptions::TeleportToFriendException);
    EXPECT_THROW(Await(friends.ChangeFriendshipStatus(UserId("nobody"), Operation::Add)),
        Friends::Exceptions::AddFriendException);
    // The refused request must not leave behind a profile for a user who doesn't exist.
    EXPECT_FALSE(World.Profiles().Knows("nobody"));
}

TEST_F(FeaturesTest, AMessageIsInTheLogBeforeSubscribersAreNotified) {
    const Client ana = Enter("ana");
    const auto chat = Make<ChatSystem::ChatService>(ana.Controller, false);
    Utils::ServiceLocator::Add(chat);
    const Ref<ChatSystem::ChatChannel> channel = chat->GetChannel(Protocol::ROOM);
    EXPECT_EQ(chat->GetChannel(Protocol::ROOM), channel);
    EXPECT_FALSE(Make<ChatSystem::ChatService>(ana.Controller, true)->GetChannel(Protocol::ROOM));
    std::vector<std::string> messages;
    // Adds the size of the log at the moment of the call: the first message is notified with 1, so
    // it was already stored.
    channel->OnEntryReceived().Subscribe([&](const ChatSystem::ChatEntry& entry) {
        messages.push_back(entry.Nickname + ": " + entry.Content + Format(" {0}", channel->Log().size()));
    });
    std::vector<bool> typing;
    chat->IsTypingReceived.Subscribe(
        [&](bool isTyping, Server::DataStructures::RoomUserId) { typing.push_back(isTyping); });
    // Three sends make two entries. The first is dropped, but a single blank is passed on, which
    // gives "ana: ", the blank and " 1", hence three spaces.
    channel->Send("");
    channel->Send(" ");
    channel->Send("hi");
    // Sent last, so once it arrives the chat messages before it have arrived too.
    chat->SendIsTyping(true);
    TurnUntil([&] { return typing.size() == 1; });
    EXPECT_THAT(messages, ElementsAre("ana:   1", "ana: hi 2"));

    Await(ana.Controller->Disconnect());
    EXPECT_FALSE(chat->GetChannel(Protocol::ROOM));
}

TEST_F(FeaturesTest, APurchaseAddsThingsAndReplacesTheWallet) {
    Server.OnRequest<Protocol::TryToPurchaseRequest, Protocol::TryToPurchaseResponse>(
        "pi", [](LocalServer::User&, const auto& request, auto& response) {
            // Three kinds of answer: an error in the header, an empty response without a wallet,
            // and a proper purchase with 40 soft currency and two of item 5.
            if (request.offerid() == "refused") {
                response.mutable_header()->set_errormessage("TOO_DEAR");
                return;
            }
            if (request.offerid() == "mute")
                return;
            *response.mutable_wallet() = ProtobufExtensions::ToProtobuf(Money(Currency::SoftCurrency, 40));
            response.mutable_spent();
            response.mutable_received();
            auto& item = *response.add_items();
            item.set_key(5);
            item.set_value(2);
        });
    const Client ana = Enter("ana");
    const auto purchases = Make<PurchaseSystem::PurchaseService>(ana.Controller, ana.Own);
    Await(purchases->InitializationCompletionSource->Task());
    const auto buy = [&](const char* id) {
        Store::OfferData offer;
        offer.Id = id;
        return purchases->TryPurchase(offer);
    };
    EXPECT_THROW(Await(buy("refused")), PurchaseSystem::TryPurchaseException);
    EXPECT_THROW(Await(buy("mute")), FormatError) << "an empty wallet would look like none";
    EXPECT_EQ(ana.Own->Profile()->Wallet()[Currency::HardCurrency], 200);
    Await(buy("hat"));
    // Bought twice because the two parts behave differently: items add up, 2 + 2 = 4, while the
    // wallet is replaced by the 40 in the answer, so the hard currency is gone and 80 would be
    // wrong.
    Await(buy("hat"));
    EXPECT_EQ(ana.Own->Profile()->Inventory()[5], 4);
    EXPECT_EQ(ana.Own->Profile()->Wallet(), Money(Currency::SoftCurrency, 40));

    const Task<> ready = purchases->InitializationCompletionSource->Task();
    Await(ana.Controller->Disconnect());
    // Disconnecting ends the signed-in state: the source is gone, buying is an invalid operation
    // and the inventory is cleared.
    EXPECT_FALSE(purchases->InitializationCompletionSource);
    EXPECT_THROW(Await(buy("hat")), InvalidOperationError);
    EXPECT_FALSE(ana.Own->UserOwnsItem(5)) << "the next one to sign in may be somebody else";
}

TEST_F(FeaturesTest, TheShopTakesThePriceAndSellsNothingTwice) {
    const Client ana = Enter("ana");
    const auto purchases = Make<PurchaseSystem::PurchaseService>(ana.Controller, ana.Own);
    const auto buy = [&](const char* id, int revision = 1) {
        Store::OfferData offer;
        offer.Id = id;
        offer.Revision = revision;
        return purchases->TryPurchase(offer);
    };
    const auto gems = [&] { return ana.Own->Profile()->Wallet()[Currency::HardCurrency]; };
    // The crown costs 150 of the 200 that a new player has.
    Await(buy("crown"));
    EXPECT_EQ(gems(), 50);
    // All five requests are under way before the first answer is awaited. The crown is owned by
    // now, and the guitar is asked for with revision 7 instead of 1.
    for (const auto& task :
        {buy("crown"), buy("crown-regular"), buy("wings"), buy("nothing"), buy("guitar", 7)})
        EXPECT_THROW(Await(task), PurchaseSystem::TryPurchaseException);
    EXPECT_EQ(gems(), 50);
    Await(buy("gems-free"));
    EXPECT_THROW(Await(buy("gems-free")), PurchaseSystem::TryPurchaseException) << "once a day";
    Await(buy("wings-regular"));
    EXPECT_EQ(gems(), 30);

    // The server has stored all purchases.
    const LocalServer::Profile& kept = World.Profiles().Of("ana");
    EXPECT_EQ(kept.Items, (std::map<int, int>{{24, 1}, {122, 1}}));
    EXPECT_EQ(kept.Gems, 30);
}

TEST_F(FeaturesTest, JobsAreAnnouncedWithTheirPay) {
    // The handlers read this when they answer, so changing it later makes the same server leave
    // out the pay.
    bool hasPay = true;
    const auto fill = [&](Protocol::TimedActivityDescription& job) {
        job.set_maxminutes(8);
        if (hasPay)
            *job.mutable_rewardperminute() = ProtobufExtensions::ToProtobuf(Money(Currency::SoftCurrency, 3));
    };
    Server.OnRequest<Protocol::ActivityDescriptionRequest, Protocol::ActivityDescriptionResponse>("tad",
        [&](LocalServer::User&, const auto&, auto& response) { fill(*response.mutable_description()); });
    Server.On("tac", [&](const LocalServer::ReceivedEvent& event) {
        Protocol::ActivityStartedNotification started;
        fill(*started.mutable_description());
        started.set_entityid("avatar-ana");
        started.set_expectedendtimestamp(480);
        event.Sender.Send(LocalServer::Wire::RoomEvent("tc", started.SerializeAsString()));
    });
    Server.OnRequest<Protocol::EndActivityRequest, Protocol::EndActivityResponse>(
        "tae", [&](LocalServer::User&, const auto&, auto& response) {
            if (hasPay)
                *response.mutable_reward() =
                    ProtobufExtensions::ToProtobuf(Money(Currency::SoftCurrency, 30));
        });
    const Client ana = Enter("ana");
    const auto job = Make<ActivityComponent>();
    RegisterEntity(ana, "avatar-ana", {job});
    const Server::Features::ActivityFeature& feature = *ana.Server().Activity;
    using ActivitySystem::ActivityId;

    EXPECT_EQ(Await(feature.DescribeActivity(ActivityId::Bartender)).MaxRewardingMinutes, 8);
    feature.SendChangeActivity(ActivityId::Bartender);
    TurnUntil([&] { return job->Current().index() != 0; });
    const auto& details = std::get<ActivitySystem::DetailedActivity>(job->Current());
    EXPECT_EQ(details.RewardPerMinute, Money(Currency::SoftCurrency, 3));
    EXPECT_EQ(details.ExpectedEndTimestamp, 480);
    const Money before = ana.Own->Profile()->Wallet();
    // An empty change ends the job. Its reward of 30 is added to the wallet, unlike a purchase,
    // whose answer replaces it.
    feature.SendChangeActivity({});
    TurnUntil([&] { return ana.Own->Profile()->Wallet() == before + Money(Currency::SoftCurrency, 30); });

    hasPay = false;
    EXPECT_THROW(Await(feature.DescribeActivity(ActivityId::Bartender)), FormatError);
    feature.SendChangeActivity(ActivityId::Bartender);
    feature.SendChangeActivity({});
    // Neither the start nor the end carries pay now, so each logs one exception, which makes two.
    TurnUntil([&] { return Logged(LogLevel::Exception).size() == 2; });
    EXPECT_EQ(details.ExpectedEndTimestamp, 480) << "the job is still the one that came with its pay";
}

TEST_F(FeaturesTest, APlayerIsIdleAfterFiveMinutesWithoutInput) {
    const Client ana = Enter("ana");
    int idle = 0;
    ana.Server().KeepAlive->IdleTimeDisconnect().Subscribe([&] { ++idle; });
    // 299 seconds are one short of the limit. The mouse button starts the count again, so 598
    // seconds in total don't make the player idle; ten more bring the count to 309, and it is
    // reported once.
    Turn(1, 299);
    Part<Input>().Write("<Mouse>/leftButton", 1);
    Turn(1, 299);
    EXPECT_EQ(idle, 0);
    Turn(1, 10);
    EXPECT_EQ(idle, 1);
}

TEST_F(FeaturesTest, ValuesOfTheProtocolBecomeThoseOfTheGame) {
    // 255 shifted left by 16 bits is 16,711,680; the transparency of 128 is left out.
    EXPECT_EQ(ProtobufExtensions::ToProtobuf(Color32(255, 0, 0, 128)), 16'711'680);
    EXPECT_EQ(ProtobufExtensions::ToColor(0x7f00ff00), Color32(0, 255, 0));
    EXPECT_THAT(ProtobufExtensions::GetNicknamePartsSeparately("a#b#c"), ElementsAre("a", "b", "c"));
    EXPECT_THAT(ProtobufExtensions::GetNicknamePartsSeparately("#7"), ElementsAre("", "7"));
    Protocol::UpdateAvatarResponse avatar;
    avatar.set_nickname("Ana");
    // -1 stands for no role, whereas 0 is a role of its own and must not be mistaken for none.
    avatar.set_role(-1);
    EXPECT_FALSE(ProtobufExtensions::ToProfile(avatar, UserId("ana"))->Role());
    avatar.set_role(0);
    const auto profile = ProtobufExtensions::ToProfile(avatar, UserId("ana"));
    EXPECT_EQ(profile->Role(), ProfileSystem::RoleId(0));
    EXPECT_EQ(profile->NicknameHash(), "");
    EXPECT_THROW(
        ProtobufExtensions::ToValue(static_cast<Protocol::TimedActivityId>(1)), ArgumentOutOfRangeError);
}

TEST_F(FeaturesTest, ALoginFailsWhenTheServerIsSilentOrDisconnects) {
    Server.On("l", [](const LocalServer::ReceivedEvent&) {});
    const Client silent = MakeClient("ana");
    EXPECT_THROW(Await(silent.Controller->Connect(NewServer()), 0.1), IoError);
    EXPECT_FALSE(silent.Controller->Connection());

    // Takes the place of the silent handler; a server that hangs up during the login leads to the
    // same kind of error as one that says nothing.
    Server.On("l", [](const LocalServer::ReceivedEvent& event) { event.Sender.Disconnect(); });
    const Client cutOff = MakeClient("bob");
    EXPECT_THROW(Await(cutOff.Controller->Connect(NewServer())), IoError);
}

TEST_F(FeaturesTest, TheLatestConnectionReplacesEarlierOnes) {
    const Client ana = Enter("ana");
    std::vector<bool> changes;
    const auto listening =
        ana.Controller->ServerChanged().Subscribe([&](const ConnectionController::ConnectionRef& connection) {
            changes.push_back(static_cast<bool>(connection));
        });
    const Task<> first = ana.Controller->Connect(NewServer());
    const Task<> second = ana.Controller->Connect(NewServer());
    // Starting the second attempt cancels the first, which is still under way.
    EXPECT_THROW(Await(first), CancelledError);
    Await(second);
    // Two changes, both to a connection: listeners are not told of a gap in between.
    EXPECT_EQ(changes, (std::vector{true, true}));
    // The lambda writes to a local vector, so it is removed before the test's end, when a closing
    // connection could still report a change.
    ana.Controller->ServerChanged().Unsubscribe(listening);
    EXPECT_TRUE(ana.Controller->Connection());
}
