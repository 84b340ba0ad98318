#include "hud/nameplates/Nameplate.h"

#include "engine/scene/Scene.h"
#include "foundation/settings/NamingPrefs.h"
#include "localization/TestTexts.h"
#include "player/PlayersTest.h"
#include "session/friends/ReadOnlyFriendshipEntry.h"
#include "social/friends/FriendService.h"
#include "support/ReplaceService.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/AvatarComponent.h"
#include "world/profile/ReadOnlyUserProfile.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Components::AvatarComponent;
using Entities::Components::NameplateComponent;
using FriendsSystem::FriendshipStatus;
using Player::Nameplate;
using ProfileSystem::RoleId;
using Server::DataStructures::UserId;
using Utils::ServiceLocator;
using Utils::PrefsHandlers::NamingPrefs;

namespace {

constexpr Color FriendColor(0, 1, 0), LocalColor(0, 0, 1), RemoteColor(1, 0, 0);

void BuildRoles(ProfileSystem::ListOfRoles& list) {
    const auto role = Make<ProfileSystem::Role>();
    role->_id = RoleId(3);
    role->_localizationKey = {"", "Baker"};
    list.Roles = {role};
}

}

class NameplateTest : public PlayersTest {
protected:
    NameplateTest() {
        ServiceLocator::Add(Friends);
        ReplaceService<FriendsSystem::IWriteHandle>(Friends);
    }

    // Adds the nameplate of an entity with an avatar.
    static Nameplate& AddPlate(const EntityId& id, const char* user) {
        SceneNode& root = NewNode("Player");
        SceneNode& node = root.AddChild("Plate");
        auto& plate = node.Add<Nameplate>();
        plate._friendColor._color = FriendColor;
        plate._localColor._color = LocalColor;
        plate._remoteColor._color = RemoteColor;
        plate._text = node.AddChild("Text").Add<WorldText>();
        plate._roleName = node.AddChild("Role").Add<WorldText>();
        plate._roleName->Node().SetActive(false);
        plate._arrow = node.AddChild("Arrow").Add<SpriteRenderer>();
        plate._positionAdjustments = node.AddChild("Holder");
        plate._listOfRoles = AssetOf(BuildRoles);
        Entities::Behaviours::EntityBehaviour::CreateOn(id, root, {Make<AvatarComponent>(UserId(user))})
            .Forget();
        return plate;
    }

    void SetProfileOf(const EntityId& id, const ProfileSystem::UserProfileValues& values) {
        const auto avatar = Entities->Get(id)->GetComponent<AvatarComponent>();
        avatar->SetProfile(Make<ProfileSystem::ReadOnlyUserProfile>(avatar->Profile()->UserId(), values));
    }

    const Ref<Friends::FriendService> Friends = Make<Friends::FriendService>(Controller, Players);
};

TEST_F(NameplateTest, TheSettingsDecideWhoseNamesAreShownUnlessTheyAreHidden) {
    Nameplate& other = AddPlate(EntityId("other"), "bob");
    Enter();
    auto hidden = std::optional(Entities->Get(EntityId("other"))->GetComponent<NameplateComponent>()->Hide());
    EXPECT_FALSE(other.Node().IsActive());
    hidden.reset();
    EXPECT_TRUE(other.Node().IsActive());
    EXPECT_FALSE(other.IsLocal());
    EXPECT_TRUE(other._text->Node().IsActive());
    EXPECT_EQ(other._text->Color(), RemoteColor);
    NamingPrefs::SetShowOwnName(true);
    NamingPrefs::SetShowOthersNames(false);
    EXPECT_FALSE(other._text->Node().IsActive() || other._arrow->Node().IsActive() ||
                 other._positionAdjustments->IsActive());
    NamingPrefs::SetShowOthersNames(true);
    EXPECT_TRUE(other._text->Node().IsActive());
}

TEST_F(NameplateTest, ItShowsNameRoleAndFriendship) {
    TestTexts::Use();
    const EntityId id("other");
    Nameplate& plate = AddPlate(id, "bob");
    Enter();
    SetProfileOf(id, {"Bob"});
    EXPECT_EQ(plate._text->Text(), "Bob");
    EXPECT_FALSE(plate._roleName->Node().IsActive());
    SetProfileOf(id, {.Nickname = "Bob", .TempName = "The baker", .Role = RoleId(3)});
    EXPECT_EQ(plate._text->Text(), "The baker");
    EXPECT_TRUE(plate._roleName->Text().ends_with("name=\"font_sprite-suitcase\" tint=1> Baker"));
    SetProfileOf(id, {.Nickname = "Bob", .Role = RoleId(9)});
    EXPECT_EQ(plate._text->Text(), "Bob");
    EXPECT_FALSE(plate._roleName->Node().IsActive());

    for (const auto& [status, color] : {std::pair(FriendshipStatus::ESTABLISHED, FriendColor),
             {FriendshipStatus::REJECTED_REQUEST, RemoteColor}}) {
        const auto profile =
            Make<ProfileSystem::ReadOnlyUserProfile>(UserId("bob"), ProfileSystem::UserProfileValues{"bob"});
        Friends->UpdateFriendshipFromServer(
            UserId("bob"), Make<FriendsSystem::ReadOnlyFriendshipEntry>(profile, "001", status, true), false);
        EXPECT_EQ(plate._text->Color(), color);
    }
}
