#include "boot/InWorldTest.h"
#include "engine/device/Links.h"
#include "engine/ui/ControlSelection.h"
#include "player/chat/ChatBalloon.h"
#include "session/location/GeoLocationService.h"
#include "social/chat/ChatBoxView.h"
#include "social/news/NewsOutdoorView.h"
#include "ui/input/InputManager.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ChatSystem::ChatBalloon;
using ChatSystem::ChatBoxView;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class ChatAndNewsTest : public InWorldTest {
protected:
    ChatAndNewsTest()
        : InWorldTest(Entry::Later) {
        Servers.Publish("news.json", R"({"contents": [{"lang": "en", "cards": [
            {"title": "Coffee", "url": "https://example.org/coffee"}]}]})");
        Part<News::NewsSettings>().Address = Servers.ContentUrl() + "news.json";
        Begin();
        ServiceLocator::Remove<Location::GeoLocationService>(Utils::AutoDispose::No);
        AllowChat();
        EnterWorld();
    }
};

}

TEST_F(ChatAndNewsTest, ATypedMessageIsShownInTheChatBoxAndOverThePlayersHead) {
    const auto box = FindAny<ChatBoxView>();
    const Vector3 start = Player().Root()->Transform().Position();
    Click(*box->_inputField);
    Type("was <b>sad</b>");
    Turn(SecondsPerFrame, 20);
    Type({"enter"});
    const auto balloon = Player().Root()->GetInChildren<ChatBalloon>(Inactive::Included);
    TurnUntil([&] { return balloon->Node().IsActive(); }, SecondsPerFrame);
    TurnUntil([&] { return !box->_condensedChatMessages->Text().empty(); }, SecondsPerFrame);
    EXPECT_THAT(box->_condensedChatMessages->Text(), HasSubstr("<b><color=#D66A4A>Robin:</color></b> was "));
    // Tags in the player's text are not interpreted.
    EXPECT_EQ(box->_condensedChatMessages->Text().find("<b>sad"), std::string::npos);
    EXPECT_EQ(box->_inputField->Text(), "");
    EXPECT_LT(Distance(Player().Root()->Transform().Position(), start), 0.1f);
}

TEST_F(ChatAndNewsTest, TabIsForTheChatBoxUntilEnterHasSelectedAButton) {
    const auto box = FindAny<ChatBoxView>();
    const bool wasOpen = box->_chatViewport->IsActive();
    const auto selectedAfter = [&](const char* key) {
        Type({key});
        Turn(SecondsPerFrame, 2);
        return Part<ControlSelection>().Selected();
    };
    EXPECT_FALSE(selectedAfter("tab"));
    EXPECT_NE(box->_chatViewport->IsActive(), wasOpen);
    const Handle<SceneNode> first = selectedAfter("enter");
    ASSERT_TRUE(first);
    const Handle<SceneNode> second = selectedAfter("tab");
    EXPECT_TRUE(second && second != first);
    EXPECT_NE(box->_chatViewport->IsActive(), wasOpen);
}

TEST_F(ChatAndNewsTest, ATabIsStillMarkedWhenTheChatBoxIsOpenedAgain) {
    const auto box = FindAny<ChatBoxView>();
    const auto tabs = box->_tabsController->Node().GetAllInChildren<TweenButton>();
    Click(*tabs[0]);
    Click(*box->_openButton);
    Click(*box->_openButton);
    EXPECT_TRUE(tabs[0]->Selected());
    EXPECT_FALSE(tabs[1]->Selected());
}

TEST_F(ChatAndNewsTest, ATapOnTheNewsBoardOpensItsPage) {
    std::vector<std::string> opened;
    Part<Links>().SetBrowser([&](const std::string& address) { opened.push_back(address); });
    const auto board = FindAny<News::InfluencerNewsOutdoorView>();
    TurnUntil([&] { return board->_panelColliders.front()->IsEnabled(); }, SecondsPerFrame);
    const Transform& place = board->Transform();
    Player().TeleportTo(place.ToWorld({0, 0, -2.5f}), place.Forward()).Forget();
    Turn(SecondsPerFrame);
    ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
    Turn(SecondsPerFrame, 40);
    Click(Vector2(Camera::Main()->WorldToScreen(place.ToWorld({0.9f, 2.4f, 0}))));
    TurnUntil([&] { return !opened.empty(); }, SecondsPerFrame);
    EXPECT_THAT(opened, ElementsAre("https://example.org/coffee"));
}

TEST_F(ChatAndNewsTest, TheNewsCanBeReadAtNight) {
    const auto board = FindAny<News::InfluencerNewsOutdoorView>();
    TurnUntil([&] { return board->_panelColliders.front()->IsEnabled(); }, SecondsPerFrame);
    const auto game = ServiceLocator::Get<GameController>();
    game->ThemeChanged(GameController::APOCALYPTIC_SERVER_ID);
    TurnUntil([&] { return game->CurrentTheme() == GameController::APOCALYPTIC_SERVER_ID; }, SecondsPerFrame);
    // Time for nightfall.
    Turn(0.1, 60);
    Camera& camera = *Camera::Main();
    const Transform& place = board->Transform();
    camera.Transform().SetPlacement(place.ToWorld({0, 0.8f, -1}), place.Rotation());
    const auto picture = Make<RenderTexture>(8, 8);
    camera.SetTargetTexture(picture);
    Part<Graphics>().Draw(camera);
    EXPECT_GT(picture->ReadPixels().At(4, 4).G, 200) << "The writing is dark, so the paper must be bright.";
}

TEST_F(ChatAndNewsTest, TheKeysAreFreeAgainWhenTheWorldEndsWhileThePlayerTypes) {
    const auto input = ServiceLocator::Get<InputSystem::InputManager>();
    const InputAction& move = input->BaseInputActions().AvatarControls().Move();
    Click(*FindAny<ChatBoxView>()->_inputField);
    EXPECT_EQ(move.Phase(), InputActionPhase::Disabled);
    LoseConnection();
    // No pointer takes the focus from the text field.
    PressNow(*Find("Continue"));
    WaitForScreen("Connection");
    // As in the next world.
    input->SetWorldCovered(false);
    input->BaseInputActions().AvatarControls().Enable();
    EXPECT_EQ(move.Phase(), InputActionPhase::Waiting);
}
