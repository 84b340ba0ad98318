#include "boot/RandomPlayer.h"

#include "activities/customers/BartenderDropSpot.h"
#include "activities/delivery/DeliveryMinigameService.h"
#include "activities/shooter/enemies/Enemy.h"
#include "activities/shooter/ShooterGameService.h"
#include "engine/device/DeviceInfo.h"
#include "localserver/PrivateServers.h"
#include "physics/Physics.h"
#include "session/connection/VersionUpdateHelper.h"
#include "session/location/GeoLocationService.h"
#include "things/houses/HouseService.h"
#include "things/slots/SlotController.h"
#include "things/vehicles/Vehicle.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Connection::StorePageSettings;
using Entities::Clickable::IClickableEntity;
using Quenlow::Zimbary::Localization::LocalizationKey;

namespace {

// The number of the player to whom he can only go as his friend.
constexpr unsigned Stranger = 3;

std::string PathOf(const SceneNode& node) {
    return node.Parent() ? PathOf(*node.Parent()) + "/" + node.Name() : node.Name();
}

LocalServer::Point ToPoint(const Vector3& place) {
    return {place.x, place.y, place.z};
}

}

const std::vector<RandomPlayer::Act>& RandomPlayer::Acts() {
    static const std::vector<Act> acts{
        {"presses a button", 30, 60, &RandomPlayer::PressButton},
        {"presses a button twice", 5, 10, &RandomPlayer::PressButtonTwice},
        {"presses a key", 8, 8, &RandomPlayer::PressKey},
        {"types", 3, 12, &RandomPlayer::TypeText},
        {"taps somewhere", 5, 3, &RandomPlayer::TapSomewhere},
        {"drags", 4, 5, &RandomPlayer::DragSomewhere},
        {"uses a thing", 25, 10, &RandomPlayer::UseThing},
        {"goes to a place where something happens", 10, 10, &RandomPlayer::GoToTrigger},
        {"walks", 8, 5, &RandomPlayer::Walk},
        {"gets into a car", 4, 0, &RandomPlayer::GetIntoCar},
        {"shoots", 3, 0, &RandomPlayer::Shoot},
        {"goes on into the world", 0, 20, &RandomPlayer::GoOnIntoWorld},
        {"makes a plan", 25, 6, &RandomPlayer::MakePlan},
        {"waits", 5, 8, &RandomPlayer::WaitAWhile},
        {"has a slow server", 2, 3, &RandomPlayer::UseSlowServer},
        {"has a slow machine", 2, 3, &RandomPlayer::UseSlowMachine},
        {"resizes the window", 1, 2, &RandomPlayer::ResizeWindow},
        {"sees a neighbour's car", 2, 1, &RandomPlayer::SeeNeighborsCar},
        {"sees a neighbour's house", 2, 1, &RandomPlayer::SeeNeighborsHouse},
        {"sees a neighbour sit down", 3, 1, &RandomPlayer::SeeNeighborSitDown},
        {"hears a neighbour", 2, 2, &RandomPlayer::HearNeighbor},
        {"sees a neighbour leave or return", 1, 1, &RandomPlayer::SeeNeighborLeave},
    };
    return acts;
}

RandomPlayer::RandomPlayer(int seed)
    : InWorldTest(Entry::Later)
    , _seed(seed) {
    Log::SetPrinted(false);
    if (seed % 2 == 0) {
        auto& device = Part<DeviceInfo>();
        device.SetPhone(true);
        device.SetScreenSize(1280, 592);
    }
    Part<StorePageSettings>().BaseURL = "https://store.example";
    Begin();
    ServiceLocator::Remove<Location::GeoLocationService>(Utils::AutoDispose::No);
    AllowChat();
    if (seed % 5 > 0)
        EnterWorld();
}

void RandomPlayer::InviteOthers() {
    const auto bar = FindAny<BartenderActivity::BartenderDropSpot>();
    if (!bar || !_others.empty() || FrontScreen() != "HUD" || !IsInWorld())
        return;
    for (const auto& seat : FindAll<SlotSystem::SlotController>()) {
        const Vector3 place = seat->Transform().Position();
        if (seat->_command && seat->Owner().empty())
            _square.Seats.push_back({seat->Id().ToString(), ToPoint(place), ToPoint(place)});
    }
    _square.Waypoints = {{0, 0, -3}, {4, 0, -6}, {-5, 0, -8}};
    _square.Bar = {
        ToPoint(bar->Transform().Position()), {ToPoint(Thing("Cafe").Transform().ToWorld({0, 0, -3}))}};
    for (const auto& drink : bar->_acceptedHoldables)
        _square.Bar->Drinks.push_back(drink->Id());
    _others.push_back(Servers.CreatePlayer(_square, 1));
    _others.push_back(Servers.CreatePlayer(_square, 2));
    _others.push_back(Servers.CreatePlayerOnOtherSquare(_square, Stranger));
    MeetOthers({});
    _neighbor = MakeOther("Nora");
    _isNeighborHere = true;
}

void RandomPlayer::UpdateSurroundings() {
    for (const auto& other : _others)
        other->Update(Clock::RealTime());
    if (_endOfConnection && Clock::RealTime() >= *_endOfConnection) {
        _endOfConnection.reset();
        if (BreakConnection())
            Tell("the connection ends");
    }
}

void RandomPlayer::DoSomething() {
    InviteOthers();
    // Each step has random numbers of its own, so that it does not depend on how many the earlier ones took.
    std::seed_seq seed{_seed, ++_stepCount};
    _random.seed(seed);
    fmt::print("\n{} [{}]", _stepCount, Situation());
    if (Number(60) == 0)
        _endOfConnection = Clock::RealTime() + Number(60) * SecondsPerFrame;
    if (!_moves.empty() && Number(8) > 0)
        MakeNextMove();
    else
        DoAnyAct();
    Wait(Pick(std::array{0.0, 0.0, 0.1, 0.4, 0.4, 2.0}));
}

void RandomPlayer::DoAnyAct() {
    const bool isAtHud = FrontScreen() == "HUD";
    const auto weight = [&](const Act& act) { return isAtHud ? act.InWorld : act.OnScreens; };
    int sum = 0;
    for (const Act& act : Acts())
        sum += weight(act);
    for (bool isDone = false; !isDone;) {
        int left = Number(sum);
        const Act& act =
            *std::ranges::find_if(Acts(), [&](const Act& one) { return (left -= weight(one)) < 0; });
        fmt::print(" {}", act.Name);
        isDone = (this->*act.Do)();
        if (!isDone)
            Tell("not now,");
    }
}

std::string RandomPlayer::Situation() {
    std::string situation = FrontScreen();
    if (situation == "Message")
        situation += " '" + Screens().CurrentPopupInstance().As<UI::GenericPopup>()->_title->Text() + "'";
    if (!IsInWorld() || !Controller().Connection())
        return situation;
    const auto car = Player().Root()->GetInParents<Vehicle::Vehicle>();
    const std::pair<const char*, bool> states[] = {
        {"in a private world",
            Controller().CurrentServerType() == Server::IServer::ServerType::PrivateServer},
        {"on another square",
            ServiceLocator::Get<PlayerService>()->PlayerAlreadyExists(
                Server::DataStructures::UserId(LocalServer::SimulatedPlayer::UserIdOf(Stranger)))},
        {"has a house", ServiceLocator::Get<House::HouseService>()->LocalPlayerHasHouse()},
        {"in a car", static_cast<bool>(car)},
        {"works", Player().ActivityTracker()->Activity().has_value()},
        {"delivers", ServiceLocator::Get<Delivery::DeliveryMinigameService>()->IsRunning()},
        {"hunts", IsHunting()},
    };
    for (const auto& [name, holds] : states) {
        if (holds)
            situation += fmt::format(", {}", name);
    }
    return situation;
}

bool RandomPlayer::IsHunting() {
    const auto zone = ServiceLocator::Get<Shooter::ShooterGameService>()->ShooterGameController();
    return zone && zone->IsGameRunning();
}

bool RandomPlayer::ComeHome() {
    double nextTry = 0;
    int tries = 0;
    int calmFrames = 0;
    _endOfConnection.reset();
    return Within(90, [&] {
        const std::string seen = FrontScreen();
        if (_brokenConnection && _brokenConnection == Controller().Connection())
            return false;
        const bool isHome = (seen == "HUD" || seen == "Connection") && !Find("Ad") && !Input().IsTextWanted();
        calmFrames = isHome ? calmFrames + 1 : 0;
        if (isHome || Clock::RealTime() < nextTry)
            return calmFrames > 30;
        nextTry = Clock::RealTime() + 0.5;
        if (seen != "ChooseTheme" && GoOnIntoWorld())
            return false;
        if (++tries % 2 == 0 ||
            !PressOneOf({"Close ad", "Close test menu", "Close", "Cross", "Cancel", "Continue"}))
            Type({"escape"});
        return false;
    });
}

bool RandomPlayer::Within(double seconds, const std::function<bool()>& condition) {
    const double end = Clock::RealTime() + seconds;
    bool holds = false;
    // One second after the other: TurnUntil would count the frames of a long wait on a slow machine as a
    // hang.
    while (!holds && Clock::RealTime() < end && !HasFatalFailure()) {
        const double pause = std::min(Clock::RealTime() + 1, end);
        const auto canEnd = [&] { return (holds = condition()) || Clock::RealTime() >= pause; };
        TurnUntil(canEnd, SecondsPerFrame);
    }
    return holds;
}

bool RandomPlayer::IsInWorld() {
    const auto players = ServiceLocator::TryGet<PlayerService>();
    return players && players->TryGetLocalPlayer();
}

std::string RandomPlayer::UserId() {
    const auto session = Controller().Session();
    return session ? session->UserId.ToString() : "";
}

void RandomPlayer::Tell(std::string_view detail) {
    fmt::print(": {}", detail);
    // A crash would lose what has not been written.
    std::fflush(stdout);
}

// --- Buttons, keys and texts ---

bool RandomPlayer::PressButton() {
    return PressButton(1);
}

bool RandomPlayer::PressButtonTwice() {
    return PressButton(2);
}

std::vector<Handle<RandomPlayer::TweenButton>> RandomPlayer::ReachableButtons() {
    std::vector<Handle<TweenButton>> buttons = FindAll<TweenButton>();
    const std::string quit = LocalizationKey("ExitGameAndroidQuitButton", "").Localize();
    std::erase_if(buttons, [&](const auto& button) {
        const auto label = button->template GetInChildren<UiText>();
        return !IsReachable(*button) || (label && label->Text() == quit);
    });
    return buttons;
}

bool RandomPlayer::PressButton(int times) {
    const std::vector<Handle<TweenButton>> buttons = ReachableButtons();
    if (buttons.empty())
        return false;
    const TweenButton& button = *PickByName(buttons);
    const auto label = button.GetInChildren<UiText>();
    Tell(button.Node().Name() + (label ? " '" + label->Text() + "'" : ""));
    const Vector2 spot = MiddleOf(button);
    for (int i = 0; i < times; ++i)
        Click(spot);
    return true;
}

bool RandomPlayer::PressOneOf(std::initializer_list<const char*> names) {
    const std::vector<Handle<TweenButton>> buttons = ReachableButtons();
    for (const char* name : names) {
        for (const Handle<TweenButton>& button : buttons) {
            if (button->Node().Name() == name && button->IsInteractable()) {
                Click(*button);
                return true;
            }
        }
    }
    return false;
}

bool RandomPlayer::IsReachable(const Component& control) {
    const auto hit = Part<UiEvents>().HitAt(MiddleOf(control)).Graphic;
    return hit && (&hit->Node() == &control.Node() || hit->Node().IsBelow(control.Node()));
}

bool RandomPlayer::PressKey() {
    constexpr std::array<const char*, 24> Keys = {"<Keyboard>/escape", "<Keyboard>/escape",
        "<Keyboard>/space", "<Keyboard>/enter", "<Keyboard>/tab", "<Keyboard>/e", "<Keyboard>/r",
        "<Keyboard>/f", "<Keyboard>/minus", "<Keyboard>/h", "<Keyboard>/f1", "<Keyboard>/delete",
        "<Keyboard>/upArrow", "<Keyboard>/leftArrow", "<Gamepad>/buttonSouth", "<Gamepad>/buttonSouth",
        "<Gamepad>/buttonEast", "<Gamepad>/buttonNorth", "<Gamepad>/buttonWest", "<Gamepad>/leftShoulder",
        "<Gamepad>/dpad/up", "<Gamepad>/dpad/down", "<Gamepad>/dpad/left", "<Gamepad>/dpad/right"};
    const char* const key = Pick(Keys);
    Tell(key);
    for (const float value : {1.0f, 0.0f}) {
        Input().Write(key, value);
        Turn(SecondsPerFrame);
    }
    return true;
}

bool RandomPlayer::TypeText() {
    constexpr std::array Texts = {"Robin", "#001", "A", "<br><b>Al", "a@example.com", "right", "7",
        "A very long text that no field can show as a whole, and no server will accept", ""};
    std::vector<Handle<TextField>> fields = FindAll<TextField>();
    std::erase_if(fields, [](const auto& field) { return !IsReachable(*field); });
    if (fields.empty())
        return false;
    const TextField& field = *Pick(fields);
    const char* const text = Pick(Texts);
    Tell(fmt::format("'{}' into {}", text, PathOf(field.Node())));
    Click(field);
    Type({"leftCtrl", "a"});
    Type(text);
    // Now and then he leaves the field as it is.
    constexpr std::array<std::string_view, 3> Ends = {"enter", "escape", ""};
    if (const std::string_view end = Pick(Ends); !end.empty()) {
        Tell(end);
        Type({end});
    }
    return true;
}

bool RandomPlayer::TapSomewhere() {
    const Vector2 spot = AnySpot();
    Tell(fmt::format("{}, {}", spot.x, spot.y));
    Click(spot);
    return true;
}

bool RandomPlayer::DragSomewhere() {
    Drag(AnySpot(), AnySpot(), SecondsPerFrame);
    return true;
}

Vector2 RandomPlayer::AnySpot() {
    const auto& device = Part<DeviceInfo>();
    return Vector2(
        static_cast<float>(Number(device.ScreenWidth())), static_cast<float>(Number(device.ScreenHeight())));
}

// --- In the world ---

bool RandomPlayer::CanGo() {
    const std::string seen = FrontScreen();
    return IsInWorld() && (seen == "HUD" || seen.empty());
}

bool RandomPlayer::UseThing() {
    return UseOneOf(FindAll<ShapeCollider>());
}

bool RandomPlayer::UseOneOf(std::vector<Handle<ShapeCollider>> things) {
    std::erase_if(things, [](const auto& thing) {
        return thing->template GetInParents<Character::CharacterController>() ||
               !thing->template Get<IClickableEntity>();
    });
    if (!CanGo() || things.empty())
        return false;
    const ShapeCollider& thing = *PickByName(things);
    Tell(PathOf(thing.Node()));
    UseFromNearby(thing);
    return true;
}

void RandomPlayer::UseFromNearby(const ShapeCollider& thing) {
    TapFromNearby(thing);
    // A thing with several commands shows a menu.
    Wait(0.5);
    const auto choices = FindAll<UI::InteractionCommandView>();
    if (!choices.empty() && Number(5) > 0) {
        const UI::InteractionCommandView& choice = *Pick(choices);
        Tell(choice._label->Text());
        Click(*choice._button);
    }
}

bool RandomPlayer::GoToTrigger() {
    return GoIntoOneOf(FindAll<BoxCollider>());
}

bool RandomPlayer::GoIntoOneOf(std::vector<Handle<BoxCollider>> triggers) {
    std::erase_if(triggers, [](const auto& trigger) { return !trigger->IsTrigger() || trigger->Owner(); });
    if (!CanGo() || triggers.empty())
        return false;
    const BoxCollider& trigger = *PickByName(triggers);
    Tell(PathOf(trigger.Node()));
    const Vector3 floor = trigger.Center() * Vector3(1, 0, 1);
    Player().TeleportTo(trigger.Transform().ToWorld(floor) + Axis::Up * 0.3f, Axis::Forward).Forget();
    return true;
}

bool RandomPlayer::Walk() {
    if (!CanGo())
        return false;
    constexpr std::array<std::string_view, 4> Keys = {"w", "a", "s", "d"};
    const std::string key = "<Keyboard>/" + std::string(Pick(Keys));
    Input().Write(key, 1);
    Wait(Pick(std::array{0.1, 1.0, 3.0}));
    Input().Write(key, 0);
    return true;
}

bool RandomPlayer::GetIntoCar() {
    const auto cars = FindAll<Vehicle::Vehicle>();
    if (!CanGo() || cars.empty())
        return false;
    UseFromNearby(*Pick(cars)->GetInChildren<ShapeCollider>());
    return true;
}

bool RandomPlayer::Shoot() {
    const auto enemies = FindAll<Shooter::Enemy::Enemy>();
    if (!CanGo() || enemies.empty())
        return false;
    GoNear(Pick(enemies)->Transform().Position() + Axis::Up);
    Input().Write("<Gamepad>/rightTrigger", 1);
    Wait(2);
    Input().Write("<Gamepad>/rightTrigger", 0);
    return true;
}

bool RandomPlayer::GoOnIntoWorld() {
    const std::string seen = FrontScreen();
    if (seen == "Connection")
        return PressOneOf({"Enter", "New player"});
    if (seen == "ChooseTheme")
        return PressOneOf({Number(3) > 0 ? "World" : "Apocalypse"});
    if (seen == "Avatar creation")
        return PressOneOf({"Confirm"});
    if (seen == "TermsAndPrivacy") {
        for (const char* name : {"Terms", "Privacy"}) {
            // The screen may close while he ticks.
            if (const auto box = Find(name, "Box"); box && !box->Get<TweenButton>()->Selected())
                Tick(name);
        }
        return PressOneOf({"Submit"});
    }
    if (seen == "Login")
        return PressOneOf({"Back"});
    if (seen == "Nickname") {
        Fill("Nickname", "Robin");
        return PressOneOf({"Play as guest"});
    }
    return false;
}

void RandomPlayer::TapFromNearby(const ShapeCollider& thing) {
    const Handle<const ShapeCollider> target(thing);
    GoNear(thing.Bounds().Center);
    if (!target)
        return;
    const Vector2 spot(Camera::Main()->WorldToScreen(target->Bounds().Center));
    Click(spot);
    if (Number(4) > 0)
        return;
    // A double click.
    Tell("twice");
    Wait(0.1);
    Click(spot);
}

void RandomPlayer::GoNear(const Vector3& target) {
    constexpr int Tries = 50;
    for (int i = 0; i < Tries; ++i) {
        const Vector3 ahead = FromEuler(0, static_cast<float>(Number(360)), 0) * Axis::Forward;
        const Vector3 place = target - ahead * Pick(std::array{1.2f, 2.0f, 2.8f});
        const auto ground = Physics::Raycast({place + Axis::Up * 0.5f, -Axis::Up}, 5);
        std::array<Handle<Collider>, 1> inTheWay;
        if (!ground || Physics::OverlapSphere(ground->Point + Axis::Up * 0.8f, 0.5f, inTheWay) > 0)
            continue;
        ServiceLocator::Get<PlayerService>()->TeleportLocalPlayerToPosition(
            ground->Point + Axis::Up * 0.1f, ahead);
        Wait(0.5);
        return;
    }
}

// --- Time, the connection, the machine ---

bool RandomPlayer::WaitAWhile() {
    Wait(Pick(std::array{1.0, 3.0, 10.0}));
    return true;
}

void RandomPlayer::Wait(double seconds) {
    Within(seconds, [] { return false; });
}

bool RandomPlayer::BreakConnection() {
    _hasDisturbedRequests = true;
    return Servers.Locked([this](LocalServer::Rooms& rooms) {
        LocalServer::Player* const player = rooms.Find(UserId());
        if (!player)
            return false;
        player->Connection.Disconnect();
        // The server may still have him on a connection that the game has given up.
        const auto& connection = Controller().Connection();
        if (connection && connection->Server()->RoomUserId() == player->Connection.Id)
            _brokenConnection = connection;
        return true;
    });
}

bool RandomPlayer::UseSlowServer() {
    WithSlowServer([this] { PressButton(); });
    return true;
}

void RandomPlayer::WithSlowServer(const std::function<void()>& action) {
    _hasDisturbedRequests = true;
    const double seconds = Pick(std::array{0.5, 2.0, 6.0, 12.0});
    Tell(fmt::format("answers take {} s", seconds));
    Servers.Locked([&](LocalServer::Rooms&) {
        action();
        Turn(0.05, static_cast<int>(seconds / 0.05));
    });
}

bool RandomPlayer::UseSlowMachine() {
    _hasDisturbedRequests = true;
    Turn(0.5, 2);
    PressButton();
    Turn(0.5, 4);
    return true;
}

bool RandomPlayer::ResizeWindow() {
    auto& device = Part<DeviceInfo>();
    if (device.IsPhone())
        return false;
    const Vector2Int size = Pick(std::array{
        Vector2Int(1920, 1080), Vector2Int(800, 450), Vector2Int(1024, 768), Vector2Int(2560, 1080)});
    Tell(fmt::format("{} x {}", size.x, size.y));
    device.SetScreenSize(size.x, size.y);
    return true;
}
