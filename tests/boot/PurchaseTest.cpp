#include "boot/GameTest.h"
#include "protocol/purchase.pb.h"
#include "session/connection/UserSession.h"
#include "session/purchases/PurchaseService.h"
#include "store/cells/StoreCellView.h"
#include "store/screens/StoreHelper.h"
#include "ui/popups/WaitingPopup.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Store::ContentPassStore::StoreHelper;
using Store::ContentPassStore::ScrollView::StoreCellView;

// A player in the world, on a game server that the test controls.
class PurchaseTest : public GameTest {
protected:
    PurchaseTest() {
        World.SetIdentification(
            [this](const std::string& token) { return Accounts.UserOf(token).value_or(""); });
        Content::ServerAddresses addresses = Addresses();
        addresses.Accounts = Accounts.Url();
        addresses.Lobby = Lobby.Url();
        Content::UseServers(addresses);
        Begin();
        Enter("Robin");
        Await(StoreHelper::WaitUntilReady(), SecondsPerFrame);
    }

    // Opens a popup with the offer, clicks the offer, and waits for the question.
    void RequestOffer(const std::string& offer) {
        ClickOffer(offer);
        WaitForScreen("Message");
    }

    void ClickOffer(const std::string& offer) {
        StoreHelper::ShowContextualHardCurrencyOfferPopup(
            StoreHelper::Origin::World, offer, [this] { ++Successes; });
        TurnUntil([] { return FrontScreen() == "Offer" && FindAny<StoreCellView>(); }, SecondsPerFrame);
        Turn(0.1, 5);
        Click(*FindAny<StoreCellView>());
    }

    static std::string Message() { return TextOf("Plate", "Title"); }

    // Whether the player has to wait for the server.
    static bool IsWaiting() { return static_cast<bool>(FindAny<WaitingPopup::WaitingPopup>()); }

    static const ProfileSystem::PrivateProfile& Own() {
        return *ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile();
    }

    static int Gems() { return Own().Wallet()[WalletSystem::Currency::HardCurrency]; }

    LocalServer::AccountsServer Accounts{DataFolder() + "/accounts.json", Servers.Application()};
    LocalServer::GameServer GameServer;
    LocalServer::GameWorld World{GameServer, {}, &LocalTime};
    const LocalServer::LobbyServer Lobby{
        Accounts, "1.0.0", {.TcpPort = GameServer.TcpPort(), .UdpPort = GameServer.UdpPort()}};
    int Successes = 0;
};

TEST_F(PurchaseTest, AnOfferIsBoughtOnceEvenIfItIsConfirmedTwice) {
    RequestOffer("gems-free");
    const Handle<SceneNode> yes = Find("Continue");
    // Both clicks arrive before the question has closed.
    Click(*yes->Get<TweenButton>());
    Click(*yes->Get<TweenButton>());
    TurnUntil([this] { return Successes > 0 && Message() == "Thank you!"; }, SecondsPerFrame);
    Turn(0.1, 20);
    EXPECT_EQ(Successes, 1);
    EXPECT_EQ(Gems(), 300);
    EXPECT_FALSE(IsWaiting());
    Press("Continue");
    WaitForScreen("Offer");

    // Items that the player owns are not offered.
    Press("Close");
    WaitForScreen("HUD");
    RequestOffer("crown");
    Press("Continue");
    TurnUntil([this] { return Successes == 2 && Message() == "Thank you!"; }, SecondsPerFrame);
    Press("Continue");
    WaitForScreen("HUD");
    EXPECT_FALSE(StoreHelper::OfferIsAvailable("crown"));
}

TEST_F(PurchaseTest, TheQuestionClosesEvenIfItIsAnsweredWhileItOpens) {
    ClickOffer("gems-free");
    Press("Continue");
    TurnUntil([this] { return Successes > 0 && Message() == "Thank you!"; }, SecondsPerFrame);
    Turn(0.1, 5);
    Press("Continue");
    WaitForScreen("Offer");
    EXPECT_EQ(Gems(), 300);

    // The second bag of the day.
    Click(*FindAny<StoreCellView>());
    TurnUntil([] { return CanPress("Continue"); }, SecondsPerFrame);
    PressNow(*Find("Continue"));
    TurnUntil([] { return Message() == "Until tomorrow"; }, SecondsPerFrame);
    EXPECT_EQ(Gems(), 300);
}

TEST_F(PurchaseTest, ARefusalChangesNothing) {
    // The server knows that the player has too few gems.
    GameServer.Locked([this] { World.Profiles().Of(Controller().Session()->UserId.ToString()).Gems = 10; });
    RequestOffer("crown");
    Press("Continue");
    TurnUntil([] { return Message() == "That didn't work"; }, SecondsPerFrame);
    Turn(0.1, 5);
    EXPECT_FALSE(IsWaiting());
    EXPECT_EQ(Gems(), 200);
    Press("Continue");
    WaitForScreen("Offer");
    EXPECT_EQ(Successes, 0);

    // Free gems may be refused for other reasons than that he has already had them.
    GameServer.OnRequest<Server::Generated::TryToPurchaseRequest, Server::Generated::TryToPurchaseResponse>(
        "pi", [](const auto&, const auto&, auto& reply) {
            reply.mutable_header()->set_errormessage("UNKNOWN_OFFER");
        });
    Press("Close");
    WaitForScreen("HUD");
    RequestOffer("gems-free");
    Press("Continue");
    TurnUntil([] { return Message() == "That didn't work"; }, SecondsPerFrame);
}

TEST_F(PurchaseTest, APurchaseStopsWaitingForASilentServer) {
    int requests = 0;
    GameServer.On("pi", [&](const LocalServer::ReceivedEvent&) { ++requests; });
    RequestOffer("crown");
    Press("Continue");
    TurnUntil([] { return IsWaiting(); }, SecondsPerFrame);
    const double beginning = Clock::RealTime();
    TurnUntil([] { return !IsWaiting(); }, 0.1);
    EXPECT_NEAR(Clock::RealTime() - beginning, 10, 1);
    WaitForScreen("Offer");

    // The purchase may have succeeded, so it is not requested again.
    Click(*FindAny<StoreCellView>());
    Turn(0.1, 10);
    EXPECT_EQ(FrontScreen(), "Offer");
    EXPECT_EQ(GameServer.Locked([&] { return requests; }), 1);
}

TEST_F(PurchaseTest, APlayerWithTooFewGemsIsLedToTheirOffers) {
    GameServer.Locked([this] { World.Profiles().Of(Controller().Session()->UserId.ToString()).Gems = 10; });
    ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile()->SetWallet(
        WalletSystem::Money(WalletSystem::Currency::HardCurrency, 10));
    RequestOffer("crown");
    EXPECT_EQ(Message(), "Not enough gems");
    Press("Continue");
    WaitForScreen("Store");
    EXPECT_TRUE(Find("StoreGems")->Get<TweenButton>()->Selected());
}

}
