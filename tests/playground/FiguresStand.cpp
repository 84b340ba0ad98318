/*
 * Builds and checks two stands of dressed figures. One figure holds a rail with its left hand
 * through a constraint of steady weight, while Greeter fades a gaze and a waving right arm in or
 * out depending on how far off the node named Person is. The other stand dresses a single figure,
 * waits for its CharacterCreated event, bakes it and sets out a grid of copies that share one
 * baked figure and one material. Both start from AddPerson, which leaves the dressing to its
 * caller, and the check functions read what the components have gathered by the end of the run.
 */
#include "animation/AimConstraint.h"
#include "animation/BakedAnimator.h"
#include "animation/TwoBoneConstraint.h"
#include "content/avatar/Anatomy.h"
#include "content/avatar/Figure.h"
#include "content/avatar/Motions.h"
#include "content/avatar/View.h"
#include "engine/core/Clock.h"
#include "Stand.h"

using namespace Engine;
using namespace Content;
using Avatar::Bone;
using Quenlow::AnimatorExtras::PlayerClips;

namespace {

constexpr int CrowdSize = 100;
constexpr float Near = 6;

// BuildFigure has to come before Get, whose result is dereferenced at once, and nothing else here
// adds that component. The caller still has to call Dress on what it gets back.
AvatarAssembly::AssembledAvatar& AddPerson(SceneNode& place, const char* name) {
    SceneNode& person = place.AddChild(name);
    person.Transform().SetLocalScale(Vector3(Avatar::FigureScale));
    Avatar::BuildFigure(person);
    auto& avatar = *person.Get<AvatarAssembly::AssembledAvatar>();
    avatar._race = "Adam";
    return avatar;
}

// Finds the bone by its name and dereferences the result, so the figure must be built first.
Transform& BoneOf(SceneNode& person, Bone bone) {
    return person.FindDescendant(Avatar::NameOf(bone))->Transform();
}

// Looks at a visitor who comes near, and waves.
class Greeter final : public Component {
public:
    Handle<AimConstraint> _gaze;
    Handle<TwoBoneConstraint> _wave;
    float _highest = 0;

    void OnFrame() override {
        const Handle<SceneNode> visitor = FindNode("Person");
        const bool isNear =
            visitor && Distance(visitor->Transform().Position(), Transform().Position()) < Near;
        const float step = Clock::FrameDuration() * 3;
        // The casts give both constraints one element type, without which the list can't be
        // deduced. With frames of 1/60 s the step is 0.05, so a weight takes about 16 frames from
        // 0 to 0.8 instead of jumping.
        for (BoneConstraint* const constraint :
            {static_cast<BoneConstraint*>(_gaze.Get()), static_cast<BoneConstraint*>(_wave.Get())})
            constraint->SetWeight(MoveTowards(constraint->Weight(), isNear ? 0.8f : 0, step));
        // Without a visitor it aims at its own transform, so the gaze still has a target while its
        // weight sinks to 0. A node named Person must have a Cap below it.
        _gaze->SetTarget(visitor ? visitor->FindDescendant("Cap")->Transform() : Transform());
        const auto time = static_cast<float>(Clock::Time());
        // Height and depth stay fixed while x swings between 0.41 and 0.69, once in 2 pi / 9 or
        // about 0.7 seconds.
        _wave->Target()->SetLocalPosition({0.55f + 0.14f * std::sin(time * 9), 1.95f, 0.25f});
    }

    // Keeps the peak, so the check at the end doesn't depend on where the hand is in the last
    // frame.
    void OnLate() override { _highest = std::max(_highest, _wave->Tip()->Position().y); }
};

void Build(SceneNode& stand) {
    SceneNode& place = stand.AddChild("Corner");
    place.Transform().SetLocalEuler({0, 45, 0});
    AddBox(place, "Rail", {110, 78, 58}, {{0.41f, 0.72f, 0}, {0.07f, 0.07f, 1.6f}});
    for (const float z : {-0.7f, 0.7f})
        AddBox(place, "Post", {110, 78, 58}, {{0.41f, 0.36f, z}, {0.09f, 0.72f, 0.09f}});

    auto& avatar = AddPerson(place, "Greeter");
    SceneNode& person = avatar.Node();
    // The half turn flips x, which is why the hand's place below has a negative x although the
    // rail is at positive x.
    person.Transform().SetLocalEuler({0, 180, 0});
    Avatar::Dress(avatar,
        {{226, 172, 132}, {70, 46, 36},
            {{"Hair", "Bob"}, {"Hat", "Beanie"}, {"Top", "Hoodie"}, {"Legs", "Jeans"}, {"Shoes", "Boots"}}});
    // Its two handles must both be filled before its first OnFrame, which uses them in every
    // frame.
    auto& greeter = person.Add<Greeter>();
    auto& gaze = person.Add<AimConstraint>();
    gaze.SetBone(BoneOf(person, Bone::Head));
    // Starts without effect. Greeter raises the weight when somebody is near.
    gaze.SetWeight(0);
    greeter._gaze = gaze;
    // As it looks to the front, its left hand is at the rail.
    SceneNode& hold = person.AddChild("Hold");
    hold.Transform().SetLocalPosition({-0.57f, 1.17f, 0.05f});
    // Keeps the weight it is made with, as Greeter changes just the gaze and the right arm.
    auto& left = person.Add<TwoBoneConstraint>();
    left.SetTip(BoneOf(person, Bone::LeftHand));
    left.SetTarget(hold.Transform());
    // Gets its position from Greeter's OnFrame, in the person's own space.
    SceneNode& air = person.AddChild("Air");
    auto& right = person.Add<TwoBoneConstraint>();
    right.SetTip(BoneOf(person, Bone::RightHand));
    right.SetTarget(air.Transform());
    right.SetWeight(0);
    greeter._wave = right;
}

// Makes a hundred baked copies of the first figure once it is dressed.
class Crowd final : public Component {
public:
    std::vector<Handle<BakedAnimator>> _people;

    void OnCreated() override {
        Get<AvatarAssembly::AssembledAvatar>()->CharacterCreated().Subscribe(this, &Crowd::Multiply);
    }

private:
    void Multiply(AvatarAssembly::AssembledAvatar&) {
        const auto figure = Make<BakedFigure>();
        // The order of the clips matters: Play picks them below by their index, 0 to 2.
        figure->Bake(
            Node(), {Ref(&Avatar::BaseClip(PlayerClips::IDLE)), Ref(&Avatar::BaseClip(PlayerClips::RUN)),
                        Ref(&Avatar::BaseClip(PlayerClips::JUMP_TOP_LOOP))});
        // Figures that share a material are drawn with one call.
        const auto material = Make<Material>(*Avatar::FigureMaterial());
        // The same skin and hair colours that BuildCrowd gives to the first figure.
        material->SetColor(ShaderPropertyId("_SkinColor"), Color32(240, 194, 160));
        material->SetColor(ShaderPropertyId("_HairColor"), Color32(96, 62, 44));
        for (int i = 0; i < CrowdSize; ++i) {
            // The copies are siblings of the first figure, not children, so they stay when its
            // node is switched off below.
            SceneNode& node = Node().Parent()->AddChild("One of many");
            node.Transform().SetLocalScale(Vector3(Avatar::FigureScale));
            // Rows of 20, centred on x = 0. Copy 47 is in column 7 of row 2, so it stands at x =
            // -2.5 and z = 2.6. The division i / 20 must stay one of integers.
            node.Transform().SetLocalPosition(
                {static_cast<float>(i % 20) - 9.5f, 0, static_cast<float>(i / 20) * 1.3f});
            node.Transform().SetLocalEuler({0, 180, 0});
            auto& one = node.Add<BakedAnimator>();
            one.SetFigure(figure);
            node.Get<BakedMeshRenderer>()->SetSharedMaterial(material);
            // Clip and offset together repeat after 3 * 7 = 21 copies. As a row has 20, copies
            // behind each other differ too: copy 0 has clip 0 at 0, copy 20 has clip 2 at 6/7.
            one.Play(i % 3, static_cast<float>(i % 7) / 7);
            _people.emplace_back(one);
        }
        // Leaves just the copies to be seen. This component goes inactive with its node.
        Node().SetActive(false);
    }
};

void BuildCrowd(SceneNode& place) {
    auto& avatar = AddPerson(place, "First");
    // Added before Dress, so that it has subscribed before the event can come.
    avatar.Node().Add<Crowd>();
    Avatar::Dress(avatar,
        {{240, 194, 160}, {96, 62, 44},
            {{"Hair", "Tousled"}, {"Top", "StripedShirt"}, {"Legs", "Shorts"}, {"Shoes", "Sneakers"}}});
}

void Check(SceneNode& place) {
    SceneNode& person = *place.FindDescendant("Greeter");
    EXPECT_LT(Distance(BoneOf(person, Bone::LeftHand).Position(),
                  person.FindDescendant("Hold")->Transform().Position()),
        0.03f)
        << "It holds on to the rail.";
    EXPECT_GT(person.Get<Greeter>()->_highest, 1.2f) << "It has waved.";
    EXPECT_LT(BoneOf(person, Bone::Head).Forward().x, -0.3f) << "It looks at who has come.";
    EXPECT_TRUE(person.FindDescendant("Bobble"));
}

void CheckCrowd(SceneNode& place) {
    // The first figure's node is off by now, so a search among active nodes alone would miss it.
    const auto crowd = place.GetInChildren<Crowd>(Inactive::Included);
    // Holds only if Multiply has run exactly once.
    ASSERT_EQ(crowd->_people.size(), CrowdSize);
    // Copies 0, 7, 14 and so on are started at 0, so they pass only once their clip has moved on.
    for (const Handle<BakedAnimator>& one : crowd->_people)
        ASSERT_GT(one->NormalizedTime(), 0);
}

}

// A person who holds on to a rail, and greets visitors who come near.
Stand GreeterStand() {
    return {"Greeter", {4, 0, -1}, Build, {}, Check};
}

// A hundred baked figures.
Stand CrowdStand() {
    return {"Crowd", {0, 0, 15}, BuildCrowd, {}, CheckCrowd};
}
