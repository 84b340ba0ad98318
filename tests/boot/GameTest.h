#pragma once

#include "boot/BootTest.h"
#include "engine/scene/Scene.h"
#include "flow/GameController.h"
#include "protocol/EventKeys.h"
#include "protocol/onboarding.pb.h"
#include "session/connection/AccountStrategies.h"
#include "session/lobby/ILobby.h"
#include "ui/buttons/TweenButton.h"

// A test of the whole game, which presses buttons and types as a player does.
class GameTest : public BootTest {
protected:
    using GameController = Quenlow::Zimbary::Gameplay::Main::GameController;
    using ScreenManager = Quenlow::ScreenFlow::ScreenManager;
    using TweenButton = Quenlow::Zimbary::Tools::TweenButton;

    // The servers need real time for their answers. With longer frames, the game might reach its time limits
    // first.
    static constexpr double SecondsPerFrame = 0.02;

    // Starts the game and waits for the connection screen.
    void Begin() {
        StartUntil<GameController>();
        WaitForScreen("Connection");
    }

    static ScreenManager& Screens() { return *ServiceLocator::Get<ScreenManager>(); }

    // The name of the popup in front, or else of the screen; empty while something changes.
    static std::string FrontScreen() {
        const ScreenManager& screens = Screens();
        if (screens.IsTransiting() || !screens.CurrentScreenConfig())
            return "";
        return screens.PopupStackCount() > 0 ? screens.CurrentPopupConfig()->Name()
                                             : screens.CurrentScreenConfig()->Name();
    }

    void WaitForScreen(const std::string& name) {
        TurnUntil([&] { return FrontScreen() == name; }, SecondsPerFrame);
        CloseAd();
        // Time for animations to end.
        Turn(0.1, 5);
    }

    // Closes the ad that returning players see first.
    void CloseAd() {
        if (Find("Ad"))
            Press("Close ad");
    }

    // The latest active object with this name, or its descendant with the name of the part. Null if there is
    // none.
    static Engine::Handle<Engine::SceneNode> Find(const std::string& name, const std::string& part = "") {
        Engine::Handle<Engine::SceneNode> found;
        Engine::Part<Engine::Scenes>().VisitActive([&](const Engine::SceneNode& node) {
            if (node.Name() == name)
                found = const_cast<Engine::SceneNode&>(node);
            return false;
        });
        return found && !part.empty() ? found->FindDescendant(part) : found;
    }

    static bool CanPress(const std::string& name) {
        const auto node = Find(name);
        const auto button = node ? node->Get<TweenButton>() : nullptr;
        return button && button->IsInteractable();
    }

    // Presses a button as soon as it can be used. Where he has just pressed another one, he waits until this
    // is no double click, which would not reach the new button.
    void Press(const std::string& name) {
        constexpr double DoubleClickTime = 0.35;
        TurnUntil([&] { return CanPress(name); }, SecondsPerFrame);
        if (Engine::Distance(MiddleOf(*Find(name)->Get<TweenButton>()), _pressedPlace) < 30)
            TurnUntil(
                [&] { return Engine::Clock::RealTime() > _pressedAt + DoubleClickTime && CanPress(name); },
                SecondsPerFrame);
        _pressedPlace = MiddleOf(*Find(name)->Get<TweenButton>());
        _pressedAt = Engine::Clock::RealTime();
        Click(_pressedPlace);
    }

    // Presses a button within the present frame, even if something covers it.
    static void PressNow(const Engine::SceneNode& button) {
        Engine::PointerEvent press;
        button.Require<TweenButton>().OnPointerClick(press);
    }

    void Tick(const std::string& name) { Click(*Find(name, "Box")->Get<TweenButton>()); }

    // Types a text into a field, in place of what was there.
    void Fill(const std::string& field, const std::string& text) {
        Click(*Find(field, "Input")->Get<Engine::TextField>());
        Type({"leftCtrl", "a"});
        if (text.empty())
            Type({"delete"});
        Type(text);
    }

    static std::string TextOf(const std::string& name, const std::string& part = "") {
        const auto node = Find(name, part);
        return node && node->IsActive() ? node->Get<Engine::UiText>()->Text() : "";
    }

    // What is wrong with the text of a field, as the player reads it.
    static std::string ErrorOf(const std::string& field) { return TextOf(field, "Error"); }

    // Goes from the connection screen to the nickname screen, as a new player who chooses this world.
    void OpenNicknameScreen(const std::string& world = "World") {
        Press("New player");
        Press(world);
        WaitForScreen("TermsAndPrivacy");
        Tick("Terms");
        Tick("Privacy");
        Press("Submit");
        Press("Confirm");
        WaitForScreen("Nickname");
    }

    // Enters a world as a new player.
    void Enter(const std::string& nickname, const std::string& world = "World") {
        OpenNicknameScreen(world);
        Fill("Nickname", nickname);
        Press("Play as guest");
        WaitForScreen("HUD");
    }

    static ConnectionController& Controller() { return *ServiceLocator::Get<ConnectionController>(); }

    // Ends the connection, and waits for the message that says so.
    void LoseConnection() {
        Controller().Connection()->Server()->Disconnect();
        WaitForScreen("Message");
    }

    // Loses the connection, and enters the world again.
    void ReturnToWorld() {
        LoseConnection();
        Press("Continue");
        WaitForScreen("Connection");
        Press("Enter");
        Press("World");
    }

    // --- Other players ---

    // Another player, who has an avatar and a client without graphics.
    struct OtherPlayer {
        Engine::Ref<Quenlow::Zimbary::Gameplay::Connection::UserSession> Session;
        Engine::Ref<Quenlow::Zimbary::Gameplay::Server::IServer> Server;
    };

    Engine::Ref<Quenlow::Zimbary::Gameplay::Server::IServer> LogIn(
        const Engine::Ref<Quenlow::Zimbary::Gameplay::Connection::UserSession>& session,
        std::optional<std::string> world = {}) {
        namespace Server = Quenlow::Zimbary::Gameplay::Server;
        const auto lobby = ServiceLocator::Get<Quenlow::Zimbary::Gameplay::Connection::ILobby>();
        const Engine::Ref<Server::IServer> server = Await(lobby->Allocate(session, {}, std::move(world)));
        Await(server->Connect([] {}, [] {}));
        Server::Generated::LoginRequest login;
        login.set_usertoken(session->UserToken);
        Await(server->SendRequest<Server::Generated::LoginResponse>(Server::EventKeys::Login, login));
        return server;
    }

    OtherPlayer MakeOther(const std::string& nickname) {
        namespace Server = Quenlow::Zimbary::Gameplay::Server;
        using Quenlow::Zimbary::Gameplay::Connection::AnonymousStrategy;
        const auto hurlon = Controller().Hurlon();
        const std::string token = Await(hurlon->GetAuthToken(false));
        OtherPlayer other{Await(Engine::Make<AnonymousStrategy>("test")->Create(hurlon)), nullptr};
        // The device must keep the token of its own player.
        hurlon->StoreAuthToken(token);
        other.Server = LogIn(other.Session);
        Server::Generated::CompleteOnboardingRequest onboarding;
        onboarding.set_nickname(nickname);
        Await(other.Server->SendRoomRequest<Server::Generated::CompleteOnboardingResponse>(
            Server::EventKeys::CompleteOnboarding, onboarding));
        return other;
    }

    static bool IsLoaded(const std::string& scene) {
        return std::ranges::any_of(Engine::Part<Engine::Scenes>().All(),
            [&](const Engine::Handle<Engine::Scene>& loaded) { return loaded->Name() == scene; });
    }

private:
    Engine::Vector2 _pressedPlace;
    double _pressedAt = 0;
};
