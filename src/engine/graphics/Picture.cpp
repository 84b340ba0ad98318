#include "engine/graphics/Picture.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ClearView.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/StandIns.h"

namespace Engine {

namespace {

// The largest error of a stand-in that nobody notices in the picture, as a share of half the picture's
// height: about a pixel.
constexpr float UnseenInPicture = 0.003f;
// The largest error of a stand-in that nobody notices in shadows, as a distance in the world: about a pixel
// of the shadow map.
constexpr float UnseenInShadows = 0.045f;

// The depth that decides how much detail an item needs. It is that of its middle, but never much more than
// that of its nearest end: a street begins at the player's feet even if its middle is far away.
float DepthForDetail(const Picture::MeshItem& item, const Vector3& forward) {
    constexpr float Leeway = 1.25f;
    const float reach = Dot(item.Mesh->Bounds().Transformed(item.Placement).Extents, glm::abs(forward));
    return std::min(item.Distance, (item.Distance - reach) * Leeway);
}

// Replaces meshes by simpler ones where nobody notices it. The function gives the allowed error of an item,
// as a distance in the world.
template <class F>
void UseStandIns(Picture& picture, StandIns::Use use, const F& allowedErrorOf) {
    const auto& standIns = Part<StandIns>();
    for (Picture::MeshItem& item : picture.Meshes) {
        const float scale = std::max({LengthSquared(Vector3(item.Placement[0])),
            LengthSquared(Vector3(item.Placement[1])), LengthSquared(Vector3(item.Placement[2]))});
        item.Mesh = &standIns.For(*item.Mesh, use, allowedErrorOf(item) / std::sqrt(scale));
    }
}

// Whether a cut would leave hardly more than splinters, as of a cup, a post or a shelf.
bool IsSmall(const Bounds& bounds) {
    const Vector3 size = bounds.Size();
    const float longest = std::max({size.x, size.y, size.z});
    const float shortest = std::min({size.x, size.y, size.z});
    return longest < 3.2f && size.x + size.y + size.z - longest - shortest < 1.3f;
}

// The part that is drawn of a mesh, from 0 to 1. Larger scenery is cut when it is drawn.
float RestOf(const Picture::MeshItem& item, const ClearView& view, const Picture& picture) {
    const Bounds bounds = item.Mesh->Bounds().Transformed(item.Placement);
    const Vector3 offset = bounds.Center - picture.Eye();
    const SceneNode* body = &item.Owner->Node();
    if (!item.IsFigure()) {
        const float rest = view.RestOf(*item.Owner);
        if (rest < 1 || (view.LeavesOutScenery() && item.Owner->GetInParents<StandingThing>()))
            return rest;
        if (view._cut.DistanceTo(bounds.Center) >= Dot(bounds.Extents, glm::abs(view._cut.Normal)) &&
            Length(offset) >= view._closest)
            return 1;
        const auto hand = body->GetInParents<CarryingHand>();
        if (!hand)
            return IsSmall(bounds) ? 0 : 1;
        body = &hand->Node();
    }
    const bool isAtEyeLevel = std::abs(offset.y) < bounds.Extents.y + 0.2f;
    const bool isInTheWay = isAtEyeLevel && Length(Vector2(offset.x, offset.z)) < view._closest &&
                            !view._ownBody.Has(body->Layer());
    return isInTheWay ? 0 : 1;
}

// Removes the figures and small things that the camera leaves out.
void DropWhatIsInTheWay(Picture& picture, const ClearView& view) {
    for (Picture::MeshItem& item : picture.Meshes)
        item.Rest = RestOf(item, view, picture);
    std::erase_if(picture.Meshes, [](const Picture::MeshItem& item) { return item.Rest == 0; });
    // Writing goes with the board that it is on. Particles and trails are given in the space of the world.
    std::erase_if(picture.Lists, [&](const Picture::ListItem& item) {
        if (item.Placement == Matrix4(1))
            return false;
        return view.RestOf(*item.Owner) < 0.5f || view._cut.DistanceTo(item.Owner->Bounds().Center) < 0;
    });
}

// The part of space from which something can cast its shadow into what a camera sees.
class ShadowSpace {
public:
    // `light` is the direction in which the light falls.
    ShadowSpace(const Camera& camera, const Vector3& light) {
        const Matrix4 toWorld = glm::inverse(camera.ProjectionMatrix() * camera.ViewMatrix());
        std::array<Vector3, 8> corners;
        for (std::size_t i = 0; i < corners.size(); ++i) {
            const Vector4 corner =
                toWorld * Vector4((i & 1) != 0 ? 1 : -1, (i & 2) != 0 ? 1 : -1, (i & 4) != 0 ? 1 : -1, 1);
            corners[i] = Vector3(corner) / corner.w;
        }
        // Seen along the light, the view is a polygon. Its sides are the lines between two corners that have
        // no corner beyond them.
        for (const Vector3& from : corners) {
            for (const Vector3& to : corners) {
                const Vector3 inwards = Cross(to - from, light);
                const auto isWithin = [&](const Vector3& corner) {
                    const Vector3 offset = corner - from;
                    return Dot(inwards, offset) >= -Tolerance * Length(inwards) * Length(offset);
                };
                if (std::ranges::all_of(corners, isWithin))
                    _sides.push_back({inwards, -Dot(inwards, from)});
            }
        }
    }

    bool Overlaps(const Bounds& bounds) const {
        return std::ranges::all_of(_sides, [&](const Plane& side) {
            return side.DistanceTo(bounds.Center) + Dot(glm::abs(side.Normal), bounds.Extents) >= 0;
        });
    }

private:
    // Corners on the same side count as such in spite of rounding.
    static constexpr float Tolerance = 0.001f;

    std::vector<Plane> _sides;
};

}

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
    // The sub-meshes of a renderer share their bones.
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

void VisibleWorld::Add(Renderer& renderer) {
    renderer._entry = _entries.size();
    _entries.push_back({.Owner = &renderer, .HasLastingBounds = renderer.HasLastingBounds()});
    UpdateLayer(renderer);
}

void VisibleWorld::Remove(Renderer& renderer) {
    const std::optional<std::size_t> entry = std::exchange(renderer._entry, std::nullopt);
    if (!entry)
        return;
    _entries[*entry].Owner = nullptr;
    if (++_goneEntries <= _entries.size() / 2)
        return;
    std::erase_if(_entries, [](const Entry& entry) { return !entry.Owner; });
    for (std::size_t i = 0; i < _entries.size(); ++i)
        _entries[i].Owner->_entry = i;
    _goneEntries = 0;
}

void VisibleWorld::UpdateLayer(const Renderer& renderer) {
    if (renderer._entry)
        _entries[*renderer._entry].Layer = static_cast<std::uint8_t>(renderer.Node().Layer());
}

template <class F>
void VisibleWorld::VisitIn(const Frustum& frustum, const Camera& camera, const F& visit) {
    const unsigned meshBoundsVersion = Mesh::BoundsVersion();
    const bool areMeshesUnchanged = std::exchange(_meshBoundsVersion, meshBoundsVersion) == meshBoundsVersion;
    for (Entry& entry : _entries) {
        entry.IsCurrent &= areMeshesUnchanged && entry.HasLastingBounds;
        if (!entry.Owner || !camera.Layers().Has(entry.Layer))
            continue;
        if (!std::exchange(entry.IsCurrent, true))
            entry.Bounds = entry.Owner->DrawnBounds();
        if (frustum.Overlaps(entry.Bounds))
            visit(*entry.Owner, entry.Bounds, entry.Layer);
    }
}

Picture VisibleWorld::Collect(Camera& camera) {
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
    VisitIn(frustum, camera, [&](Renderer& renderer, const Bounds& bounds, int layer) {
        if (!isNear(layer, bounds))
            return;
        renderer.MarkSeen();
        picture.Seen.push_back(&renderer);
    });
    // An OnWillRender callback may do anything, also destroy other objects or change what they show. So all
    // of them run before the first renderer adds itself.
    for (const Renderer* const renderer : picture.Seen) {
        if (renderer->IsOn())
            renderer->Node().NotifyWillRender(camera);
    }
    for (Renderer* const renderer : picture.Seen) {
        if (renderer->IsOn())
            Log::Guard([&] { renderer->AddTo(picture); }, renderer);
    }
    if (const Handle<ClearView> view = camera.Get<ClearView>())
        DropWhatIsInTheWay(picture, *view);
    const float slope = std::tan(camera.FieldOfView() / 2 * DegreesToRadians);
    UseStandIns(picture, StandIns::Use::InView, [&](const Picture::MeshItem& item) {
        return UnseenInPicture *
               (camera.IsOrthographic() ? camera.OrthographicSize() : DepthForDetail(item, forward) * slope);
    });
    return picture;
}

Picture VisibleWorld::CollectShadowCasters(const Camera& camera, const Matrix4& toShadow) {
    // Shadow space goes from 0 to 1, clip space from -1 to 1.
    const Frustum frustum(PlacementMatrix(Vector3(-1), Quaternion(1, 0, 0, 0), Vector3(2)) * toShadow);
    const ShadowSpace space(camera, Vector3(glm::inverse(toShadow)[2]));
    Picture picture = Begin(camera);
    VisitIn(frustum, camera, [&](Renderer& renderer, const Bounds& bounds, int) {
        if (!renderer.CastsShadows() || !space.Overlaps(bounds))
            return;
        renderer.MarkSeen();
        Log::Guard([&] { renderer.AddTo(picture); }, &renderer);
    });
    UseStandIns(picture, StandIns::Use::InShadows, [](const Picture::MeshItem&) { return UnseenInShadows; });
    return picture;
}

}
