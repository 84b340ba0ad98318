#include "engine/graphics/Renderer.h"

#include "engine/core/Clock.h"
#include "engine/core/Error.h"
#include "engine/core/Runtime.h"

namespace Engine {

Engine::Material& Renderer::OwnMaterial(int index) {
    if (index < 0 || index >= static_cast<int>(_materials.size()))
        throw ArgumentOutOfRangeError("index");
    Ref<Engine::Material>& material = _materials[static_cast<std::size_t>(index)];
    if (std::ranges::find(_owned, material) == _owned.end())
        _owned.push_back(material = Make<Engine::Material>(*material));
    return *material;
}

bool Renderer::WasSeen() const {
    return _lastSeen >= Clock::FrameNumber() - 1;
}

void Renderer::MarkSeen() {
    _lastSeen = Clock::FrameNumber();
}

void Renderer::OnEnabled() {
    MarkSeen();
    Part<VisibleWorld>().Add(*this);
    if (HasLastingBounds())
        Transform().Observe(*this);
}

void Renderer::OnDisabled() {
    Transform().StopObserving(*this);
    Part<VisibleWorld>().Remove(*this);
}

void Renderer::OnLayerChanged() {
    Part<VisibleWorld>().UpdateLayer(*this);
}

void Renderer::MarkBoundsChanged() {
    if (_entry)
        Part<VisibleWorld>().MarkBoundsChanged(*_entry);
}

Bounds MeshRenderer::Bounds() const {
    const Matrix4& world = Transform().WorldMatrix();
    return _mesh ? _mesh->Bounds().Transformed(world) : Engine::Bounds{Vector3(world[3]), Vector3()};
}

void MeshRenderer::AddTo(Picture& picture) {
    AddSubMeshes(picture, {});
}

void MeshRenderer::AddSubMeshes(Picture& picture, std::span<const Matrix4> bones) {
    if (!_mesh || _materials.empty())
        return;
    for (int i = 0; i < _mesh->SubMeshCount(); ++i) {
        const std::size_t material = std::min(static_cast<std::size_t>(i), _materials.size() - 1);
        if (_materials[material])
            picture.AddMesh(*this, *_mesh, i, *_materials[material], Transform().WorldMatrix(), bones);
    }
}

void SkinnedMeshRenderer::SetBones(std::vector<Handle<Engine::Transform>> bones) {
    _bones = std::move(bones);
    _parents.clear();
    for (std::size_t i = 0; i < _bones.size(); ++i) {
        const Engine::Transform* const parent = _bones[i] ? _bones[i]->Parent() : nullptr;
        const auto end = _bones.begin() + static_cast<std::ptrdiff_t>(i);
        const auto found = std::find_if(
            _bones.begin(), end, [parent](const auto& bone) { return parent && bone.Get() == parent; });
        _parents.push_back(static_cast<std::size_t>(found - _bones.begin()));
    }
}

Bounds SkinnedMeshRenderer::Bounds() const {
    std::vector<Matrix4> pose;
    return ComputePose(pose);
}

Bounds SkinnedMeshRenderer::DrawnBounds() {
    Pose();
    return _bounds;
}

const std::vector<Matrix4>& SkinnedMeshRenderer::Pose() {
    const unsigned drawing = Part<VisibleWorld>().Drawing();
    if (std::exchange(_drawing, drawing) != drawing)
        _bounds = ComputePose(_pose);
    return _pose;
}

std::vector<Matrix4> SkinnedMeshRenderer::PoseNow() const {
    std::vector<Matrix4> pose;
    ComputePose(pose);
    return pose;
}

Bounds SkinnedMeshRenderer::ComputePose(std::vector<Matrix4>& pose) const {
    if (!Mesh())
        return MeshRenderer::Bounds();
    const std::vector<Matrix4>& bindPoses = Mesh()->BindPoses();
    const Matrix4& toWorld = Transform().WorldMatrix();
    const Matrix4 fromWorld = glm::inverse(toWorld);
    constexpr float Infinity = std::numeric_limits<float>::infinity();
    Vector3 minimum(Infinity);
    Vector3 maximum(-Infinity);
    pose.resize(bindPoses.size());
    // The pose first gets the matrix of each bone in the space of the mesh. It is computed from that of the
    // parent bone, so that the cached world matrices of the bones, which hardly any other code needs, are not
    // updated.
    for (std::size_t i = 0; i < pose.size(); ++i) {
        const Engine::Transform* const bone = i < _bones.size() ? _bones[i].Get() : nullptr;
        if (!bone) {
            pose[i] = Matrix4(1);
            continue;
        }
        const Engine::Transform* const parent = bone->Parent();
        if (_parents[i] < i && _bones[_parents[i]].Get() == parent)
            pose[i] = pose[_parents[i]] * bone->LocalMatrix();
        else
            pose[i] =
                fromWorld * (parent ? parent->WorldMatrix() * bone->LocalMatrix() : bone->LocalMatrix());
        const Vector3 position = TransformPoint(toWorld, Vector3(pose[i][3]));
        minimum = glm::min(minimum, position);
        maximum = glm::max(maximum, position);
    }
    for (std::size_t i = 0; i < pose.size() && i < _bones.size(); ++i) {
        if (_bones[i])
            pose[i] = pose[i] * bindPoses[i];
    }
    if (minimum.x > maximum.x)
        return MeshRenderer::Bounds();
    // No vertex is farther from the bones than the mesh's own size.
    Engine::Bounds bounds = Engine::Bounds::Between(minimum, maximum);
    bounds.Extents += Vector3(Length(Mesh()->Bounds().Size() * Transform().WorldScale()));
    return bounds;
}

void SkinnedMeshRenderer::AddTo(Picture& picture) {
    AddSubMeshes(picture, Pose());
}

Bounds DrawListRenderer::Bounds() const {
    return LocalBounds().Transformed(Transform().WorldMatrix());
}

void DrawListRenderer::AddTo(Picture& picture) {
    picture.AddList(*this, List(), Transform().WorldMatrix());
}

void SpriteRenderer::SetSprite(Ref<Engine::Sprite> sprite) {
    _sprite = std::move(sprite);
    _isCurrent = false;
}

void SpriteRenderer::SetColor(const Engine::Color& color) {
    _color = color;
    _isCurrent = false;
}

void SpriteRenderer::SetSize(std::optional<Vector2> size) {
    _isCurrent = _isCurrent && size == _size;
    _size = size;
}

Vector2 SpriteRenderer::Size() const {
    return _size ? *_size : _sprite ? _sprite->Size() : Vector2();
}

Rect SpriteRenderer::Rectangle() const {
    const Vector2 size = Size();
    const Vector2 pivot = _sprite ? _sprite->Pivot() : Vector2();
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

Bounds SpriteRenderer::LocalBounds() const {
    const Rect rectangle = Rectangle();
    // The box reaches equally far to both sides of the pivot, so that the drawing order of sprites does not
    // depend on their widths.
    const float reach = std::max(std::abs(rectangle.X), std::abs(rectangle.X + rectangle.Width));
    return Engine::Bounds::Between({-reach, rectangle.Y, 0}, {reach, rectangle.Y + rectangle.Height, 0});
}

const DrawList& SpriteRenderer::List() {
    if (std::exchange(_isCurrent, true))
        return *_list;
    _list->Clear();
    if (_sprite)
        _list->AddSlicedSprite(Rectangle(), *_sprite, _color, 1 / _sprite->PixelsPerUnit());
    return *_list;
}

}
