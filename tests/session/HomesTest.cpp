#include "localserver/PrivateServers.h"

#include "session/connection/UserSession.h"
#include "session/features/EntityFeature.h"
#include "session/features/HouseFeature.h"
#include "session/features/PrivateServerFeature.h"
#include "session/WorldServerTest.h"

#include <fmt/format.h>

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::EntityId;

// Players who build houses, leave and come back.
class HomesTest : public WorldServerTest {
protected:
    static constexpr int Cottage = 500'001;
    static constexpr int Villa = 500'004;

    // The plot, item, colour, music and lock of the player's house, or an empty text.
    std::string HouseOf(const std::string& user) {
        return Server.Locked([&]() -> std::string {
            const LocalServer::Player* const player = World.PrivateServers().World().Find(user);
            if (!player)
                return "";
            for (const auto& [plot, house] : player->Room->Slots) {
                const auto found = player->Room->Entities.find(house);
                if (found == player->Room->Entities.end() || found->second.Owner != user)
                    continue;
                const LocalServer::WorldEntity& entity = found->second;
                return fmt::format("{} {} {:x} {} {}", plot, *entity.Item, *entity.Color,
                    entity.Audio.value_or(0), entity.IsLocked.value_or(false));
            }
            return "";
        });
    }

    static std::string UserOf(const Client& client) {
        return client.Controller->Session()->UserId.ToString();
    }

    void Build(const Client& client, int item, const char* plot) {
        client.Server().Housing->SendSpawnHouse({0x12, 0x34, 0x56}, item, EntityId(plot));
        TurnUntil([&] { return HouseOf(UserOf(client)).starts_with(plot); });
    }

    void Leave(const Client& client) {
        const std::string user = UserOf(client);
        Await(client.Controller->Disconnect());
        TurnUntil([&] { return Server.Locked([&] { return !World.PrivateServers().World().Find(user); }); });
    }

    // Logs in to a private server, or to the public one for an empty id.
    Client EnterServer(const std::string& user, const std::string& server) {
        EXPECT_EQ(Server.Locked([&] { return World.PrivateServers().SetDestination(user, server); }), "");
        return Enter(user);
    }
};

TEST_F(HomesTest, AHouseComesBackWithItsOwnerOnceItsPlotIsFree) {
    const Client ana = Enter("ana");
    Build(ana, Cottage, "plot-1");
    const EntityId house("entity-1-");
    ana.Server().Entity->SendLockUpdate(house, true);
    ana.Server().Entity->SendColorUpdate(house, {255, 0, 0});
    ana.Server().Entity->SendAudioSourceUpdate(house, 700'002, "");
    TurnUntil([&] { return HouseOf("ana") == "plot-1 500001 ff0000 700002 true"; });
    Leave(ana);
    EXPECT_FALSE(World.HasEntity("entity-1-"));

    const Client ben = Enter("ben");
    Build(ben, Villa, "plot-1");
    const Client guest = Enter("ana");
    EXPECT_EQ(HouseOf("ana"), "");
    Leave(guest);
    Leave(ben);
    const Client again = Enter("ana");
    EXPECT_EQ(HouseOf("ana"), "plot-1 500001 ff0000 700002 true");

    again.Server().Housing->SendDestroyHouse(EntityId("entity-3-"));
    TurnUntil([&] { return HouseOf("ana").empty(); });
    Leave(again);
    Enter("ana");
    EXPECT_EQ(HouseOf("ana"), "") << "She has pulled it down.";
}

TEST_F(HomesTest, EachPrivateServerHasAHouseOfItsOwn) {
    Client ana = Enter("ana");
    Build(ana, Cottage, "plot-1");
    const std::string home = Await(ana.Server().PrivateServer->CreatePrivateServer("Home")).ServerId;
    Leave(ana);
    ana = EnterServer("ana", home);
    EXPECT_EQ(HouseOf("ana"), "");
    Build(ana, Villa, "plot-2");
    Leave(ana);
    ana = EnterServer("ana", "");
    EXPECT_EQ(HouseOf("ana"), "plot-1 500001 123456 0 false");
    Leave(ana);

    World.SetDestination("ana", LocalServer::Rooms::OtherSquare);
    ana = Enter("ana");
    EXPECT_EQ(HouseOf("ana"), "plot-1 500001 123456 0 false") << "All public squares are one.";
    Leave(ana);
    EnterServer("ana", home);
    EXPECT_EQ(HouseOf("ana"), "plot-2 500004 123456 0 false");
}

}
