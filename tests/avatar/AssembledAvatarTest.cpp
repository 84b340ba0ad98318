/*
 * Checks how an AssembledAvatar turns requests into builds, which mesh a build yields and what
 * becomes of its bones. A request is carried out in a later frame, so the tests ask, turn frames
 * until an event arrives and then look at mesh heights or nodes. Events gathers what the avatar
 * reports, in order.
 */
#include "avatar/TestAvatar.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace AvatarAssembly;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class AssembledAvatarTest : public EngineTest {
protected:
    AssembledAvatarTest()
        : Avatar(Copy(TemplateOf(BuildAvatar)).Require<AssembledAvatar>()) {
        Avatar.CharacterCreated().Subscribe([this](AssembledAvatar&) { Events.emplace_back("created"); });
        Avatar.CharacterUpdated().Subscribe([this](AssembledAvatar&) { Events.emplace_back("updated"); });
    }

    // Clears Events first, so that the wait ends with this build and not with an older event.
    // Changes of race or slots made just before the call become part of the same build.
    void Build() {
        Events.clear();
        Avatar.BuildCharacter();
        TurnUntil([this] { return !Events.empty(); });
    }

    std::vector<float> Shown() const { return HeightsOf(Avatar); }

    std::vector<std::string> Events;
    AssembledAvatar& Avatar;
};

TEST_F(AssembledAvatarTest, SeveralRequestsLeadToOneBuildInALaterFrame) {
    Avatar.ChangeRace("Adam");
    TurnUntil([this] { return !Events.empty(); });
    EXPECT_THAT(Events, ElementsAre("created"));

    Avatar.BuildCharacter();
    Avatar.ChangeRace("Tall");
    Avatar.BuildCharacter();
    EXPECT_THAT(Events, SizeIs(1));
    TurnUntil([this] { return Events.size() > 1; });
    // Further frames give a surplus build the chance to show itself as another event.
    Turn(0, 5);
    EXPECT_THAT(Events, ElementsAre("created", "updated"));

    // A build that is requested by a listener to the last one takes place in a later frame.
    Events.clear();
    Avatar.CharacterUpdated().Subscribe([this](AssembledAvatar& avatar) {
        // The fixture's listener was subscribed earlier and has already added its entry, so the
        // size is 1 at the first update and another build is requested. At the second update it is
        // 2, which ends the chain.
        if (Events.size() == 1)
            avatar.BuildCharacter();
    });
    Avatar.BuildCharacter();
    Turn();
    EXPECT_THAT(Events, ElementsAre("updated"));
    Turn();
    EXPECT_THAT(Events, ElementsAre("updated", "updated"));
}

TEST_F(AssembledAvatarTest, ClothesAndBodyAreOneMeshWithoutHiddenRegions) {
    Avatar.ChangeRace("Adam");
    Build();
    EXPECT_THAT(Shown(), ElementsAre(1, 2));
    Avatar.SetSlot("Hair", "Hair");
    Avatar.SetSlot("Torso", "Shirt");
    Build();
    // Adam's bare body is 1 and 2, the hair adds 6 and 7, and the shirt adds 4. The cap further
    // down adds 5 and hides 2 of the body and 7 of the hair, which leaves 1, 6, 4 and 5.
    EXPECT_THAT(Shown(), ElementsAre(1, 2, 6, 7, 4));
    Avatar.SetSlot("Hat", "Cap");
    Build();
    EXPECT_THAT(Shown(), ElementsAre(1, 6, 4, 5));
    Avatar.ClearSlot("Hair");
    // This recipe fails, but the build is finished without it: with hair and shirt gone, 1 and 5
    // remain.
    Avatar.SetSlot("Torso", "Torn");
    Build();
    EXPECT_THAT(Shown(), ElementsAre(1, 5));

    EXPECT_THAT(Logged(LogLevel::Error), ElementsAre("'Torn' can't be made: It came apart."));
    Avatar.SetSlot("Hat", "Crown");
    Avatar.ChangeRace("Giant");
    EXPECT_EQ(Avatar.WornRecipe("Hat"), "");
    EXPECT_EQ(Avatar.Race(), "Adam");
    EXPECT_THAT(Logged(LogLevel::Error), SizeIs(3));
}

TEST_F(AssembledAvatarTest, BonesAndThingsAttachedToThemSurviveEveryChange) {
    Avatar.ChangeRace("Adam");
    Avatar.SetSlot("Hat", "Cap");
    Build();
    const Handle<SceneNode> head = Avatar.Node().FindDescendant("Head");
    const Handle<SceneNode> tassel = Avatar.Node().FindDescendant("Tassel");
    // No recipe knows this node, so it stays in place only if the bone above it is kept and not
    // made anew.
    SceneNode& hand = head->AddChild("Hand");
    EXPECT_EQ(head->Transform().LocalPosition(), Vector3(0, 1, 0));
    EXPECT_EQ(tassel->Parent(), head.Get());

    Avatar.ChangeRace("Tall");
    Build();
    EXPECT_EQ(Avatar.Node().FindDescendant("Head"), head);
    EXPECT_EQ(Avatar.Node().FindDescendant("Tassel"), tassel);
    EXPECT_EQ(hand.Parent(), head.Get());
    EXPECT_EQ(head->Transform().LocalPosition(), Vector3(0, 2, 0));
    EXPECT_EQ(tassel->Transform().LocalPosition(), Vector3(0, 0, 1));

    // A destroyed bone is made again by the next build.
    DestroyNow(*tassel);
    Build();
    EXPECT_TRUE(Avatar.Node().FindDescendant("Tassel"));
    // The renderer must hold the new bone and not an empty handle to the destroyed one.
    EXPECT_THAT(Avatar._renderer->Bones(), testing::Each(testing::IsTrue()));
}
