#pragma once

#include "protocol/activity.pb.h"
#include "protocol/common.pb.h"
#include "protocol/entity.pb.h"
#include "protocol/inventory.pb.h"
#include "protocol/profile.pb.h"
#include "world/activity/ActivityId.h"
#include "world/profile/Inventory.h"
#include "world/profile/IUserProfile.h"
#include "world/wallet/Money.h"

namespace Quenlow::Zimbary::Gameplay::Server {

// Converts between the values of the protocol and those of the game. The protocol has colours as 24 bits of
// red, green and blue.
class ProtobufExtensions {
public:
    ProtobufExtensions() = delete;

    static Generated::Money ToProtobuf(const WalletSystem::Money& money);
    static Generated::Vector ToProtobuf(const Engine::Vector3& vector);
    static std::int32_t ToProtobuf(const Engine::Color32& color);
    static Generated::Dna ToProtobuf(const ProfileSystem::Dna& dna);
    // Throws ArgumentOutOfRangeError for an activity that the protocol does not know.
    static Generated::TimedActivityId ToProtobuf(DataStructures::ActivityId self);
    static Generated::TransformData ToProtobuf(const Engine::Vector3& position, const Engine::Vector3& euler);

    static WalletSystem::Money ToValue(const Generated::Money& money) { return WalletSystem::Money(money); }

    static Engine::Vector3 ToValue(const Generated::Vector& vector) {
        return {vector.x(), vector.y(), vector.z()};
    }

    static Engine::Color32 ToColor(std::int32_t color);
    static ProfileSystem::Dna ToValue(const Generated::Dna& dna);
    // Throws ArgumentOutOfRangeError for an activity that the game does not know.
    static DataStructures::ActivityId ToValue(Generated::TimedActivityId self);
    static ProfileSystem::Inventory ToInventory(const Generated::Inventory& inventory);

    static Engine::Ref<ProfileSystem::IUserProfile> ToValue(
        const Generated::PublicProfile& profile, DataStructures::UserId userId);
    static Engine::Ref<ProfileSystem::IUserProfile> ToProfile(
        const Generated::UpdateAvatarResponse& avatar, DataStructures::UserId userId);

    // The parts of a full nickname, which are separated by "#".
    static std::vector<std::string> GetNicknamePartsSeparately(std::string_view nickname);
};

}
