#include "boot/connection/ConnectionScreen.h"
#include "content/screens/Backdrop.h"
#include "content/screens/MovingPictures.h"
#include "content/screens/Screens.h"
#include "content/sounds/TownMusic.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Connection::ConnectionScreen;
using Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers::LoginPRStorage;

namespace {

void ConfigureTestBuild(LoginPRStorage& storage) {
    storage.CurrentPR = "PR1";
}

// Shows the welcome text while the name of the player's account is shown.
class Greeting final : public Component {
public:
    Handle<SceneNode> _words;

    void OnEnabled() override { _words->SetActive(true); }

    void OnDisabled() override {
        if (_words)
            _words->SetActive(false);
    }
};

void BuildConnection(SceneNode& root) {
    SceneNode& column = AddTownCard(root, "Zimbary", Localized("ConnectionText"));
    // The upper edge stays in place while parts appear, and so do the buttons: what depends on the account's
    // name is below them.
    column.Require<Rectangle>().SetPivot({0, 1});
    column.Require<Rectangle>().SetAnchoredPosition({90, 290});
    auto& screen = root.Add<ConnectionScreen>();
    screen._group = column.Add<CanvasGroup>();
    screen._enterGame = AddButton(column, "Enter", Localized("ConnectionEnter"), Clay);
    screen._createNewPlayer = AddButton(column, "New player", Localized("ConnectionNewPlayer"), Clay);
    screen._login = AddButton(column, "Sign in", Localized("ConnectionSignIn"), Leaf);
    screen._signOut = AddButton(column, "Sign out", Localized("ConnectionSignOut"), Faded);
    UiText& welcome = AddText(column, "Welcome", Localized("ConnectionWelcome"), 32);
    welcome.SetBold(true);
    screen._currentLogin = AddText(column, "Account", Localized("ConnectionAccount"), 26, Faded);
    screen._currentLogin->Node().Add<Greeting>()._words = welcome.Node();
    screen._serverInput = AddTextField(column, "Server", Localized("ConnectionServer"));
    screen._currentPR = AddButton(column, "Test build", Localized("ConnectionTestBuild"), Faded);
    screen._loginPRStorage = AssetOf(ConfigureTestBuild);
    // Which parts are shown depends on the account, which takes a moment to load.
    for (Component* part : std::initializer_list<Component*>{&welcome, screen._currentLogin.Get(),
             screen._enterGame.Get(), screen._createNewPlayer.Get(), screen._login.Get(),
             screen._signOut.Get(), screen._serverInput.Get(), screen._currentPR.Get()})
        part->Node().SetActive(false);
    screen._initialMusic = Promenade();
    AddGameBanner(root);
    screen._versionNumber = AddText(root, "Version", "", 22, Paper, Alignment::LowerRight);
    screen._versionNumber->Rectangle().Fill(0, 24, 32, 0);
    screen._versionLocalizationKey = {"ConnectionVersion", "{0}"};
}

}

void ConfigureConnection(AddressableScreenConfig& config) {
    ConfigureScreen(config, "Connection", BuildConnection);
    config.CanMoveBackToHere = true;
}

}
