/*
 * Plays two clips baked into a small skinned figure and compares the reported events, the
 * normalized time, an exposed bone and the drawn picture. AddPlayer sets the fixture's one baked
 * figure on a node that also carries a Listener. Clip events reach the Listener and ends reach
 * Player, and both append to one Trace, so its lines stand in the order of the calls. TakeLines
 * empties it, so an expectation covers just what happened since the last take.
 */
#include "animation/BakedAnimator.h"
#include "animation/Skeleton.h"
#include "engine/graphics/PictureTest.h"

using namespace Engine;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

namespace {

struct Trace {
    std::vector<std::string> Lines;
};

void Note(std::string line) {
    Part<Trace>().Lines.push_back(std::move(line));
}

class Listener final : public Component {
public:
    void OnMessage(std::string_view method, const std::string&) override { Note(std::string(method)); }
};

// Records the end of each animation.
class Player final : public BakedAnimator {
protected:
    void OnAnimationCompleted(bool stops) override { Note(stops ? "stopped" : "completed"); }
};

// A plate whose upper half goes where the bone "Top" goes.
void BuildFigure(SceneNode& root) {
    auto& renderer = root.AddChild("Body").Add<SkinnedMeshRenderer>();
    SceneNode& foot = root.AddChild("Foot");
    SceneNode& top = foot.AddChild("Top");
    top.Transform().SetLocalPosition({0, 1, 0});
    const auto mesh = Make<Mesh>(
        std::vector<Vector3>{{-0.5f, 0, 0}, {-0.5f, 1, 0}, {0.5f, 1, 0}, {0.5f, 0, 0}},
        std::vector<Vector3>(4, -Axis::Forward), std::vector<Vector2>(4), Mesh::Indices{0, 1, 2, 0, 2, 3});
    const BoneWeight still{{0}, {1}};
    const BoneWeight moved{{1}, {1}};
    mesh->SetBoneWeights({still, moved, moved, still});
    // The second bind pose takes off the height of 1 at which Top rests: the vertex (-0.5, 1, 0)
    // becomes (-0.5, 0, 0) relative to the bone and returns to its place as long as the bone
    // rests. Its position in this list must match that of Top in SetBones, which is also the 1 in
    // the weights.
    mesh->SetBindPoses({Matrix4(1), PlacementMatrix({0, -1, 0}, Quaternion(1, 0, 0, 0), Vector3(1))});
    renderer.SetMesh(mesh);
    renderer.SetBones({foot.Transform(), top.Transform()});
    root.Add<Skeleton>();
}

// Moves the top to the right and, if it loops, back.
Ref<AnimationClip> Lean(std::string name, float x, bool isLooping) {
    const auto clip = Make<AnimationClip>();
    clip->SetName(std::move(name));
    if (isLooping)
        clip->Move("Top", {{0, {0, 0, 0}}, {0.5f, {x, 0, 0}}, {1, {0, 0, 0}}});
    else
        clip->Move("Top", {{0, {0, 0, 0}}, {1, {x, 0, 0}}});
    clip->SetLooping(isLooping);
    clip->AddEvent(0, clip->Name() + " starts");
    clip->AddEvent(0.5f, clip->Name() + " is halfway");
    return clip;
}

}

class BakedAnimatorTest : public PictureTest {
protected:
    BakedAnimatorTest() {
        SceneNode& figure = TemplateOf(BuildFigure);
        figure.GetInChildren<SkinnedMeshRenderer>(Inactive::Included)->SetSharedMaterial(Plain({1, 1, 1}));
        // The order of the list gives the indices that the tests use: sway is 0, bow is 1.
        Baked->Bake(figure, {Lean("sway", 1, true), Lean("bow", 2, false)});
    }

    template <class T = Player>
    T& AddPlayer(const Vector3& position = {0, 0, 3}) {
        SceneNode& node = NewNode("Baked");
        node.Transform().SetPosition(position);
        node.Add<Listener>();
        auto& player = node.Add<T>();
        player.SetFigure(Baked);
        return player;
    }

    static std::vector<std::string> TakeLines() { return std::exchange(Part<Trace>().Lines, {}); }

    const Ref<BakedFigure> Baked = Make<BakedFigure>();
};

TEST_F(BakedAnimatorTest, AnimationsStopAtTheirEndsOrLoop) {
    auto& player = AddPlayer();
    player._defaultAnimation = "sway";
    Turn(0.6);
    EXPECT_EQ(player.PlayingIndex(), 0);
    EXPECT_THAT(TakeLines(), ElementsAre("sway starts", "sway is halfway"));
    // This makes 1.2 seconds in a clip of one second: the loop ends, starts over and stands at
    // 0.2, short of the event at 0.5.
    Turn(0.6);
    EXPECT_THAT(TakeLines(), ElementsAre("completed", "sway starts"));
    EXPECT_THAT(player.NormalizedTime(), FloatNear(0.2f, 0.001f));

    player.SetSpeed(2);
    player.Play(1);
    player.PlayQueued(0);
    Turn(0.3);
    EXPECT_THAT(TakeLines(), ElementsAre("bow starts", "bow is halfway"));
    // At speed 2, two turns of 0.3 seconds make 1.2, so bow passes its end here and the queued
    // sway takes over.
    Turn(0.3);
    EXPECT_THAT(TakeLines(), ElementsAre("completed")) << "The next one follows.";
    EXPECT_EQ(player.PlayingIndex(), 0);

    player.Play(1, 0.9f);
    // Starting at 0.9 skips both events, and the first turn already goes beyond the end. The time
    // stays at 1, and the two further turns must not report the end again.
    Turn(0.1, 3);
    EXPECT_THAT(TakeLines(), ElementsAre("stopped"));
    EXPECT_EQ(player.PlayingIndex(), 1);
    EXPECT_EQ(player.NormalizedTime(), 1);
    player.Play(7);
    EXPECT_FALSE(player.Crossfade(-1));
    EXPECT_EQ(player.PlayingIndex(), 1) << "What does not exist changes nothing.";

    player.Play(0);
    player.SetPaused(true);
    Turn(0.3);
    EXPECT_EQ(player.NormalizedTime(), 0);
    EXPECT_THAT(TakeLines(), IsEmpty());
}

TEST_F(BakedAnimatorTest, AnExposedBoneMovesItsObjectAlsoDuringACrossfade) {
    auto& player = AddPlayer();
    SceneNode& hat = NewNode("Hat");
    player.Expose("Top", hat.Transform());
    player.Play(1, 1);
    Turn();
    EXPECT_LT(Distance(hat.Transform().Position(), {2, 1, 3}), 0.001f);
    player.SetSpeed(0);
    EXPECT_TRUE(player.StartCrossfade(0, 1));
    // Speed 0 holds both clips but not the fade. After a quarter of it, Top is at 2 * 0.75 + 0 *
    // 0.25 = 1.5.
    Turn(0.25);
    EXPECT_LT(Distance(hat.Transform().Position(), {1.5f, 1, 3}), 0.001f);
    Turn(0.75);
    EXPECT_LT(Distance(hat.Transform().Position(), {0, 1, 3}), 0.001f);
}

TEST_F(BakedAnimatorTest, ACrowdIsDrawnWithOneCallAndEachFigureInItsOwnPose) {
    auto& upright = AddPlayer({-1.2f, -0.5f, 3});
    auto& leaning = AddPlayer({0.2f, -0.5f, 3});
    upright.Play(1, 0);
    leaning.Play(1, 0.5f);
    upright.SetSpeed(0);
    leaning.SetSpeed(0);
    const Image picture = Draw();
    EXPECT_EQ(Part<Graphics>().LastFrame().DrawCalls, 1);
    // A little below the upper edge, on either side of each.
    EXPECT_THAT(Seen(picture, {-1.6f, 0.4f, 3}), IsNear(Color32(255, 255, 255)));
    EXPECT_THAT(Seen(picture, {-0.6f, 0.4f, 3}), IsNear(Color32(0, 0, 0)));
    // At 0.9 of the plate's height, a lean of 1 shifts the edges by 0.9, from -0.3 and 0.7 to 0.6
    // and 1.6. So the left point is bare and the right one covered, the reverse of an upright
    // plate.
    EXPECT_THAT(Seen(picture, {-0.2f, 0.4f, 3}), IsNear(Color32(0, 0, 0)));
    EXPECT_THAT(Seen(picture, {1.4f, 0.4f, 3}), IsNear(Color32(255, 255, 255)));
    EXPECT_TRUE(Baked->Poses()->Bounds().Contains({2.5f, 1, 0})) << "It holds every pose.";
}
