#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace LocalServer {

// A server says no, in words that its clients look at.
struct Refusal {
    int Status;
    const char* Code;
    const char* Description;
};

// Who plays on this machine, and how they sign in. All of it is kept in a file that only its owner can read,
// and which holds neither passwords nor tokens, only what tells whether one is right. For one thread at a
// time; what cannot be done throws a Refusal.
class Accounts {
public:
    // Goes on with the file, if there is one.
    explicit Accounts(std::filesystem::path file);

    // Lets an address be used to sign in. It belongs to nobody until it is linked or somebody signs in.
    void SignUp(const std::string& email, const std::string& password);

    // Lets the user sign in by an address: a new one, or one that belongs to nobody.
    void Link(const std::string& user, const std::string& email, const std::string& password);

    // The user behind the address.
    std::string SignIn(const std::string& email, const std::string& password);

    std::vector<std::string> EmailsOf(const std::string& user) const;

    // A token by which the user is known from now on.
    std::string AddToken(const std::string& user);
    std::optional<std::string> UserOf(const std::string& token) const;
    void RemoveToken(const std::string& token);

private:
    struct Identity {
        std::string Salt;
        std::string PasswordHash;
        std::string User;
    };

    Identity& Add(const std::string& email, const std::string& password);
    void Save() const;

    const std::filesystem::path _file;
    // By address, in lower case.
    std::map<std::string, Identity> _identities;
    // The users by their tokens' digests.
    std::map<std::string, std::string> _tokens;
};

// Something that nobody can guess.
std::string RandomText();

}
