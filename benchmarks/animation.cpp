/*
 * Times whole frames of 50 skinned figures, with steady clips and with clips swapped between
 * frames, and a bare loop that does the same arithmetic by hand. Both sides take their clips from
 * Gait with the same seeds, their bone tree from ParentOf and their offsets from PlaceOf, so a
 * change to these helpers reaches both alike. Figures builds the scene and needs a live Runtime;
 * its Turn is the unit of work. The engine benchmarks warm up first and then may not allocate at
 * all.
 */
#include "Allocations.h"
#include "animation/Animator.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/values/Random.h"
#include "Limit.h"

using namespace Engine;

namespace {

// Animating walking figures is compared with a bare loop that samples the same clips and multiplies the same
// matrices.
const Limit AnimationOverhead("Figures", 2.5, "BareClips");

constexpr int FigureCount = 50;
constexpr int BoneCount = 30;
constexpr float FrameLength = 1.0f / 60;
// Between the speeds of walking and running, so that both clips are blended.
constexpr float Speed = 4;

std::string NameOf(int bone) {
    return "Bone" + std::to_string(bone);
}

// Bones 0 to 5 are the spine. Two limbs of six bones start at its top and two at its bottom.
int ParentOf(int bone) {
    // Bone 0 gives -1, which callers must catch before they use it as an index. Bones 6 and 12
    // hang from 5, bones 18 and 24 from 0, and the others from the bone before them, as 13 from
    // 12. A parent's number is thus lower than its child's, so one pass in rising order finds each
    // parent done.
    return bone % 6 > 0 || bone == 0 ? bone - 1 : bone < 18 ? 5 : 0;
}

Ref<AnimationClip> Gait(std::uint32_t seed, float length) {
    Random random(seed);
    const auto clip = Make<AnimationClip>();
    clip->SetLooping(true);
    clip->SetLength(length);
    for (int bone = 0; bone < BoneCount; ++bone) {
        AnimationClip::Turns keys;
        // Keys lie at eighths of the length, from 0 to 7/8; for a length of 0.6 the second is at
        // 0.075. None lies at the end, where the clip loops back to its first.
        for (int key = 0; key < 8; ++key)
            keys.push_back({static_cast<float>(key) / 8 * length,
                FromEuler(random.Range(-40.0f, 40.0f), random.Range(-20.0f, 20.0f), 0)});
        // The bare loop takes Tracks()[i] for bone i, so the turns must be added in bone order.
        clip->Turn(NameOf(bone), keys);
    }
    clip->Move(NameOf(0), {{0, {0, 0, 0}}, {length / 2, {0, 0.05f, 0}}});
    clip->AddEvent(length / 4, "OnLeftStep");
    clip->AddEvent(length * 3 / 4, "OnRightStep");
    return clip;
}

Vector3 PlaceOf(int bone) {
    return {0.1f, 0.2f, static_cast<float>(bone) * 0.01f};
}

class Figures {
public:
    Figures() {
        Controller->AddFloat("speed", Speed);
        // Speed 4 lies halfway between the thresholds 2 and 6, so both clips weigh the same. The
        // bare loop relies on that when it adds the two turns without weights.
        Controller->AddLayer("Base").AddState("go").PlayBlend("speed", {{2, *Walk}, {6, *Run}});
        const auto mesh = Make<Mesh>();
        mesh->SetBindPoses(std::vector<Matrix4>(BoneCount, Matrix4(1)));
        for (int i = 0; i < FigureCount; ++i) {
            SceneNode& figure = NewNode("Figure");
            std::vector<SceneNode*> bones;
            std::vector<Handle<Transform>> transforms;
            for (int bone = 0; bone < BoneCount; ++bone) {
                SceneNode* const parent =
                    bone == 0 ? &figure : bones[static_cast<std::size_t>(ParentOf(bone))];
                SceneNode& added = parent->AddChild(NameOf(bone));
                added.Transform().SetLocalPosition(PlaceOf(bone));
                bones.push_back(&added);
                transforms.emplace_back(added.Transform());
            }
            figure.Add<Animator>().SetController(*Override);
            auto& renderer = figure.AddChild("Body").Add<SkinnedMeshRenderer>();
            renderer.SetMesh(mesh);
            renderer.SetBones(std::move(transforms));
            _renderers.push_back(&renderer);
        }
        // The first frames find the bones and allocate memory.
        Turn();
        Turn();
    }

    void Turn() {
        for (SkinnedMeshRenderer* const renderer : _renderers) {
            Transform& figure = renderer->Node().Parent()->Transform();
            figure.SetPosition(figure.Position() + Vector3(0, 0, Speed * FrameLength));
        }
        Runtime::Current().Turn(static_cast<double>(FrameLength));
        Part<VisibleWorld>().BeginDrawing();
        for (SkinnedMeshRenderer* const renderer : _renderers)
            benchmark::DoNotOptimize(renderer->Pose().data());
    }

    const Ref<AnimationClip> Walk = Gait(1, 1);
    const Ref<AnimationClip> Run = Gait(2, 0.6f);
    const Ref<AnimatorController> Controller = Make<AnimatorController>();
    const Ref<AnimatorOverrideController> Override = Make<AnimatorOverrideController>(Controller);

private:
    std::vector<SkinnedMeshRenderer*> _renderers;
};

void MoveFigures(benchmark::State& state) {
    Runtime runtime;
    Figures figures;
    const AllocationLimit limit(state, 0);
    for (auto _ : state)
        figures.Turn();
}

// The name must match the one in AnimationOverhead, which finds the measured time by it.
BENCHMARK(MoveFigures)->Name("Figures")->Unit(benchmark::kMicrosecond);

void SwapClips(benchmark::State& state) {
    Runtime runtime;
    Figures figures;
    const std::vector<AnimatorOverrideController::Override> other{
        {figures.Walk, Gait(3, 1.2f)}, {figures.Run, Gait(4, 0.5f)}};
    const std::vector<AnimatorOverrideController::Override> none{
        {figures.Walk, nullptr}, {figures.Run, nullptr}};
    const auto swap = [&] {
        figures.Override->Apply(other);
        figures.Turn();
        figures.Override->Apply(none);
        figures.Turn();
    };
    // AllocationLimit starts counting when it is constructed, so the first use of all four clips
    // has to come before it.
    swap();
    const AllocationLimit limit(state, 0);
    for (auto _ : state)
        swap();
}

BENCHMARK(SwapClips)->Name("SwappedClips")->Unit(benchmark::kMicrosecond);

void SampleBareClips(benchmark::State& state) {
    Runtime runtime;
    const Ref<AnimationClip> walk = Gait(1, 1);
    const Ref<AnimationClip> run = Gait(2, 0.6f);
    const std::vector<Matrix4> bindPoses(BoneCount, Matrix4(1));
    std::vector<Matrix4> world(BoneCount, Matrix4(1));
    std::vector<Matrix4> pose(BoneCount, Matrix4(1));
    std::vector<Vector3> places(FigureCount, Vector3(0));
    float time = 0;
    for (auto _ : state) {
        // One second plays walk once and run 1/0.6 times; the mean of 1 and 5/3 is 4/3 cycles per
        // second. The time is a share of a cycle, hence the wrap at 1 and the multiplication by
        // each length below.
        time = std::fmod(time + FrameLength * 4 / 3, 1.0f);
        for (Vector3& place : places) {
            place.z += Speed * FrameLength;
            const Matrix4 figure = PlacementMatrix(place, Quaternion(1, 0, 0, 0), Vector3(1));
            const Matrix4 fromWorld = glm::inverse(figure);
            for (std::size_t i = 0; i < BoneCount; ++i) {
                const Quaternion slow = walk->Tracks()[i].Turn.At(time * walk->Length());
                const Quaternion fast = run->Tracks()[i].Turn.At(time * run->Length());
                // A quaternion and its negative are the same rotation. Flipping one when the dot
                // product is negative blends along the shorter way and keeps the two from
                // cancelling out.
                const Quaternion turn =
                    glm::normalize(slow + fast * (glm::dot(slow, fast) < 0 ? -1.0f : 1.0f));
                const Matrix4 local = PlacementMatrix(PlaceOf(static_cast<int>(i)), turn, Vector3(1));
                world[i] =
                    (i == 0 ? figure : world[static_cast<std::size_t>(ParentOf(static_cast<int>(i)))]) *
                    local;
                // Takes the figure's own placement out again, so the pose is relative to the
                // figure.
                pose[i] = fromWorld * world[i] * bindPoses[i];
            }
            benchmark::DoNotOptimize(pose.data());
        }
    }
}

BENCHMARK(SampleBareClips)->Name("BareClips")->Unit(benchmark::kMicrosecond);

}
