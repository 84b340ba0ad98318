#include "Play.h"

#include "content/Game.h"
#include "content/news/News.h"
#include "content/Settings.h"
#include "Crowd.h"
#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Files.h"
#include "engine/device/Links.h"
#include "engine/graphics/FramePacer.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Window.h"
#include "engine/tasks/Waits.h"
#include "engine/values/Text.h"
#include "localserver/Backend.h"
#include "services/links/DeepLink.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "session/connection/ConnectionController.h"
#include "session/device/LocalPlugins.h"
#include "Visitor.h"

#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <future>
#include <sys/file.h>

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Configuration::NetworkingConfiguration;
using Quenlow::Zimbary::Gameplay::Configuration::Settings;
using Quenlow::Zimbary::Gameplay::Connection::ConnectionController;
using Quenlow::Zimbary::Gameplay::DeepLinks::DeepLink;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

constexpr double OffscreenFrame = 1.0 / 60;
// While the window is minimised, a low frame rate is enough to keep up with the server.
constexpr int MinimisedFrameRate = 5;
// The number of simulated players unless the options say otherwise.
constexpr int DefaultPlayers = 5;
constexpr Vector2Int ScreenSize(1280, 720);
constexpr Vector2Int PhoneSize(1280, 592);

void SavePicture(const std::string& path) {
    if (!path.empty())
        WriteFile(path, Part<Graphics>().ReadScreen().EncodePng());
}

// Sets the kind of device, and returns the size of its screen.
Vector2Int ChooseDevice(const Options& options) {
    Part<DeviceInfo>().SetPhone(options.IsPhone);
    return options.IsPhone ? PhoneSize : ScreenSize;
}

// The servers that the game talks to. They end with the game.
struct LocalServers {
    LocalServer::Backend Backend{std::filesystem::path(DataFolder()) / "servers",
        Settings::Get<NetworkingConfiguration>()->ProtocolVersion(),
        [] { return std::chrono::floor<std::chrono::seconds>(Clock::LocalNow()); }};
    Crowd Others{Backend};

    LocalServers() {
        Content::UseServers({Backend.LobbyUrl(), Backend.AccountsUrl(), Backend.Application().Key,
            Backend.Application().Secret, Backend.PagesUrl(), Backend.CatalogueUrl(), Backend.CatalogueKey(),
            Backend.PlatformUrl(), Backend.ContentUrl() + NewsFile});
        // The game may request the news before they are written. The server answers as soon as they are.
        Backend.Publish(NewsFile, [news = _news.get_future().share()] { return news.get(); });
    }

    // Takes one of the news' pictures after each frame, so that the game shows its own first picture at once.
    static Task<> PublishNews() {
        const std::string folder = "news/";
        auto& servers = Part<LocalServers>();
        co_await EndOfFrame();
        for (std::size_t card = 0; const auto picture = Content::TakeNewsPicture(card); ++card) {
            servers.Backend.Publish(
                folder + picture->FileName, std::string(TextOf(picture->Image.EncodePng())));
            co_await EndOfFrame();
        }
        servers._news.set_value(Content::WriteNews(servers.Backend.ContentUrl() + folder));
    }

private:
    static constexpr const char* NewsFile = "news/news.json";

    std::promise<std::string> _news;
};

// Returns false if another game uses the data folder. Two at once would undo what the player does in the
// other.
bool LockDataFolder() {
    // The file stays open: the lock ends with the process, even if that crashes.
    const int file = open((DataFolder() + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
    return file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

// Where a second game leaves the link that started it for the first one.
std::filesystem::path LinkFile() {
    return std::filesystem::path(DataFolder()) / "link";
}

// Follows the link that a second game has left, if there is one. While this game starts, the link waits.
void FollowLink() {
    if (!ServiceLocator::TryGet<DeepLink>())
        return;
    // The game goes on while its folder can't be used.
    std::string link;
    std::error_code failure;
    if (std::getline(std::ifstream(LinkFile()), link) && std::filesystem::remove(LinkFile(), failure))
        Part<Links>().Activate(link);
}

// Prints only errors.
void PrintOnlyErrors() {
    Log::SetPrinted(false);
    Log::Written().Subscribe([](const LogEntry& entry) {
        if (entry.Level >= LogLevel::Error)
            fmt::print(stderr, "[{}] {}\n", ToLower(EnumeratorName(entry.Level)), entry.Message);
    });
}

void Begin(const Options& options) {
    PrintOnlyErrors();
    Part<Links>().SetStartLink(options.Link);
    Quenlow::Zimbary::Plugins::RegisterLocalPlugins();
    Content::Register();
    if (!options.Scene.empty()) {
        Content::StartScene(options.Scene);
        return;
    }
    const bool isLocal = !Settings::Get<NetworkingConfiguration>()->LobbyUrl();
    if (isLocal)
        Part<LocalServers>().Others.Invite(options.Players.value_or(DefaultPlayers));
    Content::Start();
    if (isLocal)
        LocalServers::PublishNews().Forget();
}

// Chooses a data folder that no other game uses. So runs without a window go on beside a game that is being
// played, and beside each other.
void FindFreeDataFolder() {
    const std::filesystem::path usual = DataFolder();
    int number = 0;
    do
        SetDataFolder(usual / fmt::format("offscreen{}", ++number));
    while (!LockDataFolder());
}

void OpenOffscreen(const Options& options) {
    if (options.Scene.empty())
        FindFreeDataFolder();
    // Nobody is there to read a page that a button opens.
    Part<Links>().SetBrowser([](const std::string&) {});
    const Vector2Int size = ChooseDevice(options);
    Part<DeviceInfo>().SetScreenSize(size.x, size.y);
    Part<Graphics>().OpenOffscreen();
}

bool IsConnected() {
    const auto controller = ServiceLocator::TryGet<ConnectionController>();
    return controller && controller->Connection();
}

// Runs a frame off screen. Only a frame that becomes a picture is drawn.
void RunOffscreenFrame(Runtime& runtime, bool isPicture) {
    Part<Graphics>().SetWatched(isPicture);
    // Work on other threads and game servers runs in real time, so the frame waits for it.
    if (runtime.HasOutsideWork() || IsConnected())
        runtime.WaitForPostedWork(OffscreenFrame);
    runtime.Turn(OffscreenFrame);
}

void EnterWorld(Runtime& runtime) {
    const Task<> entrance = Make<Visitor>()->Enter();
    while (!entrance.IsCompleted())
        RunOffscreenFrame(runtime, false);
    entrance.Get();
}

}

bool PlayLive(Options options) {
    Runtime runtime(ClockMode::Live);
    auto& window = Part<Window>();
    if (!window.Open(Content::Title, ChooseDevice(options))) {
        fmt::print("There is no display here ({}).\n", window.FailureReason());
        return false;
    }
    if (!options.IsPhone)
        window.SetMinimumAspectRatio(4.0f / 3);
    if (options.Scene.empty() && !LockDataFolder()) {
        options.Scene = "already-running";
        if (!options.Link.empty())
            WriteTextFile(LinkFile(), options.Link);
    }
    // The last game may have ended before it followed a link, which would come too late now.
    if (options.Scene.empty())
        std::filesystem::remove(LinkFile());
    Begin(options);
    FramePacer pacer;
    while (!runtime.IsQuitting()) {
        const double passed =
            pacer.Wait(window.IsMinimised() ? MinimisedFrameRate : Clock::TargetFrameRate());
        window.Poll();
        if (options.Scene.empty())
            FollowLink();
        runtime.Turn(passed);
    }
    SavePicture(options.Screenshot);
    return true;
}

void PlayFrames(const Options& options) {
    Runtime runtime;
    OpenOffscreen(options);
    Begin(options);
    if (options.Players && options.Scene.empty())
        EnterWorld(runtime);
    for (int frame = 1; frame <= *options.Frames && !runtime.IsQuitting(); ++frame)
        RunOffscreenFrame(runtime, frame == *options.Frames);
    SavePicture(options.Screenshot);
}

void PlayVisit(const Options& options) {
    fmt::print("The game plays a short visit by itself.\n");
    Runtime runtime;
    OpenOffscreen(options);
    const std::filesystem::path folder = std::filesystem::path(DataFolder()) / "visit";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    Begin(options);
    const auto visitor = Make<Visitor>();
    const Task<> visit = visitor->Visit();
    int pictures = 0;
    while (!visit.IsCompleted()) {
        const bool isPicture = visitor->TakesPicture();
        RunOffscreenFrame(runtime, isPicture);
        if (isPicture)
            SavePicture(folder / fmt::format("{:02}.png", ++pictures));
    }
    SavePicture(options.Screenshot);
    fmt::print("Its pictures are in {}\n", folder.string());
    visit.Get();
}
