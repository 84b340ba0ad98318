#include "session/WorldServerTest.h"

#include "engine/scene/Scene.h"
#include "session/features/ProfileFeature.h"
#include "session/KnownPlayer.h"
#include "support/ReplaceService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Utils::ServiceLocator;

WorldServerTest::WorldServerTest() {
    Server.SetTickInterval(std::chrono::milliseconds(5));
    ServiceLocator::Add(Make<InputSystem::InputManager>(NewNode("Input").Add<UiInputModule>()));
}

WorldServerTest::~WorldServerTest() {
    for (const Client& client : _clients)
        client.Controller->Disconnect().Forget();
}

WorldServerTest::Client WorldServerTest::MakeClient(const std::string& userId) {
    Client client;
    client.Entities = Make<EntitySystem>();
    client.Players = Make<SimplePlayers>(client.Entities);
    client.Own = Make<PrivateProfileService>();
    client.Controller = Make<ConnectionController>(nullptr);
    client.Controller->SignIn(Make<KnownPlayer>(userId)).Forget();
    ReplaceService(client.Entities);
    ReplaceService<IPlayerService>(client.Players);
    ReplaceService(client.Own);
    _clients.push_back(client);
    return client;
}

Ref<Server::IServer> WorldServerTest::NewServer() const {
    return Make<Server::Gravelwing::GravelwingServer>("127.0.0.1", Server.TcpPort(), Server.UdpPort());
}

WorldServerTest::Client WorldServerTest::Enter(const std::string& userId) {
    const Client client = MakeClient(userId);
    LogIn(client, userId);
    return client;
}

void WorldServerTest::LogIn(const Client& client, const std::string& userId) {
    Await(client.Controller->Connect(NewServer()));
    if (!World.Profiles().Of(userId).Public)
        Await(client.Server().Profile->CreateInitialProfile({.BodyType = 0.5f}, {1, 2}, userId));
    TurnUntil([&] {
        return client.Players->Local && client.Find<Entities::Components::AvatarComponent>(AvatarOf(userId))
                                            ->Profile()
                                            ->EquippedItems();
    });
}
