#pragma once

#include "localserver/Rooms.h"
#include "protocol/entity.pb.h"

namespace LocalServer {

// The players' looks, gestures and health. Others see a player as soon as he has made his avatar.
class Avatars {
public:
    static constexpr double FullHealth = 100;

    explicit Avatars(Rooms& rooms);

    // The check returns why a nickname is refused, as a key of the game's texts, or an empty text.
    void SetNicknameCheck(std::function<std::string(const std::string& nickname)> check) {
        _checkNickname = std::move(check);
    }

    // Also sends the new health to everybody in the room.
    static void SetHealth(Player& player, const Room& room, double health);

private:
    void HandleNames();
    void HandleLooks();
    void HandleHealth();

    // Shows the player and the others in his room to each other.
    void Introduce(const Player& player) const;
    Protocol::UpdateAvatarResponse AvatarOf(const Player& player) const;
    Protocol::AvatarJoinedResponse JoinedOf(const Player& player) const;

    Rooms& _rooms;
    std::function<std::string(const std::string&)> _checkNickname = [](const std::string&) { return ""; };
};

}
