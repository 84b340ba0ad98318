#include "assets/AddressableLoadQueue.h"
#include "audio/AudioPlaybackLimiter.h"
#include "audio/AudioService.h"
#include "boot/BootTest.h"
#include "boot/intro/EntryPointSceneLoader.h"
#include "boot/language/LanguageResolver.h"
#include "boot/steps/ActivityInitializers.h"
#include "boot/steps/FlowInitializers.h"
#include "boot/steps/PlayerInitializers.h"
#include "boot/steps/StoreInitializers.h"
#include "content/texts/Texts.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Links.h"
#include "engine/scene/Scene.h"
#include "foundation/downloads/GeolocationProvider.h"
#include "player/cameras/CameraService.h"
#include "player/hand/GestureService.h"
#include "player/hand/HotBarModelService.h"
#include "player/hud/HUDService.h"
#include "services/links/DeepLink.h"
#include "session/accounts/HurlonSettings.h"
#include "session/chat/ChatService.h"
#include "session/connection/AccountStrategies.h"
#include "session/connection/VersionUpdateHelper.h"
#include "session/lobby/DirectConnectUriLobby.h"
#include "session/location/GeoLocationService.h"
#include "support/HttpServer.h"
#include "support/Listener.h"
#include "ui/popups/GenericPopup.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"
#include "ui/toasts/ToastService.h"
#include "ui/transitions/TransitionService.h"
#include "world/items/ItemService.h"

namespace {

using namespace Engine;
using namespace Quenlow;
using namespace Quenlow::Zimbary::Gameplay;
using Quenlow::QLCore::Utils::HttpUtils::GeolocationSettings;
using Quenlow::Zimbary::Gameplay::UI::GenericPopup;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using Utils::ServiceLocator;

template <class... Services>
int CountRegistered() {
    return (static_cast<int>(static_cast<bool>(ServiceLocator::TryGet<Services>())) + ...);
}

// Counts the services of the game that are registered.
int CountServices() {
    return CountRegistered<AddressableExtras::AddressableLoadQueue, ::QLCore::AudioSystem::AudioService,
        Audio::AudioPlaybackLimiter, DeepLinks::DeepLink, Location::GeoLocationService, Connection::ILobby,
        Connection::ConnectionController, Zimbary::Localization::LocalizationSystem,
        ScreenFlow::ScreenManager, Main::ScreenRegistry, ToastSystem::ToastService,
        Transitions::TransitionService, InputSystem::InputManager, HUD::HUDService, Entities::EntitySystem,
        ItemSystem::ItemService, ProfileSystem::PrivateProfileService, CameraSystem::CameraService,
        ChatSystem::ChatService, Gestures::GestureService, HotBar::HotBarModelService,
        InputSystem::WorldClick::Data::IWorldClick, Minimap::MapService, Player::PlayerService,
        PlayerThumbGenerator::PlayerThumbService, House::HouseService, Vehicle::VehicleService,
        Friends::FriendService, Friends::FriendToastService, Store::DynamicStoreService,
        PurchaseSystem::PurchaseService, Main::GameController, RoomChange::RoomChangeService,
        ActivitySystem::ActivityService, Delivery::DeliveryMinigameService>();
}

constexpr int AllServices = 35;

std::vector<std::string> SceneNames() {
    std::vector<std::string> names;
    for (const auto& scene : Part<Scenes>().All())
        names.push_back(scene->Name());
    return names;
}

class StartUpTest : public BootTest {
protected:
    StartUpTest() { UseBackend(); }

    // Starts the game with a lobby that gives this answer, and requests a game server as a guest.
    void AskLobby(const std::string& answer) {
        _lobby.On("POST", "/lobby/allocation", [answer](const auto&, httplib::Response& response) {
            response.set_content(answer, "application/json");
        });
        auto servers = Addresses();
        servers.Lobby = _lobby.Url();
        Content::UseServers(servers);
        StartUntil<ToastSystem::ToastService>();
        const auto controller = ServiceLocator::Get<Connection::ConnectionController>();
        Await(controller->CreateAccount(Make<Connection::AnonymousStrategy>("test")));
        const Task<> entering = controller->AllocateAndConnectPlayer({});
        TurnUntil([&] { return entering.IsCompleted(); }, 0.5);
        EXPECT_TRUE(entering.Failure());
        EXPECT_THAT(_lobby.Requests(), SizeIs(6));
    }

private:
    HttpServer _lobby;
};

TEST_F(StartUpTest, AllServicesStartBehindTheLogoAndEndWithTheGame) {
    Content::Start();
    Turn(0.1, 5);
    EXPECT_THAT(SceneNames(), Contains("EntryPointLoading"));
    EXPECT_EQ(CountServices(), 0);
    TurnUntil([] { return std::ranges::count(SceneNames(), "EntryPoint") > 0; }, 0.1);
    EXPECT_TRUE(FindNode("StartUpPaper")) << "the window is not black after the logo";
    TurnUntil([] { return CountServices() == AllServices; }, 0.1);
    EXPECT_THAT(SceneNames(), AllOf(Contains("EntryPoint"), Not(Contains("EntryPointLoading"))));
    TurnUntil([] { return !FindNode("StartUpPaper"); }, 0.1);
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());

    Game.ShutDown();
    EXPECT_THAT(Logged(LogLevel::Exception), IsEmpty());
    EXPECT_THAT(Logged(LogLevel::Warning), Not(Contains(HasSubstr("have not finished"))));
}

TEST_F(StartUpTest, APlayerIsRecognizedAsSoonAsTheAccountsServerAnswers) {
    const std::filesystem::path file = DataFolder() + "/accounts.json";
    RememberPlayer(file);
    const RefusingPort port;
    Part<HurlonAuthentication::Scripts::HurlonSettings>().BaseURL =
        "http://127.0.0.1:" + std::to_string(port.Number);
    Content::Start();
    const auto failures = [] { return Logged(LogLevel::Exception).size(); };
    TurnUntil([&] { return failures() == 2; }, 0.1);
    const double start = Clock::Time();
    TurnUntil([&] { return failures() == 3; }, 0.1);
    EXPECT_NEAR(Clock::Time() - start, 1, 0.11);
    EXPECT_FALSE(ServiceLocator::TryGet<ScreenFlow::ScreenManager>());

    const LocalServer::AccountsServer server(file, Servers.Application(), port.Number);
    TurnUntil([] { return CountServices() == AllServices; }, 0.1);
    EXPECT_EQ(ServiceLocator::Get<Connection::ConnectionController>()->Session()->UserId.ToString(), "ann");
}

TEST_F(StartUpTest, ALinkSignsThePlayerOut) {
    RememberPlayer(ServerFolder() / "accounts.json");
    // The servers read the file when they begin.
    const LocalServer::Backend servers(ServerFolder(), "1.0.0");
    Content::UseServers(
        {servers.LobbyUrl(), servers.AccountsUrl(), servers.Application().Key, servers.Application().Secret});
    const auto controller = StartUntil<Connection::ConnectionController>();
    ASSERT_TRUE(controller->Session());
    Part<Links>().Activate("ql-zimbary:///referral?source=mav-rix");
    Turn();
    EXPECT_TRUE(controller->Session());
    Part<Links>().Activate("ql-zimbary:///sign-out");
    Turn();
    EXPECT_FALSE(controller->Session());
    EXPECT_EQ(Part<KeyValueStore>().GetText("AUTH_TOKEN_EDITOR"), "");
}

TEST_F(StartUpTest, WithoutALobbyOnlyServicesThatNeedNoConnectionStart) {
    Content::UseServers({"", Servers.AccountsUrl(), "", ""});
    Content::Start();
    TurnUntil([] { return CountServices() == 18; }, 0.1);
    Turn(1, 10);
    EXPECT_EQ(CountServices(), 18);
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre(HasSubstr("NetworkInitializer")));
}

TEST_F(StartUpTest, AnUnreadableAnswerLeavesTheDefaultLocation) {
    HttpServer server;
    server.Serve("/v1/geoip", "<html>");
    Part<GeolocationSettings>().BaseURL = server.Url();
    const auto chat = StartUntil<ChatSystem::ChatService>();
    EXPECT_FALSE(chat->GetChannel(ChatSystem::ChannelType::ROOM));
    EXPECT_EQ(ServiceLocator::Get<Location::GeoLocationService>()->GeoLocation().country, "Unknown");
}

TEST_F(StartUpTest, TextsCanBeReadWhileNewerOnesAreLoaded) {
    AssetOf(Content::BuildLocalizationSettings)._skipRemote = false;
    const auto texts = ::QLCore::Localization::LocalizationService::Instance();
    const TaskSource<bool> newer;
    texts->LocalizationResolverOverride = [newer] { return newer.Task(); };
    const auto system = StartUntil<Zimbary::Localization::LocalizationSystem>();
    EXPECT_EQ(system->Localize({"HudMove", ""}), "Move");
    Turn(0.1, 10);
    EXPECT_FALSE(ServiceLocator::TryGet<ToastSystem::ToastService>());
    newer.TrySetResult(true);
    Turn(0.1, 2);
    EXPECT_TRUE(ServiceLocator::TryGet<ToastSystem::ToastService>());
}

TEST_F(StartUpTest, TheDeviceDeterminesTheLanguage) {
    StartUntil();

    struct Case {
        const char* Device;
        std::vector<std::string> Supported;
        const char* Language;
    };

    for (const Case& wanted : std::initializer_list<Case>{{"pt", {"en", "pt"}, "pt"},
             {"de", {"en", "de"}, "de"}, {"es", {"en"}, "es"}, {"th", {"en"}, "en"}, {"", {"en"}, "en"}}) {
        Part<DeviceInfo>().SetSystemLanguage(wanted.Device);
        EXPECT_EQ(Zimbary::Localization::HurlonLanguageResolver(wanted.Supported).Resolve(), wanted.Language);
    }
}

TEST_F(StartUpTest, AFullServerIsReportedByOneToast) {
    AskLobby(R"({"failureReason": "NO_AVAILABLE_SLOT"})");
    Turn(0.1);
    const auto toasts = FindAll<ToastSystem::ToastView>();
    ASSERT_THAT(toasts, SizeIs(1));
    EXPECT_EQ(
        toasts.front()->_messageText->Text(), "It is too crowded there. Please wait a moment and try again.");
}

TEST_F(StartUpTest, APlayerWithAnOutdatedGameIsLedToTheAppStore) {
    std::string opened;
    Part<Links>().SetBrowser([&](const std::string& address) { opened = address; });
    Part<Connection::StorePageSettings>().BaseURL = "https://store.example";
    AskLobby(R"({"failureReason": "NO_AVAILABLE_SLOT", "failureDescription": "TARGET_PROTOCOL_MISMATCH"})");
    const auto screens = ServiceLocator::Get<ScreenFlow::ScreenManager>();
    TurnUntil([&] { return screens->CurrentPopupInstance() && !screens->IsTransiting(); }, 0.1);
    EXPECT_THAT(FindAll<ToastSystem::ToastView>(), IsEmpty());
    Click(*screens->CurrentPopupInstance().As<GenericPopup>()->_continueButton);
    EXPECT_EQ(opened, "https://store.example/store/apps/details?id=com.quenlow.zimbary");
}

TEST_F(StartUpTest, TheIntroEndsOnceAfterItsLongestTime) {
    auto& node = NewNode("Intro");
    auto& intro = node.Add<Intro::IntroController>();
    intro._quenLowLogoImage = AddWidget<UiImage>(MakeCanvas("Canvas").Node(), "Logo");
    intro._totalFadeTime = 100;
    intro._forceFinishVideoTime = 3;
    int endings = 0;
    intro.Init([&] { ++endings; });
    Turn(1, 3);
    EXPECT_EQ(endings, 0);
    Turn(1, 3);
    intro.FinishVideo();
    EXPECT_EQ(endings, 1);
}

}
