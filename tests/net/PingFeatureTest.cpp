#include "net/transport/PingFeature.h"

#include "net/NetTest.h"

namespace {

using namespace Gravelwing;
using namespace std::chrono_literals;
using Engine::LogLevel;
using Engine::Ref;
using Multiplayer::Scripts::Server::GravelwingFeatures::PingFeature;

// The server records the pings, and answers only when the test says so. Most frames last as long as the
// interval between two pings.
class PingFeatureTest : public NetTest {
protected:
    PingFeatureTest() {
        Server.SetPingHandler([this](LocalServer::User&) { Received.Write("ping"); });
    }

    void Install(Delivery delivery = Delivery::Reliable, std::optional<int> udpPort = {}) {
        Client = Engine::Make<GravelwingClient>("127.0.0.1", Server.TcpPort(), udpPort);
        Ping = PingFeature::Install(Client, 1000ms, 8s, delivery);
        Client->OnConnected([this](GravelwingClient&) { Reports.Write("connected"); });
        Client->OnDisconnected([this](GravelwingClient&) { Reports.Write("disconnected"); });
        Client->OnPong([this] { Reports.Write("pong"); });
    }

    void Connect() {
        Client->Connect();
        Await(Reports, 1);
    }

    void Answer() {
        const std::size_t reports = Reports.Entries().size();
        Server.UserOf(Client->PlayerId().value()).Send(LocalServer::Wire::Pong());
        Await(Reports, reports + 1);
    }

    void ExpectPings(std::size_t count) { EXPECT_EQ(Await(Received, count).size(), count); }

    void SetFocus(bool hasFocus) {
        Game.ReportFocus(hasFocus);
        Turn();
    }

    Ref<GravelwingClient> Client;
    Ref<PingFeature> Ping;
};

TEST_F(PingFeatureTest, EachAnsweredPingIsASampleOfTheRoundTrip) {
    Install();
    Connect();
    EXPECT_EQ(Ping->rttMs(), 0);
    Turn(1);
    ExpectPings(1);
    Turn(0.05);
    Answer();
    EXPECT_NEAR(Ping->rttMs(), 50, 0.001);

    Turn(1);
    ExpectPings(2);
    Turn(0.1);
    Answer();
    EXPECT_NEAR(Ping->rttMs(), 67.5, 0.001);
}

TEST_F(PingFeatureTest, AnUnansweredPingHoldsBackTheNext) {
    Install();
    Connect();
    Turn(1, 5);
    ExpectPings(1);
    Answer();
    Turn(1);
    ExpectPings(2);
}

// A ping that was refused before the handshake will never be answered, so it must not be waited for.
TEST_F(PingFeatureTest, BeforeTheHandshakeEachIntervalTriesAgain) {
    Install();
    SetFocus(false);
    SetFocus(true);
    Turn(1, 2);
    EXPECT_EQ(
        std::ranges::count(Logged(LogLevel::Warning), "User not connected to server, ignoring ping"), 2);
    Connect();
    Turn(1);
    ExpectPings(1);
}

TEST_F(PingFeatureTest, PausesWithoutTheFocusAndThenMeasuresTheSilenceAnew) {
    Install();
    Journal timeouts;
    Ping->SetConnectionTimeoutCallback([&] { timeouts.Write("timeout"); });
    Connect();
    Turn(1, 8);
    SetFocus(false);
    Turn(1, 100);
    EXPECT_TRUE(timeouts.Entries().empty());
    SetFocus(true);
    Turn(1, 8);
    EXPECT_TRUE(timeouts.Entries().empty()) << "the silence is measured anew";
    Turn(1, 2);
    EXPECT_EQ(timeouts.Entries().size(), 2u) << "each interval reports it again";
    ExpectPings(2); // one for each start
}

TEST_F(PingFeatureTest, ADisconnectionEndsIt) {
    Install();
    Connect();
    Ping->SetConnectionTimeoutCallback([] { FAIL(); });
    Server.UserOf(*Client->PlayerId()).Disconnect();
    TurnUntil([&] { return Reports.Entries().size() == 2; });
    SetFocus(false);
    SetFocus(true);
    Turn(1, 20);
    EXPECT_TRUE(Received.Entries().empty());
    EXPECT_FALSE(HasLogged(LogLevel::Warning, "ignoring ping"));
}

// Unreliable pings are sent at each interval. If there is no answer, reliable ones are added after a quarter,
// a half and three quarters of the longest silence.
TEST_F(PingFeatureTest, UnreliablePingsAreBackedByAFewReliableOnes) {
    Install(Delivery::Unreliable, Server.UdpPort());
    Connect();
    Turn(1, 2);
    ExpectPings(2);
    Turn(1);
    ExpectPings(4);
    Turn(1);
    ExpectPings(5);
    Turn(1);
    ExpectPings(7);
    Turn(1, 10);
    ExpectPings(18);
}

}
