#include "animation/SpringBones.h"
#include "avatar/meshes/AvatarJiggleBones.h"
#include "avatar/meshes/QLVertexAnimator.h"
#include "avatar/meshes/SkinnedMeshMerger.h"
#include "avatar/TestAvatar.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Avatar;
using AvatarAssembly::AssembledAvatar;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The world positions of all visible vertices.
std::vector<Vector3> CornersOf(const SceneNode& figure) {
    std::vector<Vector3> corners;
    for (const auto& renderer : figure.GetAllInChildren<SkinnedMeshRenderer>()) {
        const std::vector<Matrix4> pose = renderer->PoseNow();
        const Mesh& mesh = *renderer->Mesh();
        for (std::size_t i = 0; i < mesh.Positions().size(); ++i) {
            const Vector3 posed = TransformPoint(pose[mesh.BoneWeights()[i].Bones[0]], mesh.Positions()[i]);
            corners.push_back(renderer->Transform().ToWorld(posed));
        }
    }
    return corners;
}

void ExpectNear(const std::vector<Vector3>& corners, const std::vector<Vector3>& expected) {
    ASSERT_EQ(corners.size(), expected.size());
    for (std::size_t i = 0; i < corners.size(); ++i)
        EXPECT_LT(Distance(corners[i], expected[i]), 0.001f) << i;
}

Ref<Shader> PartShader(const std::string& name, const std::vector<std::string>& textures) {
    std::vector<std::pair<std::string, ShaderPropertyType>> properties = {
        {"_SkinColor", ShaderPropertyType::Color}};
    for (const std::string& texture : textures)
        properties.emplace_back(texture, ShaderPropertyType::Texture);
    return Make<Shader>(name, ShaderKind::Lit, properties, "");
}

}

class SkinnedMeshMergerTest : public EngineTest {
protected:
    SkinnedMeshMergerTest() {
        Figure.Transform().SetPlacement({3, 1, 2}, FromEuler(0, 30, 0));
        Merger._animator = Figure.Add<Animator>();
        Merger._material =
            Make<Material>(PartShader("Whole", {"_MainTexHead", "_MainTexFeet", "_MatCapHand"}));
        using Setter = void (SkinnedMeshMerger::*)(SkinnedMeshMerger::Part);
        float height = 0;
        for (const Setter set :
            {&SkinnedMeshMerger::SetLowerBody, &SkinnedMeshMerger::SetUpperBody, &SkinnedMeshMerger::SetHead,
                &SkinnedMeshMerger::SetLeftHand, &SkinnedMeshMerger::SetRightHand,
                &SkinnedMeshMerger::SetLeftFeet, &SkinnedMeshMerger::SetRightFeet})
            (Merger.*set)(AddPart(height++));
    }

    SkinnedMeshRenderer& AddPart(float height) {
        SceneNode& node = Figure.AddChild("Part");
        node.Transform().SetLocalPosition({0, height, 0});
        SceneNode& bone = Bone.AddChild("Bone");
        auto& renderer = node.Add<SkinnedMeshRenderer>();
        const auto mesh = Make<Mesh>(std::vector<Vector3>{{0, 0, 0}, {0, 1, 0}, {1, 0, 0}},
            std::vector<Vector3>(3, Axis::Up), std::vector<Vector2>(3), Mesh::Indices{0, 1, 2});
        mesh->SetBoneWeights(std::vector<BoneWeight>(3, {{0}, {1}}));
        mesh->SetBindPoses({glm::inverse(bone.Transform().WorldMatrix()) * node.Transform().WorldMatrix()});
        renderer.SetMesh(mesh);
        renderer.SetBones({bone.Transform()});
        renderer.SetRootBone(bone.Transform());
        auto material = Make<Material>(PartShader("Part", {"_MainTex", "_EmissiveMask"}));
        material->SetTexture(ShaderPropertyId("_MainTex"), Make<RenderTexture>(1, 1));
        renderer.SetSharedMaterial(material);
        return renderer;
    }

    void Run(Routine routine) {
        Merger.StartRoutine(std::move(routine));
        Turn(0, 3);
    }

    SceneNode& Figure = NewNode("Figure");
    SceneNode& Bone = Figure.AddChild("Root");
    SkinnedMeshMerger& Merger = Figure.AddChild("Merger").Add<SkinnedMeshMerger>();
};

TEST_F(SkinnedMeshMergerTest, SevenMergedPartsMoveLikeTheSingleOnes) {
    Run(Merger.MergeMeshesAsync());
    ASSERT_THAT(Figure.GetAllInChildren<SkinnedMeshRenderer>(), testing::SizeIs(1));
    const Handle<SceneNode> holder = Merger.CombinedGo();
    Run(Merger.MergeMeshesAsync());
    EXPECT_EQ(Merger.CombinedGo(), holder);

    // Each bone moves differently.
    float way = 0;
    for (const auto& bone : Bone.Children()) {
        ++way;
        bone->Transform().SetLocalPlace({0, 0, way}, FromEuler(10 * way, 0, 0), Vector3(1));
    }
    const std::vector<Vector3> merged = CornersOf(Figure);
    const Ref<Material> material = Figure.GetInChildren<SkinnedMeshRenderer>()->SharedMaterial();
    EXPECT_TRUE(material->TextureOf(ShaderPropertyId("_MainTexHead")));
    EXPECT_TRUE(material->TextureOf(ShaderPropertyId("_MainTexFeet")));
    EXPECT_FALSE(material->TextureOf(ShaderPropertyId("_MatCapHand")));

    Run(Merger.UndoMergeMeshesAsync());
    EXPECT_FALSE(holder);
    ExpectNear(CornersOf(Figure), merged);
    Run(Merger.MergeMeshesAsync());
    EXPECT_TRUE(Merger.CombinedGo());
    ExpectNear(CornersOf(Figure), merged);
}

TEST_F(SkinnedMeshMergerTest, APartWithoutAMaskKeepsTheMaskOfTheCommonMaterial) {
    const int mask = ShaderPropertyId("_EmissiveMaskHand");
    const auto common = Make<RenderTexture>(1, 1);
    Merger._material = Make<Material>(PartShader("Whole", {"_EmissiveMaskHand"}));
    Merger._material->SetTexture(mask, common);
    SkinnedMeshRenderer& hand = AddPart(9);
    hand.SetSharedMaterial(Make<Material>(PartShader("Plain", {"_MainTex"})));
    Merger.SetLeftHand(hand);
    Run(Merger.MergeMeshesAsync());
    EXPECT_EQ(
        Merger.CombinedGo()->GetInChildren<SkinnedMeshRenderer>()->SharedMaterial()->TextureOf(mask), common);
}

class AvatarJiggleBonesTest : public EngineTest {
protected:
    AvatarJiggleBonesTest()
        : Avatar(Copy(TemplateOf(BuildAvatar)).Require<AssembledAvatar>()) {
        auto& jiggle = Avatar.Node().Add<AvatarJiggleBones>();
        jiggle.jiggleBoneName = "Tassel";
        jiggle.deleteBoneWithSlot = true;
        jiggle.slotToWatch = "Hat";
        Avatar.CharacterCreated().Subscribe(&jiggle, &AvatarJiggleBones::AddJiggle);
        Avatar.CharacterUpdated().Subscribe(&jiggle, &AvatarJiggleBones::AddJiggle);
        Avatar.ChangeRace("Adam");
        TurnUntil([&] { return Avatar._renderer->Mesh() != nullptr; });
    }

    void Build() {
        bool isBuilt = false;
        const auto handler = Avatar.CharacterUpdated().Subscribe([&](AssembledAvatar&) { isBuilt = true; });
        Avatar.BuildCharacter();
        TurnUntil([&] { return isBuilt; });
        Avatar.CharacterUpdated().Unsubscribe(handler);
    }

    Handle<SpringBones> Springs() const { return Avatar.Node().GetInChildren<SpringBones>(); }

    AssembledAvatar& Avatar;
};

TEST_F(AvatarJiggleBonesTest, TheJiggleBoneExistsOnlyWhileItsSlotIsFilled) {
    EXPECT_FALSE(Springs());
    for (int i = 0; i < 2; ++i) {
        Avatar.SetSlot("Hat", "Cap");
        Build();
        Build();
        EXPECT_TRUE(Springs());
        Avatar.ClearSlot("Hat");
        Build();
        EXPECT_FALSE(Avatar.Node().FindDescendant("Tassel"));
    }
}

class QLVertexAnimatorTest : public EngineTest {};

TEST_F(QLVertexAnimatorTest, OnlyTheLatestCallbackIsCalledAndOnlyOnce) {
    SceneNode& model = NewNode("Model");
    auto& renderer = model.AddChild("Body").Add<SkinnedMeshRenderer>();
    const auto mesh = Make<Mesh>(std::vector<Vector3>(3), std::vector<Vector3>(3, Axis::Up),
        std::vector<Vector2>(3), Mesh::Indices{0, 1, 2});
    mesh->SetBoneWeights(std::vector<BoneWeight>(3, {{0}, {1}}));
    mesh->SetBindPoses({Matrix4(1)});
    renderer.SetMesh(mesh);
    renderer.SetBones({model.AddChild("Hips").Transform()});
    renderer.SetSharedMaterial(Make<Material>());
    model.Add<Skeleton>();
    const auto clip = [](std::string name) {
        const auto made = Still(std::move(name), 1);
        made->SetLooping(false);
        return made;
    };
    const auto figure = Make<BakedFigure>();
    figure->Bake(model, {clip("walk"), clip("bite"), clip("fall")});

    auto& animator = NewNode("Zombie").Add<QLVertexAnimator>();
    EXPECT_EQ(animator.CurrentAnimationIndex(), 0);
    animator.SetFigure(figure);
    animator._defaultAnimation = "fall";
    EXPECT_EQ(animator.CurrentAnimationIndex(), 2);
    std::vector<std::string> finished;
    animator.Play(0, [&] { finished.emplace_back("walk"); });
    Turn(0.3);
    animator.Crossfade(1, [&] { finished.emplace_back("bite"); });
    EXPECT_EQ(animator.CurrentAnimationIndex(), 1);
    Turn(0.3, 3);
    EXPECT_THAT(finished, IsEmpty());
    Turn(0.3, 5);
    animator.Play(2);
    Turn(0.3, 5);
    EXPECT_THAT(finished, ElementsAre("bite"));
}
