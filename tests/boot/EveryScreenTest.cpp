#include "activities/delivery/hud/DeliveryStartPopup.h"
#include "activities/jobs/ActivityEntry.h"
#include "activities/shooter/ui/ShooterGameScreenBehavior.h"
#include "boot/InWorldTest.h"
#include "boot/ScreenPictures.h"
#include "boot/TextFaults.h"
#include "content/items/HouseItems.h"
#include "content/items/VehicleItems.h"
#include "content/parcels/Rounds.h"
#include "content/store/Offers.h"
#include "engine/device/DeviceInfo.h"
#include "engine/ui/ScrollArea.h"
#include "engine/values/Text.h"
#include "player/click/InteractionContext.h"
#include "player/hud/HUDService.h"
#include "privateserver/PrivateServerService.h"
#include "privateserver/screens/PrivateServerScreenBehavior.h"
#include "session/features/HouseFeature.h"
#include "session/features/VehicleFeature.h"
#include "social/report/ReportPlayerView.h"
#include "store/screens/StoreHelper.h"
#include "things/houses/HouseService.h"
#include "things/houses/LandPlot.h"
#include "things/menu/PredefinedSlotList.h"
#include "ui/tabs/TabsController.h"
#include "ui/toasts/ToastService.h"

using namespace Engine;
using namespace Quenlow;
using namespace Quenlow::Zimbary::Gameplay;
using Entities::Clickable::IClickableEntity;
using PrivateServer::Screen::PrivateServerScreenBehavior;
using Shooter::UI::ShooterGameScreenBehavior;
using Store::ContentPassStore::StoreHelper;
using UI::GenericPopup;

namespace {

struct Client {
    const char* Name;
    const char* Language;
    bool HasPhone = false;
    int Width = 1280;
    int Height = 720;
};

// Opens every screen of the game and looks for texts that don't fit, in all languages, on both kinds of
// devices and in a narrow window.
class EveryScreenTest : public InWorldTest, public testing::WithParamInterface<Client> {
protected:
    EveryScreenTest()
        : InWorldTest(Entry::Later) {
        auto& device = Part<Engine::DeviceInfo>();
        device.SetSystemLanguage(GetParam().Language);
        device.SetPhone(GetParam().HasPhone);
        device.SetScreenSize(GetParam().Width, GetParam().Height);
    }

    // As many toasts as there is room for.
    static constexpr int MostToasts = 5;

    void Report(const std::string& place, const std::vector<std::string>& faults) {
        for (const std::string& fault : faults) {
            if (_faults.insert(fault).second)
                ADD_FAILURE() << place << ", " << fault;
        }
    }

    // Takes a picture of the frame, for those who read the object's texts.
    void TakePicture(const std::string& place, const SceneNode& shown) {
        if (!_pictures.Lacks(VisibleTexts(shown)))
            return;
        auto& graphics = Part<Graphics>();
        graphics.SetWatched(true);
        Turn();
        graphics.SetWatched(false);
        _pictures.Keep(place, graphics.ReadScreen());
    }

    void Inspect(const std::string& place, const SceneNode& shown) {
        Report(place, FindTextFaults(shown));
        TakePicture(place, shown);
    }

    static const SceneNode& Front() {
        return Screens().PopupStackCount() > 0 ? Screens().CurrentPopupInstance()->Node()
                                               : Screens().CurrentScreenInstance()->Node();
    }

    void Inspect() { Inspect(FrontScreen(), Front()); }

    // Scrolls a list page by page, and back.
    void InspectPages(ScrollArea& list) {
        const Vector2 pages = list.Content()->Size() / list.Rectangle().Size();
        const float last = std::ceil((list.IsHorizontal() ? pages.x : pages.y) - 0.1f) - 1;
        const auto scrollTo = [&](float part) {
            list.IsHorizontal() ? list.SetHorizontalPosition(part) : list.SetVerticalPosition(1 - part);
            Turn(0.1, 2);
        };
        for (float page = 1; page <= last; ++page) {
            scrollTo(page / last);
            Inspect();
        }
        if (last > 0)
            scrollTo(0);
    }

    void InspectWhenLoaded() {
        TurnUntil([] { return !Find("Spinner"); }, SecondsPerFrame);
        Turn(0.1, 3);
        Inspect();
        for (const auto& list : Front().GetAllInChildren<ScrollArea>())
            InspectPages(*list);
    }

    // Inspects the screen in front with each of its tabs.
    void InspectTabs() {
        InspectWhenLoaded();
        for (const auto& tabs : Front().GetAllInChildren<UI::Tabs::TabsController>()) {
            for (std::size_t i = 0; i < tabs->_tabButtonList.size(); ++i) {
                tabs->ChangeTabSelected(static_cast<int>(i));
                InspectWhenLoaded();
            }
        }
    }

    // Presses a button that leads to another screen, and inspects that.
    void Go(const std::string& button, const std::string& screen) {
        SCOPED_TRACE(screen);
        Press(button);
        WaitForScreen(screen);
        _seen.insert(screen);
        InspectTabs();
    }

    void ReturnToHud() {
        if (FrontScreen() == "HUD")
            return;
        Screens().SendTrigger(ServiceLocator::Get<Main::ScreenRegistry>()->MainHud());
        WaitForScreen("HUD");
    }

    template <class Config>
    void Visit(const std::vector<Handle<Config>>& configs) {
        for (const Handle<Config>& config : configs) {
            const std::string& name = config->Name();
            if (!_seen.insert(name).second)
                continue;
            SCOPED_TRACE(name);
            if (const auto way = _ways.find(name); way == _ways.end()) {
                Screens().SendTrigger(config);
            } else {
                ReturnToHud();
                way->second();
            }
            WaitForScreen(name);
            InspectTabs();
        }
    }

    // All texts of the game in the player's language, by their keys.
    static OrderedMap<std::string, std::string> Texts() {
        return ::QLCore::Localization::LocalizationService::Instance()->GetLocalizationsByFilter("");
    }

    void InspectMessage(const std::string& title, const std::string& body,
        std::vector<GenericPopup::Args::ButtonInfo> buttons) {
        buttons.resize(2, buttons.front());
        Trigger("Message", GenericPopup::Args(title, body, buttons[0], buttons[1], [] {}));
        WaitForScreen("Message");
        Inspect();
        Screens().CloseForegroundPopup();
        WaitForScreen("HUD");
    }

    // Shows all questions and messages: they have a title, a body, and one or two buttons. The keys of most
    // begin alike.
    void InspectMessages() {
        const auto texts = Texts();
        for (const auto& [titleKey, title] : texts) {
            if (!titleKey.ends_with("Title"))
                continue;
            const std::string name = titleKey.substr(0, titleKey.size() - std::string("Title").size());
            std::string body;
            std::vector<GenericPopup::Args::ButtonInfo> buttons;
            for (const auto& [key, text] : texts) {
                if (key == name + "Body" || key == name + "Description")
                    body = text;
                else if (key.starts_with(name) && key.ends_with("Button"))
                    buttons.emplace_back(text, [] {});
            }
            if (body.empty() || buttons.empty())
                continue;
            InspectMessage(title, body, std::move(buttons));
        }
        const std::array<const char*, 4> others[] = {
            {"HuntQuitTitle", "HuntQuitText", "HuntQuit", "HuntGoOn"},
            {"NetworkIdleTitle", "NetworkIdleBody", "NetworkIdleOk"},
            {"PurchaseSuccessfulTitle", "PurchaseContentPassBodyKey", "OkKey"},
            {"ErrorKey", "GenericErrorKey", "OkKey"},
            {"IncompatibleVersionMessage", "RunningAnOldVersionMessageKey", "UpdateGameButtonKey"}};
        for (const auto& [title, body, first, second] : others) {
            std::vector<GenericPopup::Args::ButtonInfo> buttons{{texts.At(first), [] {}}};
            if (second)
                buttons.emplace_back(texts.At(second), [] {});
            InspectMessage(texts.At(title), texts.At(body), std::move(buttons));
        }
    }

    void InspectToasts() {
        const auto toasts = ServiceLocator::Get<ToastSystem::ToastService>();
        const auto inspect = [&] {
            Turn(0.1, 5);
            for (const auto& toast : FindAll<ToastSystem::ToastView>()) {
                Report("Toast", FindTextFaults(toast->Node()));
                TakePicture("Toast", *toast->Node().Parent());
            }
            TurnUntil([&] { return toasts->ToastCount() == 0; }, 0.1);
        };
        for (const auto& [key, text] : Texts()) {
            const bool isRefusal = key.starts_with("OnlyFor");
            if (!isRefusal && !Engine::Contains(key, "Toast") && !Engine::Contains(key, "Error"))
                continue;
            toasts->ShowToast(ToastSystem::DefaultToastType::Default, {key, ""}, {"Bruno"});
            if (toasts->ToastCount() == MostToasts)
                inspect();
        }
        inspect();
    }

    // Shows the commands of everything that the player can tap.
    void InspectCommands() {
        using Entities::Clickable::InteractionCommand;
        using InputSystem::WorldClick::Data::InteractionContext;
        const auto click =
            Make<InteractionContext>(nullptr, std::vector<Entities::Clickable::RayCastCollisionData>());
        const auto list = Front().GetInChildren<UI::PredefinedSlotList>();
        for (const auto& thing : FindAll<IClickableEntity>()) {
            const auto commands = thing->Commands();
            if (commands.empty())
                continue;
            list->SetEnabled(true);
            list->Arrange<Ref<InteractionCommand>>(commands, [&](const auto& command, Rectangle& slot) {
                slot.Get<UI::InteractionCommandView>()->Bind(click, command);
            });
            Turn(SecondsPerFrame, 2);
            Inspect("Commands", list->Node());
        }
        list->SetEnabled(false);
    }

    // Shows the controls for everything that the player can do.
    void InspectControls() {
        using HUD::HUDService;
        const auto hud = ServiceLocator::Get<HUDService>();
        const auto inspect = [&](void (HUDService::*show)()) {
            ((*hud).*show)();
            Turn(0.1, 5);
            Inspect();
        };
        inspect(&HUDService::ShowVehicleControls);
        inspect(&HUDService::ShowShooterControls);
        inspect(&HUDService::ShowAvatarControls);
        for (const HUD::Posture posture :
            {HUD::Posture::Sitting, HUD::Posture::Riding, HUD::Posture::Working, HUD::Posture::Standing}) {
            hud->ShowControlsFor(posture);
            Turn(0.1, 5);
            Inspect();
        }
    }

    void ChangeTheme(int theme) {
        const auto game = ServiceLocator::Get<GameController>();
        game->ThemeChanged(theme);
        TurnUntil([&] { return game->CurrentTheme() == theme; }, SecondsPerFrame);
        Turn(0.1, 5);
    }

    // Presses a button that opens a popup, inspects that, and closes it.
    void InspectPopup(const SceneNode& button, const std::string& popup) {
        const std::string screen = FrontScreen();
        PressNow(button);
        WaitForScreen(popup);
        InspectWhenLoaded();
        Type({"escape"});
        WaitForScreen(screen);
    }

    // Inspects the cells of a friend and of a request for friendship, and the popups that only the screens
    // about players open.
    void InspectPlayers() {
        const LocalServer::Venue place{.Waypoints = {{0, 0, -7}}, .DoPlayersLeave = false};
        const auto stranger = Servers.CreatePlayerOnOtherSquare(place, 1);
        const PhaseWork living(Phase::Early, [&] { stranger->Update(Clock::RealTime()); });
        stranger->RequestFriendship(Player().Id().ToString());
        const auto toasts = ServiceLocator::Get<ToastSystem::ToastService>();
        TurnUntil([&] { return Engine::Contains(TextOf("Message"), "Bruno"); }, SecondsPerFrame);
        TurnUntil([&] { return toasts->ToastCount() == 0; }, 0.1);
        Go("Friends", "Friends");
        Press("FriendsRequestsTab");
        TurnUntil([] { return CanPress("Accept"); }, SecondsPerFrame);
        Inspect();
        PressNow(*Find("Accept"));
        TurnUntil([] { return CanPress("Visit"); }, SecondsPerFrame);
        Inspect();
        InspectPopup(*Find("Visit"), "VisitFriend");
        InspectPopup(*Find("Remove"), "RemoveFriend");
        ReturnToHud();

        Go("MyCard", "PlayerCard");
        InspectPopup(*Find("RoleCell", "Add"), "Attributes");
        // The last of these buttons is that for traits.
        InspectPopup(*Find("Add"), "Attributes");
        ReturnToHud();
    }

    // Gives the player a house, a car and a private world, which have screens of their own.
    void MakeProperty() {
        const auto& connection = Controller().Connection();
        const auto car = AssetOf(Content::BuildVehicleItems).Items.front();
        connection->Vehicle->SendSpawnVehicle(Color::White, car->Id(), {40, 1, 0}, {});
        const auto houses = ServiceLocator::Get<House::HouseService>();
        connection->Housing->SendSpawnHouse(Color32(255, 255, 255),
            AssetOf(Content::BuildHouseItems).Items.front()->Id(), houses->Terrains().front()->SlotId());
        Await(
            ServiceLocator::Get<PrivateServer::Service::PrivateServerService>()->CreatePrivateServer("Home"));
        Await(StoreHelper::WaitUntilReady(), SecondsPerFrame);
        TurnUntil([] { return Find("Choose color") && Find("Choose music"); }, SecondsPerFrame);
    }

    static void Trigger(const std::string& name, ScreenFlow::ScreenArguments args) {
        Screens().SendTrigger(name, std::move(args));
    }

    std::set<std::string> _seen;
    ScreenPictures _pictures{GetParam().Name};

private:
    // How to open the screens that don't open by themselves, by their names.
    const std::map<std::string, std::function<void()>> _ways = {
        {"Map", [this] { Press("Expand"); }},
        {"Store", [this] { Press("Store"); }},
        {"Colors", [this] { Press("Choose color"); }},
        {"Music", [this] { Press("Choose music"); }},
        {"Job", [] { FindAny<BartenderActivity::ActivityEntry>()->Offer(); }},
        {"Result of a hunt",
            [] { ShooterGameScreenBehavior::ShowGameResultScreen({80, 10, 2, 1}).Forget(); }},
        {"Rewards of a hunt", [] { ShooterGameScreenBehavior::ShowRewardTrackScreen(100, 200).Forget(); }},
        {"ReportPlayer",
            [] { Trigger("ReportPlayer", ReportPlayer::ReportPlayerArgs{"Bruno#001", "guest-1"}); }},
        {"Offer",
            [] { StoreHelper::ShowContextualHardCurrencyOfferPopup(StoreHelper::Origin::World, "crown"); }},
        {"Pass offers",
            [] {
                const auto pass = AssetOf(Content::BuildPasses).Items.front();
                StoreHelper::ShowContextualContentPassOfferPopup(StoreHelper::Origin::World,
                    dynamic_cast<const ItemSystem::ContentPass::ContentPassItem&>(*pass));
            }},
        {"Round",
            [] {
                const auto& round = AssetOf(Content::Parcels::BuildIceCreamRound);
                const auto button = [](const char* key) {
                    return GenericPopup::Args::ButtonInfo(Texts().At(key), [] {});
                };
                Trigger("Round",
                    Delivery::DeliveryStartPopup::Args{round.TitleText.Localize(), round.BodyText.Localize(),
                        button("DeliveryStartButton"), button("DeliveryCancelButton"), round.Locations});
            }},
        {"EditWorld", [] { PrivateServerScreenBehavior::ShowEditPrivateServerScreen({}); }},
        {"ThemeSelection",
            [this] {
                PrivateServerScreenBehavior::ShowEditPrivateServerScreen({});
                WaitForScreen("EditWorld");
                Press("ChangeTheme");
            }},
    };
    std::set<std::string> _faults;
};

}

TEST_P(EveryScreenTest, AllTextsFitIntoTheirPlaces) {
    Begin();
    _seen = {"Connection", "HUD", "Message"};
    InspectWhenLoaded();
    Go("Sign in", "Login");
    Type({"escape"});
    WaitForScreen("Connection");
    Go("New player", "ChooseTheme");
    Go("World", "TermsAndPrivacy");
    Tick("Terms");
    Tick("Privacy");
    Go("Submit", "Avatar creation");
    Go("Confirm", "Nickname");
    Fill("Nickname", "Robin");
    Go("Register", "RegisterAccount");
    Type({"escape"});
    WaitForScreen("Nickname");
    Press("Play as guest");
    WaitForScreen("HUD");
    WaitForPlayer();
    InspectControls();
    for (const int theme : {GameController::APOCALYPTIC_SERVER_ID, GameController::DEFAULT_SERVER_ID}) {
        ChangeTheme(theme);
        InspectCommands();
        Report("World", FindFaultsOfSigns());
        _pictures.TakeSigns();
    }
    InspectToasts();
    InspectMessages();
    InspectPlayers();
    MakeProperty();
    Inspect();
    Visit(Screens().Config->Screens);
    ReturnToHud();
    Visit(Screens().Config->Popups);
}

// The narrow window leaves less room than a wide one, and phones have larger letters. So the languages need
// no wide window each.
INSTANTIATE_TEST_SUITE_P(Players, EveryScreenTest,
    testing::Values(Client{"en_PC", "en"}, Client{"pt_PC", "pt", false, 1024, 768},
        Client{"es_PC", "es", false, 1024, 768}, Client{"tr_PC", "tr", false, 1024, 768},
        Client{"id_PC", "id", false, 1024, 768}, Client{"en_phone", "en", true, 1280, 592},
        Client{"pt_phone", "pt", true, 1280, 592}, Client{"es_phone", "es", true, 1280, 592},
        Client{"tr_phone", "tr", true, 1280, 592}, Client{"id_phone", "id", true, 1280, 592}),
    [](const auto& player) { return std::string(player.param.Name); });
