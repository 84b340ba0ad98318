#include "social/friends/FriendService.h"

#include "player/PlayersTest.h"
#include "protocol/teleport.pb.h"
#include "session/friends/FriendExceptions.h"
#include "session/friends/ReadOnlyFriendshipEntry.h"
#include "session/friends/WritableFriendshipEntry.h"
#include "support/ReplaceService.h"
#include "world/profile/ReadOnlyUserProfile.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Friends::FriendService;
using Friends::FriendshipRequestStatus;
using FriendsSystem::FriendshipStatus;
using FriendsSystem::IFriendshipEntry;
using Server::DataStructures::UserId;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Records the toasts that the service asks for.
class Toasts final : public Counted, public Friends::IFriendServiceToastObserver {
public:
    void OnFriendshipRequestResult(FriendshipRequestStatus status) override {
        Texts.push_back(ToText(status));
    }

    void OnFriendshipInvitationReceived(const Ref<IFriendshipEntry>& entry) override {
        Texts.push_back("from " + entry->Profile()->Nickname());
    }

    void OnTryingToTeleportToFriend(const std::string& nickname) override {
        Texts.push_back("to " + nickname);
    }

    void OnTeleportingToFriendFailed(std::exception_ptr failure) override {
        try {
            std::rethrow_exception(failure);
        } catch (const Friends::Exceptions::TeleportToFriendException&) {
            Texts.push_back("refused");
        } catch (const std::exception&) {
            Texts.push_back("failed");
        }
    }

    std::vector<std::string> Texts;
};

}

class FriendServiceTest : public PlayersTest {
protected:
    FriendServiceTest() {
        ReplaceService<FriendsSystem::IWriteHandle>(List);
        List->ToastObserver = *ShownToasts;
    }

    void ReceiveFriendship(
        const char* user, FriendshipStatus status, bool isOnline = false, bool showToast = false) {
        const auto profile =
            Make<ProfileSystem::ReadOnlyUserProfile>(UserId(user), ProfileSystem::UserProfileValues{user});
        List->UpdateFriendshipFromServer(UserId(user),
            Make<FriendsSystem::ReadOnlyFriendshipEntry>(profile, "001", status, isOnline), showToast);
    }

    const Ref<FriendService> List = Make<FriendService>(Controller, Players);
    const Ref<Toasts> ShownToasts = Make<Toasts>();
};

TEST_F(FriendServiceTest, AnEntryStaysTheSameAndReportsOnlyChanges) {
    std::vector<std::string> events;
    List->EntryAdded().Subscribe(
        [&](const auto& entry) { events.push_back("+" + entry->Profile()->Nickname()); });
    List->EntryRemoved().Subscribe(
        [&](const auto& entry) { events.push_back("-" + entry->Profile()->Nickname()); });
    std::vector<int> statuses;
    const auto subscription = List->SubscribeToStatus(
        UserId("bob"), [&](const FriendshipStatus& status) { statuses.push_back(status); });
    ReceiveFriendship("bob", FriendshipStatus::REJECTED_REQUEST);
    ReceiveFriendship("bob", FriendshipStatus::RECEIVED_REQUEST, false, true);
    const auto entry = (*List)[UserId("bob")];
    int online = 0;
    entry->IsOnlineChanged().Subscribe([&](const bool&) { ++online; });
    ReceiveFriendship("bob", FriendshipStatus::RECEIVED_REQUEST, false, true);
    ReceiveFriendship("bob", FriendshipStatus::ESTABLISHED, true);
    EXPECT_EQ((*List)[UserId("bob")], entry);
    EXPECT_TRUE(List->IsFriend(UserId("bob")));
    EXPECT_EQ(online, 1);
    List->UpdateFriendshipFromServer(UserId("stranger"),
        Make<FriendsSystem::ReadOnlyFriendshipEntry>(nullptr, "", FriendshipStatus::ESTABLISHED, true),
        false);
    EXPECT_EQ(List->Friendships().size(), 1u);
    ReceiveFriendship("bob", FriendshipStatus::REJECTED_REQUEST);
    EXPECT_THAT(events, ElementsAre("+bob", "-bob"));
    EXPECT_THAT(statuses, ElementsAre(FriendshipStatus::RECEIVED_REQUEST, FriendshipStatus::ESTABLISHED,
                              FriendshipStatus::REJECTED_REQUEST));
    subscription->Dispose();
    ReceiveFriendship("bob", FriendshipStatus::ESTABLISHED);
    EXPECT_EQ(statuses.size(), 3u);
    EXPECT_THAT(ShownToasts->Texts, ElementsAre("from bob"));
}

TEST_F(FriendServiceTest, AnEntryFollowsItsRecordUntilANewerOneReplacesIt) {
    const auto record =
        Make<FriendsSystem::WritableFriendshipEntry>(Make<ProfileSystem::ProxyUserProfile>(UserId("bob")));
    record->SetStatus(FriendshipStatus::SENT_REQUEST);
    List->UpdateFriendshipFromServer(UserId("bob"), record, false);
    const auto entry = (*List)[UserId("bob")];
    std::vector<std::string> events;
    entry->HashtagChanged().Subscribe([&](const std::string& hashtag) { events.push_back(hashtag); });
    entry->StatusChanged().Subscribe(
        [&](const FriendshipStatus& status) { events.push_back(ToText(status)); });
    entry->IsOnlineChanged().Subscribe([&](const bool& isOnline) { events.push_back(ToText(isOnline)); });
    record->SetHashtag("001");
    record->SetStatus(FriendshipStatus::ESTABLISHED);
    record->SetStatus(FriendshipStatus::ESTABLISHED);
    record->SetIsOnline(true);
    EXPECT_TRUE(entry->IsOnline());
    EXPECT_THAT(events, ElementsAre("001", ToText(FriendshipStatus::ESTABLISHED), ToText(true)));
    ReceiveFriendship("bob", FriendshipStatus::ESTABLISHED, true);
    record->SetHashtag("002");
    record->SetIsOnline(false);
    EXPECT_EQ(events.size(), 3u);
}

TEST_F(FriendServiceTest, TheListFollowsTheServerAndTheRoom) {
    Enter();
    const Other bob = Join("bob");
    Meet(bob);
    Await(List->Request("nobody", 7));
    Await(List->Request("bob", 1));
    const auto entry = (*List)[UserId("bob")];
    ASSERT_TRUE(entry);
    EXPECT_EQ(entry->Status(), FriendshipStatus::SENT_REQUEST);
    Server::Generated::FriendRequest accepting;
    accepting.set_frienduserid("me");
    Await(bob.Server->SendRoomRequest<Server::Generated::SingleFriendResponse>("acceptFr", accepting));
    TurnUntil([&] { return entry->Status() == FriendshipStatus::ESTABLISHED; });
    Await(List->Request(UserId("bob")));
    EXPECT_THAT(ShownToasts->Texts, ElementsAre("NoNameFound", "Success", "AlreadyFriends"));

    // The server has no friendship with Cleo, so it doesn't report that she leaves.
    const Other cleo = Join("cleo");
    Meet(cleo);
    ReceiveFriendship("cleo", FriendshipStatus::ESTABLISHED, true);
    std::vector<bool> online;
    (*List)[UserId("cleo")]->IsOnlineChanged().Subscribe(
        [&](const bool& isOnline) { online.push_back(isOnline); });
    cleo.Server->Disconnect();
    TurnUntil([&] { return !online.empty(); });
    EXPECT_THAT(online, ElementsAre(false));
    ReceiveFriendship("cleo", FriendshipStatus::ESTABLISHED, false);
    ReceiveFriendship("cleo", FriendshipStatus::ESTABLISHED, false);
    EXPECT_THAT(online, ElementsAre(false, false)) << "a record is news if the one before said otherwise";
    ReceiveFriendship("cleo", FriendshipStatus::REJECTED_REQUEST);

    ReceiveFriendship("bob", FriendshipStatus::ESTABLISHED, true);
    bob.Server->Disconnect();
    TurnUntil([&] { return !entry->IsOnline(); });
    Await(List->Reject(entry));
    EXPECT_THAT(List->Friendships(), IsEmpty());

    for (int i = 0; i < 100; ++i)
        ReceiveFriendship(("user " + std::to_string(i)).c_str(), FriendshipStatus::SENT_REQUEST);
    ShownToasts->Texts.clear();
    Await(List->Request(UserId("bob")));
    EXPECT_THAT(ShownToasts->Texts, ElementsAre("ListIsFull"));
    Await(List->Refresh());
    EXPECT_THAT(List->Friendships(), IsEmpty());
}

TEST_F(FriendServiceTest, ARequestIsAcceptedOnceHoweverOftenTheButtonIsPressed) {
    Enter();
    const Other bob = Join("bob");
    Meet(bob);
    Server::Generated::FriendRequest asking;
    asking.set_frienduserid("me");
    Await(bob.Server->SendRoomRequest<Server::Generated::SingleFriendResponse>("fa", asking));
    TurnUntil([&] { return (*List)[UserId("bob")] != nullptr; });
    const auto entry = (*List)[UserId("bob")];
    const Task<> accepting = List->Accept(entry);
    EXPECT_THROW(Await(List->Accept(entry)), CancelledError);
    Await(accepting);
    TurnUntil([&] { return List->IsFriend(UserId("bob")); });
    Await(List->Accept(entry));
    EXPECT_TRUE(List->IsFriend(UserId("bob")));
    Await(List->Reject(entry));
    TurnUntil([&] { return !List->IsFriend(UserId("bob")); });
}

TEST_F(FriendServiceTest, AFailedVisitKeepsTheConnection) {
    Enter();
    const auto connection = Controller->Connection();
    Await(List->TryVisitFriend(UserId("nobody"), "Nobody"));
    Server.OnRequest<Server::Generated::TeleportRequest, Server::Generated::TeleportResponse>(
        "tel", [](auto&, const auto&, auto&) {});
    Await(List->TryVisitFriend(UserId("bob"), "Bob"));
    EXPECT_THAT(ShownToasts->Texts, ElementsAre("to Nobody", "refused", "to Bob", "failed"));
    EXPECT_EQ(Controller->Connection(), connection);
}
