/*
 * Turns triangles into a navigation mesh with Recast and lets agents walk on it with a Detour
 * crowd. Build rasterises the triangles into cells, forms polygons from them, enables the largest
 * connected ground and packs the result for Detour. After that, agents are addressed by the number
 * that Add returns, and their positions and velocities change when Advance runs. Points from
 * outside are first moved onto the mesh by Nearest.
 */
#include "navigation/WalkingCrowd.h"

#include <DetourNavMeshBuilder.h>
#include <Recast.h>

#include <numeric>

namespace Engine::Detail {

namespace {

// The ground is divided into cells of this width and height, in units.
constexpr float CellWidth = 0.2f;
constexpr float CellHeight = 0.05f;
// The largest agent radius for which the crowd is prepared.
constexpr float LargestAgentRadius = 1;
// Longer frames are divided into updates of at most this many seconds.
constexpr float LongestUpdate = 0.1f;

using PolyMesh = Owned<rcPolyMesh, rcFreePolyMesh>;
using DetailMesh = Owned<rcPolyMeshDetail, rcFreePolyMeshDetail>;

// Rounds down, but with a hundredth of a cell to spare, so that a quotient just below a whole
// number through float error does not lose a cell: 0.4 / 0.05 must give 8.
int CellsIn(float length, float cell) {
    return static_cast<int>(std::floor(length / cell + 0.01f));
}

// Lets agents walk only on the largest connected ground. Roofs and the insides of solid objects are separate
// areas; an agent with a destination there walks as near to it as possible.
void EnableLargestGround(rcPolyMesh& polygons) {
    // Each polygon has nvp corner entries followed by nvp neighbour entries. An edge without a
    // neighbour holds a value above the polygon count, which the comparison below rejects.
    const int stride = 2 * polygons.nvp;
    std::vector<int> largest;
    std::vector<char> isKnown(static_cast<std::size_t>(polygons.npolys), false);
    for (int first = 0; first < polygons.npolys; ++first) {
        std::vector<int> ground;
        const auto visit = [&](int polygon) {
            if (!std::exchange(isKnown[static_cast<std::size_t>(polygon)], true))
                ground.push_back(polygon);
        };
        // Flood fill: the list is both the queue and the result, and grows while the loop walks
        // it. If the polygon belongs to an earlier ground, the list stays empty and cannot win.
        visit(first);
        for (std::size_t i = 0; i < ground.size(); ++i) {
            const unsigned short* const neighbours = polygons.polys + ground[i] * stride + polygons.nvp;
            for (int edge = 0; edge < polygons.nvp; ++edge) {
                if (neighbours[edge] < polygons.npolys)
                    visit(neighbours[edge]);
            }
        }
        // Size is the number of polygons, not their surface. Of equal grounds, the first stays.
        if (ground.size() > largest.size())
            largest = std::move(ground);
    }
    // The other polygons keep the flag 0 from rcBuildPolyMesh, and Detour's default filter leaves
    // those out of its searches.
    for (const int polygon : largest)
        polygons.flags[polygon] = 1;
}

// Builds the walkable polygons and the heights between their corners. False if there are none.
bool BuildPolygons(const std::vector<Vector3>& triangles, const Bounds& area, const AgentSize& agentSize,
    PolyMesh& polygons, DetailMesh& heights) {
    rcContext context(false);
    // Headroom is rounded up and climb down, so that agents get no place that is too low or step
    // that is too high: 1.8 gives 37 cells, 0.4 gives 8.
    const int height = CellsIn(agentSize.Height, CellHeight) + 1;
    const int climb = CellsIn(agentSize.Climb, CellHeight);
    const Vector3 minimum = area.Min();
    const Vector3 maximum = area.Max();
    int width = 0;
    int depth = 0;
    // Passes vectors as arrays of three floats, so Vector3 must hold x, y and z in a row. An area
    // 60 wide gives 300 cells.
    rcCalcGridSize(&minimum.x, &maximum.x, CellWidth, &width, &depth);

    const Owned<rcHeightfield, rcFreeHeightField> cells(rcAllocHeightfield());
    if (!rcCreateHeightfield(&context, *cells, width, depth, &minimum.x, &maximum.x, CellWidth, CellHeight))
        return false;
    // Recast rounds each surface up to the top of its cell. Lowering the triangles by half a cell minimises
    // the error.
    std::vector<Vector3> corners = triangles;
    for (Vector3& corner : corners)
        corner.y -= CellHeight / 2;
    std::vector<int> indices(corners.size());
    std::iota(indices.begin(), indices.end(), 0);
    const int count = static_cast<int>(corners.size() / 3);
    // Must start at 0, which means not walkable: the marking below sets only triangles that are
    // flat enough.
    std::vector<unsigned char> areas(corners.size() / 3);
    rcMarkWalkableTriangles(&context, agentSize.Slope, &corners[0].x, static_cast<int>(corners.size()),
        indices.data(), count, areas.data());
    rcRasterizeTriangles(&context, &corners[0].x, static_cast<int>(corners.size()), indices.data(),
        areas.data(), count, *cells, climb);
    // The order matters: the first filter makes low obstacles on walkable ground walkable, and the
    // next two then remove ledges and places without headroom.
    rcFilterLowHangingWalkableObstacles(&context, climb, *cells);
    rcFilterLedgeSpans(&context, height, climb, *cells);
    rcFilterWalkableLowHeightSpans(&context, height, *cells);

    const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> ground(rcAllocCompactHeightfield());
    const Owned<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
    polygons.reset(rcAllocPolyMesh());
    heights.reset(rcAllocPolyMeshDetail());
    // Rounded up to keep the full distance from walls: 0.5 gives 3 cells, while 0.4 stays at 2
    // despite float error.
    const int radius = static_cast<int>(std::ceil(agentSize.Radius / CellWidth - 0.01f));
    // Regions below 64 cells are ignored. The sampling distance for the heights must not be 0: Recast 1.5.1
    // would crash.
    const bool isBuilt =
        rcBuildCompactHeightfield(&context, height, climb, *cells, *ground) &&
        rcErodeWalkableArea(&context, radius, *ground) && rcBuildDistanceField(&context, *ground) &&
        rcBuildRegions(&context, *ground, 0, 64, 400) &&
        rcBuildContours(&context, *ground, 1.3f, static_cast<int>(12 / CellWidth), *contours) &&
        rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, *polygons) && polygons->npolys > 0 &&
        rcBuildPolyMeshDetail(&context, *polygons, *ground, 6 * CellWidth, CellHeight, *heights);
    // The chain stops at the first failure, since later steps need the earlier results.
    if (!isBuilt)
        return false;
    // Recast raises the detailed heights by a cell, but not the corners of the polygons.
    for (int i = 0; i < heights->nverts; ++i)
        heights->verts[3 * i + 1] -= CellHeight;
    EnableLargestGround(*polygons);
    return true;
}

}

std::shared_ptr<WalkingCrowd> WalkingCrowd::Build(
    const std::vector<Vector3>& triangles, const Bounds& area, const AgentSize& agentSize) {
    if (triangles.empty())
        return nullptr;
    // Aligned to whole cells, so that ground at a round height lies in the middle of its cell.
    Vector3 minimum = area.Min();
    // Rounding down can only enlarge the box: -5.02 becomes -5.05.
    minimum.y = std::floor(minimum.y / CellHeight) * CellHeight;
    PolyMesh polygons;
    DetailMesh heights;
    if (!BuildPolygons(triangles, Bounds::Between(minimum, area.Max()), agentSize, polygons, heights))
        return nullptr;

    // The parameters borrow the arrays of both meshes, which must therefore live until
    // dtCreateNavMeshData has copied them into a block of its own.
    dtNavMeshCreateParams parameters{};
    parameters.verts = polygons->verts;
    parameters.vertCount = polygons->nverts;
    parameters.polys = polygons->polys;
    parameters.polyAreas = polygons->areas;
    parameters.polyFlags = polygons->flags;
    parameters.polyCount = polygons->npolys;
    parameters.nvp = polygons->nvp;
    parameters.detailMeshes = heights->meshes;
    parameters.detailVerts = heights->verts;
    parameters.detailVertsCount = heights->nverts;
    parameters.detailTris = heights->tris;
    parameters.detailTriCount = heights->ntris;
    parameters.walkableHeight = agentSize.Height;
    parameters.walkableRadius = agentSize.Radius;
    parameters.walkableClimb = agentSize.Climb;
    std::copy_n(polygons->bmin, 3, parameters.bmin);
    std::copy_n(polygons->bmax, 3, parameters.bmax);
    parameters.cs = CellWidth;
    parameters.ch = CellHeight;
    parameters.buildBvTree = true;
    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&parameters, &data, &size))
        return nullptr;

    const std::shared_ptr<WalkingCrowd> crowd(new WalkingCrowd);
    crowd->_area = area;
    crowd->_mesh.reset(dtAllocNavMesh());
    // On success the mesh owns the block and frees it. On failure it has not taken it over, so it
    // is freed here.
    if (dtStatusFailed(crowd->_mesh->init(data, size, DT_TILE_FREE_DATA))) {
        dtFree(data);
        return nullptr;
    }
    crowd->_crowd.reset(dtAllocCrowd());
    // The Detour crowd merely points to the mesh. _mesh is declared before _crowd so that it is
    // destroyed after it.
    return crowd->_crowd->init(MaximumAgents, LargestAgentRadius, crowd->_mesh.get()) ? crowd : nullptr;
}

std::optional<int> WalkingCrowd::Add(const Vector3& position, float radius, float height) {
    const auto [polygon, place] = Nearest(position);
    if (!polygon)
        return {};
    // Speed and acceleration stay 0 here; the agent sets them through SetSpeed before the crowd
    // advances.
    dtCrowdAgentParams parameters{};
    parameters.radius = radius;
    parameters.height = height;
    parameters.collisionQueryRange = radius * 12;
    parameters.pathOptimizationRange = radius * 30;
    parameters.separationWeight = 2;
    parameters.updateFlags = DT_CROWD_ANTICIPATE_TURNS | DT_CROWD_OBSTACLE_AVOIDANCE | DT_CROWD_SEPARATION |
                             DT_CROWD_OPTIMIZE_VIS | DT_CROWD_OPTIMIZE_TOPO;
    const int number = _crowd->addAgent(&place.x, &parameters);
    return number < 0 ? std::nullopt : std::optional(number);
}

void WalkingCrowd::SetDestination(int number, const Vector3& destination) {
    const auto [polygon, place] = Nearest(destination);
    _crowd->requestMoveTarget(number, polygon, &place.x);
}

// NavigationAgent holds back a changed destination meanwhile, because a new request would start
// the search over.
bool WalkingCrowd::IsSearchingPath(int number) const {
    const unsigned char state = _crowd->getAgent(number)->targetState;
    return state == DT_CROWDAGENT_TARGET_WAITING_FOR_QUEUE || state == DT_CROWDAGENT_TARGET_WAITING_FOR_PATH;
}

void WalkingCrowd::SetSpeed(int number, float speed, float acceleration) {
    dtCrowdAgentParams& parameters = _crowd->getEditableAgent(number)->params;
    parameters.maxSpeed = speed;
    parameters.maxAcceleration = acceleration;
}

Vector3 WalkingCrowd::PositionOf(int number) const {
    const float* const position = _crowd->getAgent(number)->npos;
    return {position[0], position[1], position[2]};
}

Vector3 WalkingCrowd::VelocityOf(int number) const {
    // The actual velocity, after acceleration limits and avoidance, not the desired one.
    const float* const velocity = _crowd->getAgent(number)->vel;
    return {velocity[0], velocity[1], velocity[2]};
}

void WalkingCrowd::Advance(float seconds) {
    // A frame of 0.25 seconds becomes 3 equal updates. With 0 seconds there is no update, and so
    // no division by 0.
    const int steps = static_cast<int>(std::ceil(seconds / LongestUpdate));
    for (int i = 0; i < steps; ++i)
        _crowd->update(seconds / static_cast<float>(steps), nullptr);
}

std::pair<dtPolyRef, Vector3> WalkingCrowd::Nearest(const Vector3& point) const {
    // The second reach covers the whole area from wherever the point lies: 50 from the centre with
    // extents of 30 gives 80, just up to the far edge.
    for (const Vector3& reach : {Vector3(1, 2, 1), glm::abs(point - _area.Center) + _area.Extents}) {
        dtPolyRef polygon = 0;
        Vector3 place;
        _crowd->getNavMeshQuery()->findNearestPoly(
            &point.x, &reach.x, _crowd->getFilter(0), &polygon, &place.x);
        // 0 is Detour's reference for no polygon.
        if (polygon)
            return {polygon, place};
    }
    return {0, point};
}

}
