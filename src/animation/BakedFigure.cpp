#include "animation/BakedFigure.h"

#include "animation/Skeleton.h"

namespace Engine {

float BakedFigure::Animation::PoseAt(double seconds) const {
    return Lerp(FirstPose, LastPose, static_cast<float>(seconds) / Length);
}

void BakedFigure::Bake(SceneNode& figure, const std::vector<Ref<AnimationClip>>& clips) {
    const auto skeleton = figure.GetInChildren<Skeleton>(Inactive::Included);
    const auto renderer = figure.GetInChildren<SkinnedMeshRenderer>(Inactive::Included);
    if (!skeleton || !renderer || !renderer->Mesh())
        throw ArgumentError("Only a figure with a skeleton and a mesh can be baked.");
    _mesh = renderer->Mesh();
    _materials = renderer->SharedMaterials();
    _bones.clear();
    for (const Handle<Transform>& bone : renderer->Bones())
        _bones.push_back(bone ? bone->Name() : "");

    _animations.clear();
    std::vector<Matrix4> matrices;
    int count = 0;
    for (const Ref<AnimationClip>& clip : clips) {
        const float length = std::max(clip->Length(), 1 / PosesPerSecond);
        const int steps = static_cast<int>(std::ceil(length * PosesPerSecond));
        for (int step = 0; step <= steps; ++step) {
            skeleton->Show(*clip, length * static_cast<float>(step) / static_cast<float>(steps));
            const std::vector<Matrix4> pose = renderer->PoseNow();
            matrices.insert(matrices.end(), pose.begin(), pose.end());
        }
        _animations.push_back({clip->Name(), length, clip->IsLooping(), clip->Events(),
            static_cast<float>(count), static_cast<float>(count + steps)});
        count += steps + 1;
    }
    // An empty clip puts the figure back to rest.
    skeleton->Show(*Make<AnimationClip>(), 0);
    _poses = Make<BakedPoses>(*_mesh, std::move(matrices));
}

int BakedFigure::BoneIndex(std::string_view name) const {
    const auto found = std::ranges::find(_bones, name);
    return found == _bones.end() ? -1 : static_cast<int>(found - _bones.begin());
}

Matrix4 BakedFigure::BoneMatrix(int bone, float pose) const {
    const auto matrixAt = [&](float whole) -> const Matrix4& {
        return _poses->Matrices().at(
            static_cast<std::size_t>(whole) * _poses->BoneCount() + static_cast<std::size_t>(bone));
    };
    const float part = pose - std::floor(pose);
    const Matrix4 moved = matrixAt(std::floor(pose)) * (1 - part) + matrixAt(std::ceil(pose)) * part;
    return moved * glm::inverse(_mesh->BindPoses().at(static_cast<std::size_t>(bone)));
}

}
