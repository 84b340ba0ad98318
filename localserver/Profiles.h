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

// Money with these amounts.
Protocol::Money MoneyOf(int gems, int coins);

// A player's private server.
struct PrivateServer {
    // The theme until the owner chooses another one.
    static constexpr int DefaultTheme = 800001;

    std::string Id;
    // The owner's user id.
    std::string Owner;
    std::string Name;
    int Theme = DefaultTheme;
    bool IsOnline = true;
    // Whether every other user is invited until he has answered.
    bool IsOpen = false;
    // User ids in the order in which they were added. The owner is in none of the lists.
    std::vector<std::string> Members;
    std::vector<std::string> Invited;
    std::vector<std::string> Answered;
};

// A player's house, as he will find it when he returns.
struct House {
    // The id of the plot's slot.
    std::string Plot;
    int Item = 0;
    int Color = 0;
    // The item of its music. None if the player has never chosen any.
    std::optional<int> Audio;
    bool IsLocked = false;
};

// What the game server stores of an account.
struct Profile {
    // Absent until the player has made his avatar.
    std::optional<Protocol::PublicProfile> Public;
    int Role = -1;
    std::string RoleNickname;
    std::map<int, int> Items;
    int Gems = 200;
    int Coins = 0;
    // The day on which he last took free gems, as the shop counts days.
    int FreeGemsDay = 0;
    // The points that the player has collected by hunting zombies.
    int HuntProgress = 0;
    bool HasAgreedToTerms = false;
    // The status of each friendship from this player's side, by the other's user id.
    std::map<std::string, Protocol::FriendshipStatus> Friends;
    std::optional<PrivateServer> Server;
    // By the id of the private server that they stand on. All public squares share the empty id.
    std::map<std::string, House> Houses;
    // The records that the player has set by hunting zombies, by the same ids.
    std::map<std::string, int> HuntRecords;

    Protocol::Inventory Inventory() const;
};

// The profiles of all accounts by user id, kept in a file that only its owner can read.
class Profiles {
public:
    // Loads the file if it exists. Without a path, nothing is saved.
    explicit Profiles(std::filesystem::path file);

    ~Profiles() { Save(); }

    Profiles(const Profiles&) = delete;
    Profiles& operator=(const Profiles&) = delete;

    // The user's profile, which is created if there is none. It may be changed until the next Save.
    Profile& Of(const std::string& userId) {
        _mayHaveChanged = true;
        return _profiles[userId];
    }

    bool Knows(const std::string& userId) const { return _profiles.contains(userId); }

    // All private servers. They may be changed until the next Save.
    std::vector<PrivateServer*> Servers();

    // The id of the user who holds the hunt's record on this private server, or an empty text.
    std::string FindChampion(const std::string& server) const;

    // The id of the user with this nickname and number, or an empty text.
    std::string FindByName(const std::string& hashedName) const;

    // A number that no user of this nickname has, with three digits or more.
    std::string FreeHash(const std::string& nickname) const;

    // Writes the file if anything has changed. If that fails, the error is only logged.
    void Save();

private:
    const std::filesystem::path _file;
    std::map<std::string, Profile> _profiles;
    bool _mayHaveChanged = false;
    std::string _saved;
};

}
