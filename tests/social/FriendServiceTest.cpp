#include "social/friends/FriendService.h"

#include "player/PlayersTest.h"
#include "protocol/teleport.pb.h"
#include "session/friends/FriendExceptions.h"
#include "session/friends/ReadOnlyFriendshipEntry.h"
#include "session/friends/WritableFriendshipEntry.h"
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
using Utils::ServiceLocator;

namespace {

class Toasts final : public Counted, public Friends::IFriendServiceToastObserver {
public:
    void OnFriendshipRequestResult(FriendshipRequestStatus status) override {
        Told.push_back(ToText(status));
    }

    void OnFriendshipInvitationReceived(const Ref<IFriendshipEntry>& entry) override {
        Told.push_back("from " + entry->Profile()->Nickname());
    }

    void OnTryingToTeleportToFriend(const std::string& nickname) override {
        Told.push_back("to " + nickname);
    }

    void OnTeleportingToFriendFailed(std::exception_ptr failure) override {
        try {
            std::rethrow_exception(failure);
        } catch (const Friends::Exceptions::TeleportToFriendException&) {
            Told.push_back("refused");
        } catch (const std::exception&) {
            Told.push_back("failed");
        }
    }

    std::vector<std::string> Told;
};

}

class FriendServiceTest : public PlayersTest {
protected:
    FriendServiceTest() {
        ServiceLocator::Remove<FriendsSystem::IWriteHandle>(Utils::AutoDispose::No);
        ServiceLocator::Add<FriendsSystem::IWriteHandle>(List);
        List->ToastObserver = *Seen;
    }

    void Tell(const char* user, FriendshipStatus status, bool isOnline = false, bool showToast = false) {
        const auto profile =
            Make<ProfileSystem::ReadOnlyUserProfile>(UserId(user), ProfileSystem::UserProfileValues{user});
        List->UpdateFriendshipFromServer(UserId(user),
            Make<FriendsSystem::ReadOnlyFriendshipEntry>(profile, "001", status, isOnline), showToast);
    }

    const Ref<FriendService> List = Make<FriendService>(Controller, Players);
    const Ref<Toasts> Seen = Make<Toasts>();
};

TEST_F(FriendServiceTest, AnEntryStaysTheSameAndTellsOnlyWhatIsNew) {
    std::vector<std::string> told;
    List->EntryAdded().Subscribe(
        [&](const auto& entry) { told.push_back("+" + entry->Profile()->Nickname()); });
    List->EntryRemoved().Subscribe(
        [&](const auto& entry) { told.push_back("-" + entry->Profile()->Nickname()); });
    std::vector<int> statuses;
    const auto subscription = List->SubscribeToStatus(
        UserId("bob"), [&](const FriendshipStatus& status) { statuses.push_back(status); });
    Tell("bob", FriendshipStatus::REJECTED_REQUEST);
    Tell("bob", FriendshipStatus::RECEIVED_REQUEST, false, true);
    const auto entry = (*List)[UserId("bob")];
    int online = 0;
    entry->IsOnlineChanged().Subscribe([&](const bool&) { ++online; });
    Tell("bob", FriendshipStatus::RECEIVED_REQUEST, false, true);
    Tell("bob", FriendshipStatus::ESTABLISHED, true);
    EXPECT_EQ((*List)[UserId("bob")], entry);
    EXPECT_TRUE(List->IsFriend(UserId("bob")));
    EXPECT_EQ(online, 1);
    List->UpdateFriendshipFromServer(UserId("stranger"),
        Make<FriendsSystem::ReadOnlyFriendshipEntry>(nullptr, "", FriendshipStatus::ESTABLISHED, true),
        false);
    EXPECT_EQ(List->Friendships().size(), 1u);
    Tell("bob", FriendshipStatus::REJECTED_REQUEST);
    EXPECT_THAT(told, ElementsAre("+bob", "-bob"));
    EXPECT_THAT(statuses, ElementsAre(FriendshipStatus::RECEIVED_REQUEST, FriendshipStatus::ESTABLISHED,
                              FriendshipStatus::REJECTED_REQUEST));
    subscription->Dispose();
    Tell("bob", FriendshipStatus::ESTABLISHED);
    EXPECT_EQ(statuses.size(), 3u);
    EXPECT_THAT(Seen->Told, ElementsAre("from bob"));
}

TEST_F(FriendServiceTest, AnEntryTellsWhatItsRecordTellsUntilThereIsANewerOne) {
    const auto record =
        Make<FriendsSystem::WritableFriendshipEntry>(Make<ProfileSystem::ProxyUserProfile>(UserId("bob")));
    record->SetStatus(FriendshipStatus::SENT_REQUEST);
    List->UpdateFriendshipFromServer(UserId("bob"), record, false);
    const auto entry = (*List)[UserId("bob")];
    std::vector<std::string> told;
    entry->HashtagChanged().Subscribe([&](const std::string& hashtag) { told.push_back(hashtag); });
    entry->StatusChanged().Subscribe([&](const FriendshipStatus& status) { told.push_back(ToText(status)); });
    entry->IsOnlineChanged().Subscribe([&](const bool& isOnline) { told.push_back(ToText(isOnline)); });
    record->SetHashtag("001");
    record->SetStatus(FriendshipStatus::ESTABLISHED);
    record->SetStatus(FriendshipStatus::ESTABLISHED);
    record->SetIsOnline(true);
    EXPECT_TRUE(entry->IsOnline());
    EXPECT_THAT(told, ElementsAre("001", ToText(FriendshipStatus::ESTABLISHED), ToText(true)));
    Tell("bob", FriendshipStatus::ESTABLISHED, true);
    record->SetHashtag("002");
    record->SetIsOnline(false);
    EXPECT_EQ(told.size(), 3u);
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
    EXPECT_THAT(Seen->Told, ElementsAre("NoNameFound", "Success", "AlreadyFriends"));

    // The server knows of no friendship with her, so it does not tell that she goes.
    const Other cleo = Join("cleo");
    Meet(cleo);
    Tell("cleo", FriendshipStatus::ESTABLISHED, true);
    std::vector<bool> online;
    (*List)[UserId("cleo")]->IsOnlineChanged().Subscribe(
        [&](const bool& isOnline) { online.push_back(isOnline); });
    cleo.Server->Disconnect();
    TurnUntil([&] { return !online.empty(); });
    EXPECT_THAT(online, ElementsAre(false));
    Tell("cleo", FriendshipStatus::ESTABLISHED, false);
    Tell("cleo", FriendshipStatus::ESTABLISHED, false);
    EXPECT_THAT(online, ElementsAre(false, false)) << "a record is news if the one before said otherwise";
    Tell("cleo", FriendshipStatus::REJECTED_REQUEST);

    Tell("bob", FriendshipStatus::ESTABLISHED, true);
    bob.Server->Disconnect();
    TurnUntil([&] { return !entry->IsOnline(); });
    Await(List->Reject(entry));
    EXPECT_THAT(List->Friendships(), IsEmpty());

    for (int i = 0; i < 100; ++i)
        Tell(("user " + std::to_string(i)).c_str(), FriendshipStatus::SENT_REQUEST);
    Seen->Told.clear();
    Await(List->Request(UserId("bob")));
    EXPECT_THAT(Seen->Told, IsEmpty());
    Await(List->Refresh());
    EXPECT_THAT(List->Friendships(), IsEmpty());
}

TEST_F(FriendServiceTest, AVisitThatCannotWorkKeepsTheConnection) {
    Enter();
    const auto connection = Controller->Connection();
    Await(List->TryVisitFriend(UserId("nobody"), "Nobody"));
    Server.OnRequest<Server::Generated::TeleportRequest, Server::Generated::TeleportResponse>(
        "tel", [](auto&, const auto&, auto&) {});
    Await(List->TryVisitFriend(UserId("bob"), "Bob"));
    EXPECT_THAT(Seen->Told, ElementsAre("to Nobody", "refused", "to Bob", "failed"));
    EXPECT_EQ(Controller->Connection(), connection);
}
