#pragma once

#include "protocol/friends.pb.h"
#include "protocol/inventory.pb.h"
#include "protocol/profile.pb.h"

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace LocalServer {

namespace Protocol = com::quenlow::zimbary::serialization::protobuf;

// An amount of the game's money, with each currency.
Protocol::Money MoneyOf(int gems, int coins);

// A server of somebody's own.
struct PrivateServer {
    // What a server looks like until its owner chooses something else.
    static constexpr int FirstTheme = 800001;

    std::string Id;
    // The user id.
    std::string Owner;
    std::string Name;
    int Theme = FirstTheme;
    bool IsOnline = true;
    // Whether everybody else is invited, until he has answered.
    bool IsOpen = false;
    // User ids, in the order in which they came. The owner is in neither list.
    std::vector<std::string> Members;
    std::vector<std::string> Invited;
    std::vector<std::string> Answered;
};

// What the game server knows of an account, for good.
struct Profile {
    // Absent until the player has made his avatar.
    std::optional<Protocol::PublicProfile> Public;
    int Role = -1;
    std::string RoleNickname;
    std::map<int, int> Items;
    int Gems = 200;
    int Coins = 0;
    // The points that he has collected on the zombie hunt.
    int HuntProgress = 0;
    bool HasAgreed = false;
    // From this player's side.
    std::map<std::string, Protocol::FriendshipStatus> Friends;
    std::optional<PrivateServer> Server;

    Protocol::Inventory Inventory() const;
};

// All accounts' profiles, by user id, in a file that only its owner can read.
class Profiles {
public:
    // Goes on with the file, if there is one. Without a path they are forgotten in the end.
    explicit Profiles(std::filesystem::path file);

    ~Profiles() { Save(); }

    Profiles(const Profiles&) = delete;
    Profiles& operator=(const Profiles&) = delete;

    // The caller may change it at once, but not after the next Save.
    Profile& Of(const std::string& userId) {
        _mayHaveChanged = true;
        return _profiles[userId];
    }

    bool Knows(const std::string& userId) const { return _profiles.contains(userId); }

    // All private servers. They may be changed like profiles.
    std::vector<PrivateServer*> Servers();

    // The user with this nickname and hash, or an empty text.
    std::string FindByName(const std::string& hashedName) const;

    // A number that nobody of this nickname has, in three digits or more.
    std::string FreeHash(const std::string& nickname) const;

    // Writes what has changed since the last time. Play goes on if that fails.
    void Save();

private:
    const std::filesystem::path _file;
    std::map<std::string, Profile> _profiles;
    bool _mayHaveChanged = false;
    std::string _saved;
};

}
