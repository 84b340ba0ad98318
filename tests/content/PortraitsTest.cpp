#include "avatar/portraits/PlayerThumbGeneratorController.h"
#include "avatar/portraits/PlayerThumbnail.h"
#include "content/avatar/Anatomy.h"
#include "content/Game.h"
#include "content/items/AvatarItems.h"
#include "content/items/Gestures.h"
#include "content/items/PortraitStudio.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"
#include "support/EngineTest.h"
#include "world/profile/ReadOnlyUserProfile.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace PlayerThumbGenerator;
using ItemSystem::ItemService;
using Utils::ServiceLocator;

namespace {

class Album final : public Component, public IThumbReceiver {
public:
    void ReceiveThumb(const std::string& userId, const Ref<Texture>& thumb) override {
        UserId = userId;
        Pictures.push_back(thumb);
    }

    std::string UserId;
    std::vector<Ref<Texture>> Pictures;
};

constexpr ProfileSystem::Dna Dark{0, {104, 66, 46}, {38, 30, 30}};
constexpr ProfileSystem::Dna Pale{0, {250, 218, 196}, {232, 196, 124}};

}

class PortraitsTest : public EngineTest {
protected:
    PortraitsTest() {
        Content::Register();
        ServiceLocator::Add(Make<ItemService>(std::vector<ItemSystem::ItemList>{
            AssetOf(Content::BuildAvatarItems).Items, AssetOf(Content::BuildGestures).Items}));
        ServiceLocator::Add(Make<PlayerThumbService>());
        Part<Scenes>().LoadNow(
            "Studio", [](Scene& scene) { Content::AddPortraitStudio(scene.Add("Studio")); });
    }

    Ref<PlayerThumbRequest> Request(const std::string& id, const ProfileSystem::Dna& dna,
        std::vector<int> items = {1, 61, 81}, int pose = -1) {
        const auto request = Make<PlayerThumbRequest>(
            id, dna, std::make_shared<const std::vector<int>>(std::move(items)), false, pose);
        request->AddThumbReceiver(_album);
        return request;
    }

    PlayerThumbGeneratorController& Generator() {
        return *ServiceLocator::Get<PlayerThumbService>()->ThumbGenerator();
    }

    // Waits until the album has this many pictures.
    void WaitForPictures(std::size_t count) {
        TurnUntil([&] { return _album->Pictures.size() == count; }, 0.02);
    }

    static std::filesystem::path Folder() { return std::filesystem::path(DataFolder()) / "player_thumbs"; }

    const Handle<Album> _album = NewNode("Album").Add<Album>();
};

TEST_F(PortraitsTest, EachAppearanceIsPhotographedOnce) {
    Generator().GetPlayerThumb(Request("7", Dark));
    EXPECT_TRUE(_album->Pictures.empty());
    WaitForPictures(1);
    const Image first = _album->Pictures[0]->Pixels();
    EXPECT_EQ(first.At(0, 0).A, 0);
    EXPECT_EQ(first.At(128, 128).A, 255);

    Generator().GetPlayerThumb(Request("7", Dark, {81, 1, 61}));
    ASSERT_EQ(_album->Pictures.size(), 2) << "the same looks are answered inside the call";
    EXPECT_EQ(_album->Pictures[1]->Pixels(), first);

    Generator().GetPlayerThumb(Request("7", Pale));
    // The new look has no picture yet, and must not get the old one.
    Generator().GetPlayerThumb(Request("7", Pale));
    EXPECT_EQ(_album->Pictures.size(), 2);
    WaitForPictures(4);
    EXPECT_NE(_album->Pictures[2]->Pixels(), first);

    WriteTextFile(Folder() / "7.png", "something else");
    Generator().GetPlayerThumb(Request("7", Pale));
    EXPECT_EQ(_album->Pictures.size(), 4);
    WaitForPictures(5);
}

TEST_F(PortraitsTest, AnIdNeverLeadsOutOfTheFolder) {
    Generator().GetPlayerThumb(Request("../outside", Dark));
    WaitForPictures(1);
    EXPECT_EQ(_album->UserId, "../outside");
    EXPECT_FALSE(std::filesystem::exists(Folder().parent_path() / "outside.png"));
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(Folder()), {}), 1);
}

TEST_F(PortraitsTest, APoseDoesNotRemainInTheNextPicture) {
    Generator().GetNewPlayerThumb(Request("plain", Dark));
    Generator().GetNewPlayerThumb(Request("posed", Dark, {1, 61, 81}, 200023));
    Generator().GetNewPlayerThumb(Request("no gesture", Dark, {1, 61, 81}, 61));
    WaitForPictures(3);
    const auto raised = [&](std::size_t picture) {
        return _album->Pictures[picture]->Pixels().At(20, 120).A;
    };
    EXPECT_EQ(raised(0), raised(2));
    EXPECT_NE(_album->Pictures[1]->Pixels(), _album->Pictures[0]->Pixels());
}

TEST_F(PortraitsTest, TheEyesStayOpenForTheNextPicture) {
    Generator().GetPlayerThumb(Request("7", Dark));
    WaitForPictures(1);
    const Handle<SceneNode> lid =
        Generator().Node().FindDescendant(Content::Avatar::NameOf(Content::Avatar::Bone::LeftLid));
    for (int frame = 0; frame < 150; ++frame) {
        Turn(0.05);
        ASSERT_FLOAT_EQ(lid->Transform().LocalScale().y, 1) << frame;
    }
}

TEST_F(PortraitsTest, ADestroyedReceiverDoesNotDelayOtherRequests) {
    Generator().GetPlayerThumb(Request("gone", Dark));
    Destroy(_album);
    Turn();
    const Handle<Album> other = NewNode("Album").Add<Album>();
    const auto request =
        Make<PlayerThumbRequest>("here", Dark, std::make_shared<const std::vector<int>>(), false, -1);
    request->AddThumbReceiver(other);
    Generator().GetPlayerThumb(request);
    TurnUntil([&] { return !other->Pictures.empty(); }, 0.02);
    EXPECT_FALSE(std::filesystem::exists(Folder() / "gone.png"));
    const auto nothing = Make<PlayerThumbRequest>("nothing", Dark, nullptr, false, -1);
    nothing->AddThumbReceiver(other);
    Generator().GetPlayerThumb(nothing);
    EXPECT_FALSE(other->Pictures.back());
}

TEST_F(PortraitsTest, AFigureThatIsNotReadyDoesNotBlockRequests) {
    SceneNode& figure = Generator()._character->Node();
    figure.SetActive(false);
    Generator().GetPlayerThumb(Request("early", Dark));
    TurnUntil([&] { return _album->Pictures.size() == 1; }, 0.5);
    EXPECT_FALSE(_album->Pictures[0]);
    figure.SetActive(true);
    Generator().GetPlayerThumb(Request("late", Dark));
    WaitForPictures(2);
    EXPECT_TRUE(_album->Pictures[1]);
}

TEST_F(PortraitsTest, AThumbnailIgnoresThePictureOfAFormerRequest) {
    auto& thumbnail = NewNode("Thumbnail").Add<PlayerThumbnail>();
    thumbnail._image = NewNode("Picture").Add<UiImage>();
    const auto load = [&](const char* id) {
        thumbnail.LoadPlayerThumb(*Make<ProfileSystem::ReadOnlyUserProfile>(ProfileSystem::UserId(id)));
        return thumbnail._image->IsEnabled();
    };
    const auto waitForPicture = [&] { TurnUntil([&] { return thumbnail._image->IsEnabled(); }, 0.02); };
    EXPECT_FALSE(load("ann"));
    waitForPicture();
    EXPECT_FALSE(load("bob"));
    EXPECT_TRUE(load("ann")) << "there is a picture of her";
    const Ref<Sprite> again = thumbnail._image->Sprite();
    // Bob's picture is taken nevertheless, but too late to be shown.
    Generator().GetNewPlayerThumb(Request("last", Dark));
    WaitForPictures(1);
    EXPECT_EQ(thumbnail._image->Sprite(), again);
}
