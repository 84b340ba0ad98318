#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace LocalServer {

// An error reply of a server: its HTTP status, and the code and description that clients read.
struct Refusal {
    int Status;
    const char* Code;
    const char* Description;
};

// The accounts of the players on this machine, and how they sign in. They are kept in a file that only its
// owner can read, with hashes instead of passwords and tokens. Not thread-safe. Functions that fail throw a
// Refusal.
class Accounts {
public:
    // Loads the file if it exists.
    explicit Accounts(std::filesystem::path file);

    // Registers an address. It belongs to no user until it is linked or somebody signs in with it.
    void SignUp(const std::string& email, const std::string& password);

    // Lets the user sign in with an address: a new one, or a registered one that belongs to no user.
    void Link(const std::string& user, const std::string& email, const std::string& password);

    // Returns the user whom the address belongs to.
    std::string SignIn(const std::string& email, const std::string& password);

    std::vector<std::string> EmailsOf(const std::string& user) const;

    // Creates a token that identifies the user until it is removed.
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
    // Identities by email address, in lower case.
    std::map<std::string, Identity> _identities;
    // User ids by the digests of their tokens.
    std::map<std::string, std::string> _tokens;
};

// A random text for ids, salts and tokens, which cannot be guessed.
std::string RandomText();

}
