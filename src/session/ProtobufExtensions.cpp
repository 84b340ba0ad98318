/*
 * Translates wallets, vectors, looks, activities, inventories and profiles between protocol
 * messages and game values. The functions keep no state; larger conversions are built from smaller
 * ones, so a Dna relies on the colour functions and a transform on the vector one. Both kinds of
 * profile message pass through ValuesOf, which splits the nickname, before they become read-only
 * profiles.
 */
#include "session/ProtobufExtensions.h"

#include "protocol/MapField.h"
#include "world/profile/ReadOnlyUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::Server {

using namespace Engine;
using namespace DataStructures;
using namespace ProfileSystem;

namespace {

// Reads the fields that both messages about players have.
template <class M>
UserProfileValues ValuesOf(const M& message) {
    // There is at least one part, even for an empty nickname, so names[0] exists. "Ann#1234" gives
    // the nickname "Ann" and the hash "1234"; "Ann" gives an empty hash, and parts after the
    // second are dropped.
    const std::vector<std::string> names = ProtobufExtensions::GetNicknamePartsSeparately(message.nickname());
    UserProfileValues values;
    values.Nickname = names[0];
    values.NicknameHash = names.size() > 1 ? names[1] : "";
    for (const std::int32_t trait : message.traits())
        values.Traits.emplace_back(trait);
    values.Dna = ProtobufExtensions::ToValue(message.dna());
    // The items are copied out of the message, so the profile does not depend on the message's
    // lifetime.
    values.EquippedItems = std::make_shared<const std::vector<int>>(
        message.equippeditems().begin(), message.equippeditems().end());
    return values;
}

}

Generated::Money ProtobufExtensions::ToProtobuf(const WalletSystem::Money& money) {
    Generated::Money message;
    for (const auto& [currency, value] : money) {
        // The message owns the new entry; the reference lets the setters write into it in place.
        Generated::CurrencyEntry& entry = *message.add_values();
        entry.set_key(currency);
        entry.set_value(value);
    }
    return message;
}

Generated::Vector ProtobufExtensions::ToProtobuf(const Vector3& vector) {
    Generated::Vector message;
    message.set_x(vector.x);
    message.set_y(vector.y);
    message.set_z(vector.z);
    return message;
}

std::int32_t ProtobufExtensions::ToProtobuf(const Color32& color) {
    // Red 255, green 128 and blue 0 give 0xff8000. No other channel is sent, so ToColor cannot
    // restore one.
    return color.R << 16 | color.G << 8 | color.B;
}

Generated::Dna ProtobufExtensions::ToProtobuf(const Dna& dna) {
    Generated::Dna message;
    message.set_bodytype(dna.BodyType);
    message.set_skintone(ToProtobuf(dna.SkinTone));
    message.set_haircolor(ToProtobuf(dna.HairColor));
    return message;
}

Generated::TimedActivityId ProtobufExtensions::ToProtobuf(ActivityId self) {
    // Bartender is the one activity that both directions accept. A new activity must be added here
    // and in the matching ToValue.
    if (self != ActivityId::Bartender)
        throw ArgumentOutOfRangeError("self");
    return Generated::TimedActivityId::BARTENDER;
}

Generated::TransformData ProtobufExtensions::ToProtobuf(const Vector3& position, const Vector3& euler) {
    Generated::TransformData message;
    *message.mutable_pos() = ToProtobuf(position);
    *message.mutable_rot() = ToProtobuf(euler);
    return message;
}

Color32 ProtobufExtensions::ToColor(std::int32_t color) {
    // The shift comes before the mask, which cuts off the higher bits: 0xff8000 shifted by 8 is
    // 0xff80, and the mask leaves 0x80, which is 128.
    const auto channel = [&](int shift) { return static_cast<std::uint8_t>(color >> shift & 0xff); };
    return {channel(16), channel(8), channel(0)};
}

Dna ProtobufExtensions::ToValue(const Generated::Dna& dna) {
    return {dna.bodytype(), ToColor(dna.skintone()), ToColor(dna.haircolor())};
}

ActivityId ProtobufExtensions::ToValue(Generated::TimedActivityId self) {
    if (self != Generated::TimedActivityId::BARTENDER)
        throw ArgumentOutOfRangeError("self");
    return ActivityId::Bartender;
}

Inventory ProtobufExtensions::ToInventory(const Generated::Inventory& inventory) {
    return Inventory(ToOrderedMap(inventory.itemidtoquantity()));
}

Ref<IUserProfile> ProtobufExtensions::ToValue(const Generated::PublicProfile& profile, UserId userId) {
    return Make<ReadOnlyUserProfile>(std::move(userId), ValuesOf(profile));
}

Ref<IUserProfile> ProtobufExtensions::ToProfile(
    const Generated::UpdateAvatarResponse& avatar, UserId userId) {
    UserProfileValues values = ValuesOf(avatar);
    values.TempName = avatar.rolenickname();
    // The protocol sends -1 for no role; Role then keeps its default.
    if (avatar.role() != -1)
        values.Role = RoleId(avatar.role());
    return Make<ReadOnlyUserProfile>(std::move(userId), std::move(values));
}

std::vector<std::string> ProtobufExtensions::GetNicknamePartsSeparately(std::string_view nickname) {
    std::vector<std::string> parts;
    // Each round cuts off the text before the next "#". For "Ann#1234", end is 3, "Ann" is stored
    // and four characters are removed; "1234" has no "#", so it is stored whole and the loop ends.
    // "Ann#" gives "Ann" and an empty part.
    for (;;) {
        const std::size_t end = nickname.find('#');
        parts.emplace_back(nickname.substr(0, end));
        if (end == std::string_view::npos)
            return parts;
        nickname.remove_prefix(end + 1);
    }
}

}
