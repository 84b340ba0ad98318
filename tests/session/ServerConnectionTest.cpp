#include "session/WorldServerTest.h"

#include "session/features/EntityFeature.h"
#include "session/features/GestureFeature.h"
#include "session/features/ProfileFeature.h"
#include "world/entities/components/SlotComponent.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Quenlow::Zimbary::Gameplay::Entities;
using namespace Components;
using WalletSystem::Currency;

class ServerConnectionTest : public WorldServerTest {};

TEST_F(ServerConnectionTest, ANewPlayerEntersTheRoomOnceHeHasAnAvatar) {
    const Client ana = MakeClient("ana");
    std::vector<bool> hadProfile;
    const Task<> connecting = ana.Controller->Connect(NewServer());
    ana.Server().OnLoggedIn(
        [&](const Server::Generated::LoginResponse& login) { hadProfile.push_back(login.has_profile()); });
    Await(connecting);
    ana.Server().OnLoggedIn(
        [&](const Server::Generated::LoginResponse& login) { hadProfile.push_back(login.has_profile()); });
    EXPECT_EQ(hadProfile, (std::vector{false, false})) << "a late handler is called at once";
    EXPECT_FALSE(ana.Players->Local);

    Await(ana.Server().Profile->CreateInitialProfile({.BodyType = 0.5f}, {1, 2}, "Ana"));
    TurnUntil([&] {
        return ana.Players->Local && ana.Find<AvatarComponent>(AvatarOf("ana"))->Profile()->EquippedItems();
    });
    const auto profile = ana.Find<AvatarComponent>(AvatarOf("ana"))->Profile();
    EXPECT_EQ(profile->Nickname(), "Ana");
    EXPECT_EQ(profile->NicknameHash(), "001");
    EXPECT_EQ(*profile->EquippedItems(), (std::vector{1, 2}));
    EXPECT_EQ(ana.Own->Profile()->Wallet()[Currency::HardCurrency], 200);
}

TEST_F(ServerConnectionTest, OtherPlayersGetAPlayersChanges) {
    const Client ana = Enter("ana");
    const Client bob = Enter("bob");
    TurnUntil([&] {
        return ana.Find<AvatarComponent>(AvatarOf("bob")) && bob.Find<AvatarComponent>(AvatarOf("ana"));
    });

    TransformComponent pose;
    ana.Server().Gesture->SendGestureUpdate(200'001);
    ana.Server().Entity->SendSlotUpdate(EntityId("bench"), AvatarOf("ana"), true, "");
    ana.Server().Entity->SendCustomizationUpdate({7}, {.BodyType = 1});
    const auto isThere = [&](const Client& client) {
        const auto avatar = client.Find<AvatarComponent>(AvatarOf("ana"));
        return avatar && avatar->Profile()->EquippedItems() &&
               *avatar->Profile()->EquippedItems() == std::vector{7} &&
               client.Find<GestureComponent>(AvatarOf("ana"))->CurrentGesture() == 200'001 &&
               client.Find<OccupantComponent>(AvatarOf("ana"))->Vessel() == EntityId("bench");
    };
    TurnUntil([&] { return isThere(ana) && isThere(bob); });

    const Client carla = Enter("carla");
    TurnUntil([&] { return isThere(carla); });

    Await(ana.Controller->Disconnect());
    TurnUntil(
        [&] { return !bob.Entities->TryGet(AvatarOf("ana")) && !carla.Entities->TryGet(AvatarOf("ana")); });
}
