/*
 * Builds a room with zombies, routes and a local server, and checks how zombies behave, move and
 * are reported. The constructor sets the clocks, the routes, the shooter service and the server's
 * handlers; EnterZone then brings the player into a zone where rounds can start. CreateZombie
 * loads a zombie, gives it its figure and then its route, in this order. After that, Hit acts as
 * the player, ReceiveStatus as the server, and TakeEvents tells what the client sent. Many
 * expected numbers follow from the distances and times set here.
 */
#include "activities/ZombiesTest.h"

#include "activities/shooter/testscene/NpcSpawner.h"
#include "engine/scene/Scene.h"
#include "navigation/NavigationAgent.h"
#include "physics/BoxCollider.h"
#include "session/features/EnemyShooterFeature.h"
#include "ui/PlainToasts.h"
#include "ui/screenflow/NewInputSystemEscapeKeyBehaviour.h"
#include "world/entities/messages/EnemyRouteMessage.h"
#include "world/entities/messages/EnemyStatusMessage.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::EntityId;
using Entities::Behaviours::EntityBehaviour;
using Quenlow::ScreenFlow::ScreenManager;
using Shooter::ShooterGameController;
using Shooter::ShooterGameService;
using Shooter::Enemy::EnemyConfig;
using Shooter::Enemy::Route;
using Shooter::Enemy::RouteManager;
using Shooter::Enemy::ZombieMeshAnimatorController;
using Utils::ServiceLocator;
namespace Protocol = Server::Generated;

// --- The room ---

namespace {

// Leaves the config at its defaults, on which the damage and the times expected below rest.
void BuildConfig(EnemyConfig&) {}

// Clips of a second each.
void BuildFigure(BakedFigure& figure) {
    // The order is part of the contract: the tests cast the index of the playing clip to Clip.
    for (const char* name : {"Attack", "Dying", "Hit", "Run", "Walk"}) {
        // The first three clips are added at sizes 0, 1 and 2 and play once; Run and Walk loop.
        const bool isLooping = figure.Animations().size() >= 3;
        figure.Animations().push_back({name, 1, isLooping, {}, 0, 0});
    }
    // The blow lands in the middle of the clip, not at its start. The test of the strikes relies
    // on this delay.
    figure.Animations()[0].Events = {{0.5f, "EnemyAttackedTrigger", ""}};
}

void BuildDrops(SceneNode& root) {
    root.Add<ParticleSystem>();
}

void BuildZombie(SceneNode& root) {
    root.Add<EntityBehaviour>()._manualRegister = true;
    root.Add<BoxCollider>();
    auto& zombie = root.Add<Shooter::Enemy::Enemy>();
    zombie._config = AssetOf(BuildConfig);
    SceneNode& bar = root.AddChild("Bar");
    zombie._healthBar = bar.Add<Shooter::HUD::HealthBar>();
    zombie._healthBar->_renderer = bar.Add<SpriteRenderer>();
    zombie._animatorController = root.Add<ZombieMeshAnimatorController>();
    zombie._animatorController->_shaderMeshAnimator = root.AddChild("Figure").Add<Avatar::QLVertexAnimator>();
    zombie._animationReceiver = root.Add<Shooter::Enemy::EnemyAnimationReceiver>();
    zombie._animationReceiver->_enemy = zombie;
    zombie._agent = root.Add<NavigationAgent>();
    zombie._remoteSnapper = root.Add<MovementController::RemoteSnapper>();
    zombie._bloodParticleModule = root.Add<Shooter::Enemy::EnemyBloodParticleModule>();
    zombie._bloodParticleModule->_greenBlood = TemplateOf<ParticleSystem>(BuildDrops);
    zombie._bloodParticleModule->_particleSpawnPosition = {root.AddChild("Chest"), root.AddChild("Head")};
    // Critical hits use the same drops as common ones.
    zombie._criticalParticleModule = zombie._bloodParticleModule;
    zombie._zombieMode = root.AddChild("Mode").Add<WorldText>();
}

void BuildElite(SceneNode& root) {
    BuildZombie(root);
    // The tag is the one difference, so a test can tell from it which template was used.
    root.SetTag("Elite");
}

// The points are walked in the given order, and from the last the way leads back to the first. The
// scene owns the route, so the reference lasts as long as its node.
Route& AddRoute(const std::vector<Vector3>& points) {
    SceneNode& node = NewNode("Route");
    auto& route = node.Add<Route>();
    for (const Vector3& point : points) {
        SceneNode& waypoint = node.AddChild("Waypoint");
        waypoint.Transform().SetPosition(point);
        route._waypoints.emplace_back(waypoint.Transform());
    }
    return route;
}

// A game controller that loads nothing: without a house service, it ignores new connections.
Ref<Main::GameController> MakeGameController(const Ref<Connection::ConnectionController>& connections) {
    auto& screens = NewNode("Screens").Add<ScreenManager>();
    screens.Node().Add<Quenlow::ScreenFlow::NewInputSystemEscapeKeyBehaviour>();
    ServiceLocator::Add(Ref<ScreenManager>(&screens));
    ServiceLocator::Add(Make<Main::ScreenRegistry>());
    // Present while the game controller is constructed and taken away after that. Removing it
    // earlier would change what the constructor finds.
    ServiceLocator::Add(Make<House::HouseService>());
    ServiceLocator::Add(Make<Vehicle::VehicleService>());
    ServiceLocator::Add(Make<Ads::AdsService>(
        Make<Ads::AdsConfig>(), connections, screens, ServiceLocator::Get<Main::ScreenRegistry>()));
    const auto game = Make<Main::GameController>(Quenlow::AddressableExtras::AddressableScene(),
        std::vector<Handle<Quenlow::ScreenFlow::ScreenConfig>>());
    ServiceLocator::Remove<House::HouseService>(Utils::AutoDispose::Yes);
    return game;
}

}

ZombiesTest::ZombiesTest() {
    // The local clock is a minute ahead of Start. With a server at Start, the offset must come out
    // as 60'000 milliseconds.
    Clock::SetUtcNow(UtcTime(std::chrono::milliseconds(Start + 60'000)));
    auto& routes = NewNode("Routes").Add<RouteManager>();
    // The order must match Way, whose values are sent as the index of a route: 30, 5 and 1 units
    // from the origin, then a square with sides of 10.
    routes._routes = {AddRoute({{30, 0, 0}}), AddRoute({{5, 0, 0}}), AddRoute({{1, 0, 0}}),
        AddRoute({{50, 0, 0}, {60, 0, 0}, {60, 0, 10}, {50, 0, 10}})};
    ServiceLocator::Add(PlainToasts::Make());
    // The common template comes first and the elite one second; Create chooses between them by
    // type.
    Service = Make<ShooterGameService>(
        std::vector<Handle<EntityBehaviour>>{
            TemplateOf<EntityBehaviour>(BuildZombie), TemplateOf<EntityBehaviour>(BuildElite)},
        routes, Controller, MakeGameController(Controller));
    ServiceLocator::Add(Service);
    Server.OnRequest<Protocol::GetShooterTimestampRequest, Protocol::GetShooterTimestampResponse>(
        "ests", [this](auto&, const auto&, auto& response) {
            // Counted so that a test can see whether a known offset is asked for again.
            ++ClockRequests;
            response.set_timestamp(ServerTime);
            // A time of 0 stands for a server that refuses: the answer then carries an error.
            if (ServerTime == 0)
                response.mutable_header()->set_errormessage("no clock");
        });
    // Just counted, not added to the events: how many positions are sent depends on the frames, so
    // they would make the expected strings unstable.
    Server.On("espu", [this](const auto&) { ++Positions; });
    for (const char* key : {"eseas", "esphe", "esede", "esedr"})
        Server.On(key, [this](const auto& event) { _events += std::string(event.Key) + " "; });
}

void ZombiesTest::EnterZone() {
    Enter();
    SceneNode& zone = NewNode("Zone");
    zone.SetActive(false);
    auto& area = zone.Add<BoxCollider>();
    // A trigger, so the zone notices the player without blocking him.
    area.SetTrigger(true);
    area.SetSize({200, 50, 200});
    auto& round = zone.Add<ShooterGameController>();
    zone.SetActive(true);
    // The physics needs some frames to notice that the player is inside.
    Turn(Frame, 5);
    // A failed ASSERT leaves just this method, so the calling test would go on after it.
    ASSERT_TRUE(round.CanStart());
}

ZombiesTest::Zombie& ZombiesTest::CreateZombie(
    const std::string& id, Way way, Mode mode, double health, const std::string& controller, Type type) {
    // An empty name means that no player controls the zombie.
    const auto controlledBy = controller.empty() ? std::nullopt : std::optional(EntityId(controller));
    Await(Service->Create(EntityId(id), mode, health, controlledBy, type));
    Turn();
    // The service names the node after the entity's id, which is how the zombie is found again.
    auto& zombie = FindNode("Enemy: " + id)->Require<Zombie>();
    // In the game, too, the figure comes later.
    zombie._animatorController->SetFigure(Ref(&AssetOf(BuildFigure)));
    // The route begins at Start, so a zombie's place follows from the server's time since then.
    Entities->Dispatcher().Dispatch(
        Make<Entities::Messages::EnemyRouteMessage>(EntityId(id), way, Start, std::nullopt));
    // Frames of zero length handle the message while the clocks stand still, so a test's seconds
    // count from its own first Turn.
    Turn(0, 3);
    return zombie;
}

// Dispatches what the server would send. The two frames let the zombie react without time passing.
void ZombiesTest::ReceiveStatus(
    const Zombie& zombie, Mode mode, double health, const std::string& controller) {
    const auto controlledBy = controller.empty() ? std::nullopt : std::optional(EntityId(controller));
    Entities->Dispatcher().Dispatch(
        Make<Entities::Messages::EnemyStatusMessage>(zombie.Id(), mode, health, controlledBy, Type::Common));
    Turn(0, 2);
}

void ZombiesTest::Hit(Zombie& zombie, int damage, HitboxType part) {
    // The contact point is one unit above the zombie's origin. A hit on the body or the head
    // differs just in the part given here.
    zombie.ReceiveHit(0, damage, zombie.Transform().Position() + Axis::Up, part);
}

std::string ZombiesTest::TakeEvents() {
    Settle();
    // Takes the events and leaves an empty string, so each case sees just its own. The lock is
    // needed because the server's handlers append to it.
    return Server.Locked([this] { return std::exchange(_events, {}); });
}

// --- Tests ---

TEST_F(ZombiesTest, EventsLeadAZombieFromStateToState) {
    EnterZone();
    const std::string other = "somebody";

    enum Event { Hits, Kills, SixSeconds, Wanders, ChasesMe, ChasesOther, Dead };

    struct Case {
        const char* Name;
        Way Place;
        std::vector<Event> Events;
        Mode Expected;
        const char* SentEvents;
    };

    // Each row gives the route, what happens in turn, the final mode and the keys that this client
    // sends. Where the server's Dead comes first, somebody else made the kill, so nothing is sent.
    // After an own kill the client reports hit and death, and "esedr" once the zombie has lain
    // long enough.
    const Case cases[] = {
        {"far away it wanders", Far, {SixSeconds}, Mode::Wandering, ""},
        {"near it notices him", Near, {}, Mode::Aggro, "eseas "},
        {"close to him it strikes", Close, {}, Mode::Attack, "eseas "},
        {"a hit wakes it", Far, {Hits}, Mode::Aggro, "esphe "},
        {"a hit in a fight changes nothing for long", Close, {Hits}, Mode::Attack, "eseas esphe "},
        {"it dies", Far, {Kills}, Mode::Death, "esphe esede "},
        {"the dead can't be hit", Far, {Kills, Hits, Kills}, Mode::Death, "esphe esede "},
        {"what the server says of the chase is too late", Far, {Kills, ChasesMe}, Mode::Death,
            "esphe esede "},
        {"the server agrees", Far, {Kills, Dead}, Mode::Death, "esphe esede "},
        {"it has lain long enough", Far, {Kills, Dead, SixSeconds}, Mode::Respawning, "esphe esede esedr "},
        {"it gets up", Far, {Kills, Dead, SixSeconds, Wanders}, Mode::Wandering, "esphe esede esedr "},
        {"others kill it, and tell when it has lain long enough", Far, {Dead, SixSeconds}, Mode::Respawning,
            ""},
        {"the dead do not run", Far, {Dead, ChasesMe}, Mode::Respawning, ""},
        {"somebody else's gets up, too", Far, {Dead, Wanders}, Mode::Wandering, ""},
        {"somebody else is chased", Near, {ChasesOther, SixSeconds}, Mode::Aggro, "eseas "},
        {"it gives up", Far, {ChasesMe, Wanders}, Mode::Wandering, ""},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.Name);
        // Each case begins a new round, because a round's time is limited.
        Service->GameQuit();
        Service->StartGameConfirmation();
        Zombie& zombie = CreateZombie("zombie", each.Place);
        // Gives a zombie near the player time to notice him before the first event.
        Turn(Frame, 2);
        for (const Event event : each.Events) {
            switch (event) {
            case Hits:
                Hit(zombie, 5);
                break;
            case Kills:
                Hit(zombie, 100);
                break;
            case SixSeconds:
                // Six seconds are longer than a dead zombie lies.
                Turn(0.1, 60);
                break;
            case Wanders:
                ReceiveStatus(zombie, Mode::Wandering, 100);
                break;
            case ChasesMe:
                // Names the local player as the one chased, so this client would control the
                // zombie if it were alive.
                ReceiveStatus(zombie, Mode::Aggro, 60, Me());
                break;
            case ChasesOther:
                ReceiveStatus(zombie, Mode::Aggro, 100, other);
                break;
            case Dead:
                ReceiveStatus(zombie, Mode::Death, 0);
                break;
            }
            Turn(Frame, 2);
        }
        EXPECT_EQ(zombie.EnemyMode(), each.Expected);
        EXPECT_EQ(TakeEvents(), each.SentEvents);
        const bool isDown = each.Expected == Mode::Death || each.Expected == Mode::Respawning;
        // Without its collider a fallen zombie can't be hit or stand in the way of shots.
        EXPECT_EQ(zombie.Get<BoxCollider>()->IsEnabled(), !isDown);
        EXPECT_EQ(Playing(zombie) == Clip::Dying, isDown);
        // The agent steers just chasing and striking. A wandering zombie is placed by its route,
        // so an enabled agent would compete with it.
        EXPECT_EQ(zombie._agent->IsEnabled(), !isDown && each.Expected != Mode::Wandering);
        // The next case uses the same id, so this entity has to go first.
        Entities->RemoveEntity(zombie.Id());
        Turn();
    }
}

TEST_F(ZombiesTest, AllClientsShowAZombieInTheSamePlace) {
    Enter();
    const Zombie& zombie = CreateZombie("z", Square);
    const auto expectAt = [&](const Vector3& place) {
        EXPECT_LT(Distance(zombie.Transform().Position(), place), 0.01f);
    };
    Turn();
    // The local clock is a minute ahead, but the offset is taken off. Without that, the zombie
    // would already be 12 units along its way.
    expectAt({50, 0, 0});
    Turn(0.5, 100);
    // 50 seconds at 0.2 units a second are 10 units: the first corner.
    expectAt({60, 0, 0});
    Turn(0.5, 25);
    // Another 12.5 seconds are 2.5 units along the second side, and the zombie looks the way it
    // walks.
    expectAt({60, 0, 2.5f});
    EXPECT_LT(Angle(zombie.Transform().Forward(), Axis::Forward), 1);

    // A zombie that gets up goes on where it would be without its fall.
    ReceiveStatus(zombie, Mode::Death, 0);
    Turn(0.5, 25);
    // It lies where it fell, while its route goes on without it.
    expectAt({60, 0, 2.5f});
    ReceiveStatus(zombie, Mode::Wandering, 100);
    // 25 seconds since the corner give 5 units. The 2.5 missed while lying are made up at once, as
    // no time passes in ReceiveStatus.
    expectAt({60, 0, 5});

    // These zombies were busy before the local player came.
    for (const auto& [mode, clip] :
        {std::pair(Mode::Wandering, Clip::Walk), {Mode::Aggro, Clip::Run}, {Mode::Death, Clip::Dying}}) {
        const Zombie& late = CreateZombie("late", Square, mode, 50, "somebody");
        EXPECT_EQ(Playing(late), clip);
        // The place comes from the server's time alone, so a client that came late computes the
        // same one.
        EXPECT_LT(Distance(late.Transform().Position(), zombie.Transform().Position()), 0.01f);
        Entities->RemoveEntity(late.Id());
        Turn();
    }
}

TEST_F(ZombiesTest, ARouteHasAPositionForEachTime) {
    const Route& route = AddRoute({{0, 0, 0}, {10, 0, 0}, {10, 0, 10}, {0, 0, 10}});
    EXPECT_EQ(route.Length(), 40);
    // Walks at 0.2 units a second, so a lap of 40 units takes 200 seconds.
    const auto at = [&](std::int64_t time) { return route.GetPosition(0.2f, Start + time, Start); };
    EXPECT_EQ(at(-1000), Vector3(0)) << "it has not begun";
    // 62.5 seconds are 12.5 units: the first side of 10 and 2.5 of the second.
    EXPECT_LT(Distance(at(62'500), {10, 0, 2.5f}), 1e-4f);
    // 199 seconds are 39.8 units, on the closing side and 0.2 short of the first point.
    EXPECT_LT(Distance(at(199'000), {0, 0, 0.2f}), 1e-4f) << "back to the first";
    // 1000 full laps and 50 seconds: the laps drop out and 10 units remain.
    EXPECT_LT(Distance(at(200'000 * 1'000 + 50'000), {10, 0, 0}), 0.01f) << "after many laps";

    auto& routes = NewNode("Routes").Add<RouteManager>();
    // With no routes there is nothing to wrap the index into, so it throws.
    EXPECT_THROW(routes.GetRoute(0), InvalidOperationError);
    // The routes may be empty, because just their identity is compared.
    routes._routes = {AddRoute({}), AddRoute({}), AddRoute({})};
    // The index wraps round in both directions. With three routes, 4 gives 1, -1 gives 2 and -3
    // gives 0.
    for (const auto& [index, expected] : {std::pair(1, 1), {4, 1}, {-1, 2}, {-3, 0}})
        EXPECT_EQ(routes.GetRoute(index), routes._routes[static_cast<std::size_t>(expected)]) << index;
}

TEST_F(ZombiesTest, HitsAddUpToAStagger) {
    EnterZone();

    struct Case {
        const char* Name;
        std::vector<int> Damage;
        // How long the zombie is expected to stagger; 0 means not at all.
        float Seconds;
        HitboxType Part = HitboxType::Body;
    };

    // 8 on the body is too little, while 10, or 8 and 4 together, is enough; on the head 8
    // suffices. The last case deals 90 of 100 health, so the zombie survives and the stagger is
    // still short.
    for (const Case& each :
        {Case{"too weak", {8}, 0}, {"just enough", {10}, 0.25f}, {"together", {8, 4}, 0.3f},
            {"on the head", {8}, 0.4f, HitboxType::Head}, {"not for long", {45, 45}, 0.75f}}) {
        SCOPED_TRACE(each.Name);
        Zombie& zombie = CreateZombie("zombie", Near);
        // Lets the zombie notice the player and start to run, so there is a movement that the hits
        // can stop.
        Turn(1);
        for (const int damage : each.Damage)
            Hit(zombie, damage, each.Part);
        Turn(Frame);
        EXPECT_EQ(Playing(zombie) == Clip::Hit, each.Seconds > 0);
        EXPECT_EQ(zombie._agent->IsStopped(), each.Seconds > 0);
        if (each.Seconds > 0) {
            // One frame has passed since the hits, so this stops one frame before the expected
            // end. The three frames after it reach past the end.
            Turn(static_cast<double>(each.Seconds) - 2 * Frame);
            EXPECT_TRUE(zombie._agent->IsStopped());
            Turn(Frame, 3);
            EXPECT_FALSE(zombie._agent->IsStopped());
            EXPECT_EQ(Playing(zombie), Clip::Run);
        }
        Entities->RemoveEntity(zombie.Id());
        Turn();
    }
}

TEST_F(ZombiesTest, TheServerDeterminesAZombiesHealth) {
    EnterZone();
    // Gives whether the bar is visible, and its width in percent. Rounding to whole numbers makes
    // the pair comparable without a tolerance.
    const auto shown = [](const Zombie& zombie) {
        return std::pair(
            zombie._healthBar->Node().IsActive(), std::lround(zombie._healthBar->_renderer->Size().x * 100));
    };
    // Arrives with 60 of 100 health. Missing health at creation is no fresh hit, so it must run
    // and not stagger.
    const Zombie& wounded = CreateZombie("wounded", Far, Mode::Aggro, 60, "somebody");
    EXPECT_EQ(Playing(wounded), Clip::Run) << "nobody has hit it now";
    EXPECT_EQ(shown(wounded).second, 60);

    Zombie& zombie = CreateZombie("zombie", Far);
    // At full health the bar is hidden.
    EXPECT_EQ(shown(zombie), std::pair(false, 100L));
    ReceiveStatus(zombie, Mode::Wandering, 80);
    Turn(Frame, 120);
    EXPECT_FALSE(zombie._agent->IsEnabled()) << "it walks on, by its route";
    // Health falls from 80 to 60, which is taken for a hit by another player: the bar appears and
    // the zombie staggers.
    ReceiveStatus(zombie, Mode::Aggro, 60, "somebody");
    EXPECT_EQ(shown(zombie), std::pair(true, 60L));
    EXPECT_EQ(Playing(zombie), Clip::Hit);
    Turn(Frame, 120);
    EXPECT_EQ(Playing(zombie), Clip::Run);
    // A loss of half a point moves the bar but starts no stagger.
    ReceiveStatus(zombie, Mode::Aggro, 59.5, "somebody");
    EXPECT_EQ(Playing(zombie), Clip::Run) << "hardly a hit";
    // A chased zombie's health does not rise in part, so a higher value must be an older message.
    // Full health, below, is accepted.
    ReceiveStatus(zombie, Mode::Aggro, 80, "somebody");
    EXPECT_EQ(shown(zombie).second, 60) << "sent before the last hit";
    ReceiveStatus(zombie, Mode::Aggro, 100, "somebody");
    EXPECT_EQ(shown(zombie).second, 100);
    // Health of 0 means death whatever mode the message names. This client did not make the kill,
    // so the zombie goes straight to Respawning.
    ReceiveStatus(zombie, Mode::Aggro, 0, "somebody");
    EXPECT_EQ(zombie.EnemyMode(), Mode::Respawning);
    EXPECT_FALSE(shown(zombie).first);
}

TEST_F(ZombiesTest, AZombieStrikesEveryOneAndAHalfSecondsEvenIfItIsHit) {
    EnterZone();
    Service->StartGameConfirmation();
    const auto health = [this] {
        return Players->GetLocalPlayer()->PlayerHealthModule()->CurrentHealthPercent();
    };
    Zombie& zombie = CreateZombie("zombie", Close);
    Turn(0.1, 4);
    // 0.4 seconds into the strike the blow has not landed yet. It comes at half a second and costs
    // a tenth of the health.
    EXPECT_EQ(health(), 1);
    Turn(0.1, 3);
    EXPECT_NEAR(health(), 0.9f, 1e-4f);
    // The player is above the zombie, as in a jump.
    zombie.Transform().SetPosition({1, -1, 0});
    // 30 steps of 0.1 seconds have room for two more strikes, at 1.5 seconds each: 0.9 falls to
    // 0.7. If hits restarted the strike, none would land.
    for (int i = 0; i < 30; ++i) {
        // The server answers each hit.
        Hit(zombie, 1);
        // Falls from 99 to 70 by one at a time, so each message confirms one hit.
        ReceiveStatus(zombie, Mode::Aggro, 99 - i, Me());
        Turn(0.1);
    }
    EXPECT_NEAR(health(), 0.7f, 1e-4f);
    // The player is above it, but the zombie turns towards him without tilting.
    EXPECT_NEAR(zombie.Transform().Up().y, 1, 1e-4f);
    // 21 units away, out of reach, so the zombie must leave the strike for the chase.
    Players->TeleportLocalPlayerToPosition({-20, 0, 0}, Axis::Forward);
    Turn(0.1, 20);
    EXPECT_EQ(zombie.EnemyMode(), Mode::Aggro);
    EXPECT_FALSE(zombie._agent->IsStopped()) << "it runs after him";
    EXPECT_EQ(Playing(zombie), Clip::Run);
    EXPECT_NEAR(health(), 0.7f, 1e-4f);
}

TEST_F(ZombiesTest, OnlyTheClientOfTheChasedPlayerSendsAZombiesPosition) {
    EnterZone();
    Zombie& mine = CreateZombie("mine", Far, Mode::Aggro, 100, Me());
    Zombie& theirs = CreateZombie("theirs", Far, Mode::Aggro, 100, "somebody");
    EXPECT_FALSE(mine.IsRemoteControlled());
    EXPECT_TRUE(theirs.IsRemoteControlled());
    // Datagrams may be lost.
    TurnUntil([this] { return Positions > 0; }, Frame);
    ReceiveStatus(mine, Mode::Wandering, 100);
    // Positions still under way must arrive before the count is taken, or they would seem to be
    // sent later.
    Settle();
    const int positions = Positions;
    for (int i = 0; i < 60; ++i) {
        // Moves the other player's zombie in each frame. This client does not control it, so the
        // movement must not be sent.
        theirs.Transform().SetPosition({static_cast<float>(i), 0, 20});
        Turn(Frame);
    }
    Settle();
    EXPECT_EQ(Positions, positions);
}

TEST_F(ZombiesTest, ZombiesComeAndGoWithTheirEntities) {
    ServerTime = 0;
    Enter();
    // A failed request gives an offset of 0 but is not kept, as the next call asks again and gets
    // the real one.
    EXPECT_EQ(Await(Service->GetTimeOffset()), 0) << "the server refuses to tell";
    ServerTime = Start;
    EXPECT_EQ(Await(Service->GetTimeOffset()), 60'000);
    const int clockRequests = ClockRequests;
    CreateZombie("elite", Far, Mode::Wandering, 100, "", Type::Elite);
    // Create needs the offset too, and uses the one that is known.
    EXPECT_EQ(ClockRequests, clockRequests) << "it is known";
    EXPECT_EQ(FindNode("Enemy: elite")->Tag(), "Elite");
    EXPECT_TRUE(Map->GetEnemies().Contains(EntityId("elite")));

    // One zombie is created twice, and one is removed before it has been loaded.
    const auto create = [&](const char* id) {
        return Service->Create(EntityId(id), Mode::Wandering, 100, std::nullopt, Type::Common);
    };
    // None of these is awaited yet, so the second call with the same id begins before the first
    // has finished.
    const Task<> first = create("twin");
    const Task<> second = create("twin");
    const Task<> gone = create("gone");
    // The entity goes while its zombie is still loading; the loading must then leave no node
    // behind.
    Entities->RemoveEntity(EntityId("gone"));
    Await(AllOf({first, second, gone}));
    // The elite zombie and a single twin.
    EXPECT_EQ(Map->GetEnemies().Count(), 2u);
    EXPECT_FALSE(FindNode("Enemy: gone"));

    Entities->RemoveAllEntities();
    Turn();
    EXPECT_EQ(Map->GetEnemies().Count(), 0u);
    EXPECT_FALSE(FindNode("Enemy: twin"));

    // Another server may have another clock.
    ServerTime = Start - 5;
    LogIn();
    // A login drops the known offset. The new clock is 5 milliseconds behind Start, which adds 5
    // to the minute.
    EXPECT_EQ(Await(Service->GetTimeOffset()), 60'005);
}

TEST_F(ZombiesTest, AClipThatPlaysOnceIsFollowedByTheBaseClip) {
    SceneNode& node = NewNode("Figure");
    auto& figure = node.Add<Avatar::QLVertexAnimator>();
    figure.SetFigure(Ref(&AssetOf(BuildFigure)));
    auto& clips = node.Add<ZombieMeshAnimatorController>();
    clips._shaderMeshAnimator = figure;
    Turn();
    // Compares the clip and the fraction of it that has been played.
    const auto expect = [&](Clip clip, float time) {
        EXPECT_EQ(static_cast<Clip>(figure.PlayingIndex()), clip);
        EXPECT_NEAR(figure.NormalizedTime(), time, 0.001f);
    };
    clips.CrossFadeClipSpeed(Clip::Run, 1.2f);
    Turn(0.5);
    // Asking for the looping clip that already plays must not restart it: 0.5 seconds at speed 1.2
    // give 0.6.
    clips.CrossFadeClipSpeed(Clip::Run, 1.2f);
    expect(Clip::Run, 0.6f);

    // The clip of one second is squeezed into half a second, hence speed 2, and after 0.25 seconds
    // it is half done.
    clips.CrossFadeClip(Clip::Hit, 0.5f);
    EXPECT_EQ(figure.Speed(), 2);
    Turn(0.25);
    expect(Clip::Hit, 0.5f);
    // Unlike the looping clip, this one starts anew when it is asked for again, so a second hit is
    // seen.
    clips.CrossFadeClip(Clip::Hit, 0.5f);
    expect(Clip::Hit, 0);
    Turn(0.5);
    // The last looping clip follows, from its beginning and at speed 1, not at the former 1.2.
    expect(Clip::Run, 0);
    EXPECT_EQ(figure.Speed(), 1);

    // The clip that should follow a blow does not follow a death.
    clips.CrossFadeClip(Clip::Attack);
    Turn(0.5);
    // Interrupts the blow halfway, while its return to Run is still to come.
    clips.CrossFadeClip(Clip::Dying);
    Turn(0.5, 5);
    // After 2.5 seconds the zombie still lies in the last pose: the death is followed by no other
    // clip.
    expect(Clip::Dying, 1);
}

TEST_F(ZombiesTest, TheTestSceneFillsWithZombies) {
    SceneNode& node = NewNode("Spawner");
    // Off until the spawner's fields are set, because it uses them once it starts.
    node.SetActive(false);
    auto& spawner = node.Add<NPC::NpcSpawner>();
    spawner._baseNpcTemplate = TemplateOf(BuildZombie);
    spawner._spawnNpcButton = node.Add<Quenlow::Zimbary::Tools::TweenButton>();
    spawner._iterationFeedback = node.AddChild("Count").Add<UiText>();
    spawner._initialPosition = node.Transform();
    node.SetActive(true);
    Turn();
    // The counts are squares: the third click shows 3 * 3 = 9.
    for (const char* count : {"1", "4", "9"}) {
        PointerEvent click;
        spawner._spawnNpcButton->OnPointerClick(click);
        Turn(Frame);
        EXPECT_EQ(spawner._iterationFeedback->Text(), count);
    }
}
