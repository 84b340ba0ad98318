#pragma once

#include "session/connection/AccountStrategies.h"

// Lets a player in without any account, as whoever the session says.
class KnownPlayer final : public Engine::Counted,
                          public Quenlow::Zimbary::Gameplay::Connection::IAccountStrategy {
    using Session = Engine::Ref<Quenlow::Zimbary::Gameplay::Connection::UserSession>;
    using Hurlon = Engine::Ref<Quenlow::Zimbary::Gameplay::Connection::Hurlon>;

public:
    explicit KnownPlayer(Session session)
        : _session(std::move(session)) {}

    // The user id is the token, too.
    explicit KnownPlayer(const std::string& userId)
        : KnownPlayer(Engine::Make<Quenlow::Zimbary::Gameplay::Connection::UserSession>(
              Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId(userId), "session", "auth", userId,
              "BR")) {}

    Engine::Task<Session> Create(Hurlon) override { return Engine::CompletedTask(_session); }

    Engine::Task<Session> SignIn(Hurlon) override { return Engine::CompletedTask(_session); }

private:
    const Session _session;
};
