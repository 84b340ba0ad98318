#include "animation/Skeleton.h"

#include "animation/Animator.h"
#include "animation/FigureLoop.h"

namespace Engine {

int Skeleton::IndexOf(std::string_view name) {
    UpdateBones();
    const auto found =
        std::ranges::find_if(_bones, [name](const Bone& bone) { return bone.IsNamed && bone.Name == name; });
    const auto index = static_cast<std::size_t>(found - _bones.begin());
    if (found == _bones.end()) {
        _bones.push_back({std::string(name), true, nullptr});
        const Handle<SceneNode> node = Node().FindDescendant(name);
        SetObject(index, node ? &node->Transform() : nullptr);
    }
    return static_cast<int>(index);
}

Skeleton& Skeleton::GetOrAddAbove(const Engine::Transform& object) {
    SceneNode* const parent = object.Node().Parent();
    if (!parent)
        throw InvalidOperationError("The bone '" + object.Name() + "' has no object above it.");
    const Handle<Skeleton> skeleton = parent->GetInParents<Skeleton>();
    return skeleton ? *skeleton : parent->Add<Skeleton>();
}

bool Skeleton::Include(Engine::Transform& object) {
    UpdateBones();
    if (std::ranges::find(_objects, &object) != _objects.end())
        return _isPosed;
    // Reuses the entry of a removed object.
    const auto free =
        std::ranges::find_if(_bones, [](const Bone& bone) { return !bone.IsNamed && !bone.Object; });
    const auto index = static_cast<std::size_t>(free - _bones.begin());
    if (free == _bones.end())
        _bones.emplace_back();
    SetObject(index, &object);
    return _isPosed;
}

Handle<Engine::Transform> Skeleton::BoneAt(int index) {
    UpdateBones();
    return _objects.at(static_cast<std::size_t>(index));
}

const Skeleton::Place& Skeleton::Rest(int index) const {
    return _rests.at(static_cast<std::size_t>(index));
}

void Skeleton::SetRest(int index, const Place& place) {
    _rests.at(static_cast<std::size_t>(index)) = place;
}

void Skeleton::Show(const AnimationClip& clip, float time) {
    std::ranges::fill(_poses, BonePose());
    for (const AnimationClip::Track& track : clip.Tracks()) {
        const int bone = IndexOf(track.Bone);
        track.PoseAt(time, _poses[static_cast<std::size_t>(bone)]);
    }
    Apply();
}

std::vector<BonePose>& Skeleton::Poses() {
    UpdateBones();
    return _poses;
}

void Skeleton::Apply() {
    UpdateBones();
    for (std::size_t i = 0; i < _objects.size(); ++i) {
        if (!_objects[i])
            continue;
        const Place& rest = _rests[i];
        const BonePose& pose = _poses[i];
        _objects[i]->SetLocalPlace(
            rest.Position + pose.Move, rest.Rotation * pose.Turn, rest.Scale * pose.Stretch);
    }
    _isPosed = true;
}

unsigned Skeleton::Version() {
    UpdateBones();
    return _version;
}

void Skeleton::Advance(float seconds) {
    _isPosed = false;
    if (_animator && _animator->IsOn())
        _animator->Advance(seconds, *this);
    else
        Apply();
}

void Skeleton::OnEnabled() {
    Part<FigureLoop>().Add(*this);
}

void Skeleton::OnDisabled() {
    Part<FigureLoop>().Remove(*this);
}

void Skeleton::UpdateBones() {
    const unsigned tree = Node().TreeVersion();
    if (std::exchange(_treeVersion, tree) == tree)
        return;
    for (std::size_t i = 0; i < _bones.size(); ++i) {
        const Bone& bone = _bones[i];
        if (bone.Object && bone.Object->Node().IsBelow(Node()))
            continue;
        const Handle<SceneNode> node = bone.IsNamed ? Node().FindDescendant(bone.Name) : nullptr;
        if (node || _objects[i])
            SetObject(i, node ? &node->Transform() : nullptr);
    }
}

void Skeleton::SetObject(std::size_t index, Engine::Transform* object) {
    const std::size_t count = _bones.size();
    _objects.resize(count);
    _rests.resize(count);
    _poses.resize(count);
    ++_version;
    _poses[index] = {};
    if (object) {
        _rests[index] = {object->LocalPosition(), object->LocalRotation(), object->LocalScale()};
        // A constraint may have added the object as a bone before and moved it since.
        const auto previous = std::ranges::find(_objects, object);
        if (previous != _objects.end()) {
            const auto old = static_cast<std::size_t>(previous - _objects.begin());
            _rests[index] = _rests[old];
            _objects[old] = nullptr;
            _bones[old].Object = nullptr;
        }
    }
    _objects[index] = object;
    _bones[index].Object = object;
}

}
