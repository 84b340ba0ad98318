#include "engine/graphics/Picture.h"

#include "engine/core/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"

namespace Engine {

Frustum::Frustum(const Matrix4& toClipSpace) {
    const Matrix4 rows = glm::transpose(toClipSpace);
    for (int i = 0; i < 3; ++i) {
        for (int side = 0; side < 2; ++side) {
            const Vector4 plane = rows[3] + (side == 0 ? rows[i] : -rows[i]);
            _planes[static_cast<std::size_t>(2 * i + side)] = {Vector3(plane), plane.w};
        }
    }
}

bool Frustum::Overlaps(const Bounds& bounds) const {
    return std::ranges::all_of(_planes, [&](const Plane& plane) {
        return plane.DistanceTo(bounds.Center) + Dot(glm::abs(plane.Normal), bounds.Extents) >= 0;
    });
}

void Picture::Begin(const Engine::Camera& camera) {
    const Transform& transform = camera.Transform();
    _camera = &camera;
    _eye = transform.Position();
    _forward = transform.Forward();
    _right = transform.Right();
    _up = transform.Up();
    Seen.clear();
    Meshes.clear();
    Lists.clear();
    Decals.clear();
    BoneMatrices.clear();
}

void Picture::AddMesh(const Renderer& owner, const Mesh& mesh, int subMesh, const Material& material,
    const Matrix4& placement, std::span<const Matrix4> bones) {
    // The sub-meshes of a renderer have their bones in common.
    const bool isNextPart = !Meshes.empty() && Meshes.back().Owner == &owner;
    const std::size_t firstBone = isNextPart ? Meshes.back().FirstBone : BoneMatrices.size();
    Meshes.push_back({&owner, &mesh, subMesh, &material, placement, firstBone, bones.size(),
        Dot(TransformPoint(placement, mesh.Bounds().Center) - _eye, _forward),
        glm::determinant(glm::mat3(placement)) < 0});
    if (!isNextPart)
        BoneMatrices.insert(BoneMatrices.end(), bones.begin(), bones.end());
}

void Picture::AddList(const Renderer& owner, const DrawList& list, const Matrix4& placement) {
    if (!list.IsEmpty())
        Lists.push_back({&owner, &list, placement, Dot(owner.Bounds().Center - _eye, _forward)});
}

Picture VisibleWorld::Begin(const Camera& camera) {
    Picture picture;
    if (!_spare.empty()) {
        picture = std::move(_spare.back());
        _spare.pop_back();
    }
    picture.Begin(camera);
    return picture;
}

Picture VisibleWorld::Look(Camera& camera) {
    const Frustum frustum(camera.ProjectionMatrix() * camera.ViewMatrix());
    Picture picture = Begin(camera);
    const Vector3 forward = camera.Transform().Forward();
    const auto isNear = [&](int layer, const Bounds& bounds) {
        const float distance = camera.LayerDistances()[static_cast<std::size_t>(layer)];
        if (distance <= 0)
            return true;
        const Vector3 offset = bounds.Nearest(picture.Eye()) - picture.Eye();
        return (camera.HasSphericalLayerDistances() ? Length(offset) : Dot(offset, forward)) <= distance;
    };
    for (Renderer* const renderer : ListOf<Renderer>()) {
        const int layer = renderer->Node().Layer();
        if (!camera.Layers().Has(layer))
            continue;
        const Bounds bounds = renderer->DrawnBounds();
        if (isNear(layer, bounds) && frustum.Overlaps(bounds)) {
            renderer->MarkSeen();
            picture.Seen.push_back(renderer);
        }
    }
    // An OnWillRender callback may do anything, also destroy other objects or change what they show. So all
    // of them run before the first renderer adds itself.
    for (const Renderer* const renderer : picture.Seen) {
        if (renderer->IsOn())
            renderer->Node().TellWillRender(camera);
    }
    for (Renderer* const renderer : picture.Seen) {
        if (renderer->IsOn())
            Log::Guard([&] { renderer->AddTo(picture); }, renderer);
    }
    return picture;
}

Picture VisibleWorld::LookForShadows(const Camera& camera, const Matrix4& toShadow) {
    // Shadow space goes from 0 to 1, clip space from -1 to 1.
    const Frustum frustum(PlacementMatrix(Vector3(-1), Quaternion(1, 0, 0, 0), Vector3(2)) * toShadow);
    Picture picture = Begin(camera);
    for (Renderer* const renderer : ListOf<Renderer>()) {
        if (renderer->CastsShadows() && camera.Layers().Has(renderer->Node().Layer()) &&
            frustum.Overlaps(renderer->DrawnBounds())) {
            renderer->MarkSeen();
            Log::Guard([&] { renderer->AddTo(picture); }, renderer);
        }
    }
    return picture;
}

}
