#include "engine/graphics/VideoPlayer.h"

#include "PictureTest.h"

using namespace Engine;

namespace {

constexpr Color32 Red(255, 0, 0);
constexpr Color32 Blue(0, 0, 255);

// Ten frames in a second: the first is red, all others are blue. The lower half stays black.
void BuildClip(VideoClip& clip) {
    clip.Size = {40, 20};
    clip.FrameRate = 10;
    clip.FrameCount = 10;
    clip.DrawFrame = [](DrawList& list, int frame) {
        list.AddRectangle({0, 10, 40, 10}, frame == 0 ? Red : Blue);
    };
}

void BuildEmptyClip(VideoClip&) {}

class VideoPlayerTest : public PictureTest {
protected:
    VideoPlayerTest() {
        Player->PrepareCompleted().Subscribe([this] { Events += "prepared "; });
        Player->Started().Subscribe([this] { Events += "started "; });
        Player->Ended().Subscribe([this] { Events += "ended "; });
        Player->ErrorReceived().Subscribe([this](const std::string&) { Events += "error "; });
    }

    // The colour of the player's texture on the screen.
    Color32 SeenColor() {
        const auto list = Make<DrawList>();
        list->AddTexture({0, 0, 40, 20}, Player->Texture(), Color32(255, 255, 255));
        Part<Graphics>().Show(list);
        return At(Draw(), {20, 15});
    }

    const Handle<VideoPlayer> Player = NewNode("Player").Add<VideoPlayer>();
    std::string Events;
};

}

TEST_F(VideoPlayerTest, PlaysAtTheClipsRateAndEnds) {
    Player->Prepare();
    Turn();
    EXPECT_EQ(Events, "") << "nothing to prepare";

    Player->SetClip(Ref(&AssetOf(BuildClip)));
    Player->Play();
    EXPECT_FALSE(Player->IsPrepared());
    Turn();
    EXPECT_EQ(Events, "prepared started ");
    Turn(0.25);
    EXPECT_EQ(Player->Frame(), 2);
    Player->Pause();
    Turn(0.5);
    EXPECT_EQ(Player->Frame(), 2);
    Player->Play();
    Turn(0.5);
    EXPECT_EQ(Player->Frame(), 7);
    Turn(0.5);
    EXPECT_EQ(Player->Frame(), 9) << "stays at the last";
    EXPECT_FALSE(Player->IsPlaying());
    EXPECT_EQ(Events, "prepared started started ended ");

    Player->Play();
    Turn(0.25);
    EXPECT_EQ(Player->Frame(), 2) << "from the beginning";
    EXPECT_EQ(Events, "prepared started started ended started ");

    Player->Stop();
    Player->SetLooping(true);
    Player->Play();
    Turn(1.25);
    EXPECT_EQ(Player->Frame(), 2);
    EXPECT_TRUE(Player->IsPlaying());
}

TEST_F(VideoPlayerTest, DrawsOnlyWhileItsTextureIsVisible) {
    Player->SetClip(Ref(&AssetOf(BuildClip)));
    Player->Prepare();
    Turn();
    SeenColor();
    EXPECT_THAT(SeenColor(), IsNear(Red)) << "one frame after it came into view";
    Turn(0, 2);
    Player->Play();
    Turn(0.5);
    EXPECT_THAT(At(Player->Texture()->ReadPixels(), {20, 15}), IsNear(Red)) << "nobody looked";
    SeenColor();
    EXPECT_THAT(SeenColor(), IsNear(Blue));
}

TEST_F(VideoPlayerTest, MustBePreparedAnewForAnotherClipAndAfterItWasOff) {
    Player->SetClip(Ref(&AssetOf(BuildClip)));
    Player->Prepare();
    Turn();
    ASSERT_TRUE(Player->IsPrepared());
    Player->SetEnabled(false);
    Player->Prepare();
    Player->SetEnabled(true);
    EXPECT_FALSE(Player->IsPrepared());
    Turn();
    EXPECT_TRUE(Player->IsPrepared()) << "asked while it was still off";

    Player->SetClip(Ref(&AssetOf(BuildEmptyClip)));
    EXPECT_FALSE(Player->IsPrepared());
    Player->Play();
    Turn();
    EXPECT_EQ(Events, "prepared prepared error ");
    EXPECT_FALSE(Player->IsPlaying());
}
