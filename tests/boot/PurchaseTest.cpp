#include "boot/GameTest.h"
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

// A player in the world, on a game server that does as the test wants.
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

    // Opens a popup with the offer, and asks for it.
    void Ask(const std::string& offer) {
        StoreHelper::ShowContextualHardCurrencyOfferPopup(
            StoreHelper::Origin::World, offer, [this] { ++Successes; });
        TurnUntil([] { return Seen() == "Offer" && FindAny<StoreCellView>(); }, SecondsPerFrame);
        Turn(0.1, 5);
        Click(*FindAny<StoreCellView>());
        ComeTo("Message");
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

TEST_F(PurchaseTest, BuysOnceHoweverOftenThePlayerSaysYes) {
    Ask("gems-free");
    const Handle<SceneNode> yes = Find("Continue");
    // Both come before the question has gone.
    Click(*yes->Get<TweenButton>());
    Click(*yes->Get<TweenButton>());
    TurnUntil([this] { return Successes > 0 && Message() == "Thank you!"; }, SecondsPerFrame);
    Turn(0.1, 20);
    EXPECT_EQ(Successes, 1);
    EXPECT_EQ(Gems(), 300);
    EXPECT_FALSE(IsWaiting());
    Press("Continue");
    ComeTo("Offer");

    // What is the player's now is no longer offered.
    Press("Close");
    ComeTo("HUD");
    Ask("crown");
    Press("Continue");
    TurnUntil([this] { return Successes == 2 && Message() == "Thank you!"; }, SecondsPerFrame);
    Press("Continue");
    ComeTo("HUD");
    EXPECT_FALSE(StoreHelper::OfferIsAvailable("crown"));
}

TEST_F(PurchaseTest, ARefusalChangesNothing) {
    // Too dear, as the server sees it.
    GameServer.Locked([this] { World.Profiles().Of(Controller().Session()->UserId.ToString()).Gems = 10; });
    Ask("crown");
    Press("Continue");
    TurnUntil([] { return Message() == "That didn't work"; }, SecondsPerFrame);
    Turn(0.1, 5);
    EXPECT_FALSE(IsWaiting());
    EXPECT_EQ(Gems(), 200);
    Press("Continue");
    ComeTo("Offer");
    EXPECT_EQ(Successes, 0);
}

TEST_F(PurchaseTest, NobodyWaitsForEverForAServerThatFallsSilent) {
    int requests = 0;
    GameServer.On("pi", [&](const LocalServer::ReceivedEvent&) { ++requests; });
    Ask("crown");
    Press("Continue");
    TurnUntil([] { return IsWaiting(); }, SecondsPerFrame);
    const double beginning = Clock::RealTime();
    TurnUntil([] { return !IsWaiting(); }, 0.1);
    EXPECT_NEAR(Clock::RealTime() - beginning, 10, 1);
    ComeTo("Offer");

    // It may have been paid.
    Click(*FindAny<StoreCellView>());
    Turn(0.1, 10);
    EXPECT_EQ(Seen(), "Offer");
    EXPECT_EQ(GameServer.Locked([&] { return requests; }), 1);
}

TEST_F(PurchaseTest, WhoHasTooFewGemsIsLedToMore) {
    GameServer.Locked([this] { World.Profiles().Of(Controller().Session()->UserId.ToString()).Gems = 10; });
    ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile()->SetWallet(
        WalletSystem::Money(WalletSystem::Currency::HardCurrency, 10));
    Ask("crown");
    EXPECT_EQ(Message(), "Not enough gems");
    Press("Continue");
    ComeTo("Store");
    EXPECT_TRUE(Find("StoreGems")->Get<TweenButton>()->Selected());
}

}
