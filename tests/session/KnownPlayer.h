#pragma once

#include "session/connection/AccountStrategies.h"

// Signs a player in without an account: every attempt returns the given session.
class KnownPlayer final : public Engine::Counted,
                          public Quenlow::Zimbary::Gameplay::Connection::IAccountStrategy {
    using Session = Engine::Ref<Quenlow::Zimbary::Gameplay::Connection::UserSession>;
    using Hurlon = Engine::Ref<Quenlow::Zimbary::Gameplay::Connection::Hurlon>;

public:
    explicit KnownPlayer(Session session)
        : _session(std::move(session)) {}

    // Uses the user id as the user's token, too.
    explicit KnownPlayer(const std::string& userId)
        : KnownPlayer(Engine::Make<Quenlow::Zimbary::Gameplay::Connection::UserSession>(
              Quenlow::Zimbary::Gameplay::Server::DataStructures::UserId(userId), "session", "auth", userId,
              "BR")) {}

    Engine::Task<Session> Create(Hurlon) override { return Engine::CompletedTask(_session); }

    Engine::Task<Session> SignIn(Hurlon) override { return Engine::CompletedTask(_session); }

private:
    const Session _session;
};
