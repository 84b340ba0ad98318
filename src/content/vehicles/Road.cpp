/*
 * Lays a closed ring road out of quads. RoadAt turns a distance along the middle line into a point
 * and a direction, a Section widens these into a cross-section, and AddBand, AddCurb and AddBank
 * span quads between two neighbouring sections. BuildRoad goes around the ring once, collecting
 * asphalt, curbs and banks in separate builders, and then adds the junction and a ramp. Each
 * finished mesh is both drawn and used as a collider, so cars drive on exactly what is seen.
 */
#include "content/vehicles/Road.h"

#include "content/building/QuadMeshBuilder.h"
#include "content/building/Shapes.h"
#include "content/houses/Street.h"
#include "physics/MeshCollider.h"

namespace Content::Vehicles {

using namespace Engine;

namespace {

// The road's middle line is a rectangle with round corners.
constexpr float Side = 36;
// The straight parts of the middle line run at z South and North, and at x -Side and +Side.
constexpr float South = -57;
constexpr float North = 90;
constexpr float Corner = 16;

// Height of the road above the meadow.
constexpr float Height = 0.05f;
constexpr float HillHeight = 2.6f;
constexpr float HillLength = 38;
// Width of the banks along the hill for each unit of their height. Cars can climb them.
constexpr float BankWidth = 2.6f;

constexpr float CurbWidth = 0.5f;
constexpr float CurbHeight = 0.05f;
constexpr float StripeLength = 1.2f;

constexpr Color32 Asphalt(112, 110, 118);
constexpr Color32 Edge(232, 226, 212);
constexpr Color32 Red(204, 84, 70);

// Lengths of the parts of the middle line: 90 + 57 - 32 = 115 along the west and east, 2 * 20 = 40
// along the north and south, and about 25.1 for each quarter circle.
constexpr float Straight = North - South - 2 * Corner;
constexpr float Across = 2 * (Side - Corner);
constexpr float Bend = Corner * std::numbers::pi_v<float> / 2;

// A smooth bump: 0 at -half, 1 in the middle, 0 at +half.
float Bump(float way, float half) {
    // The cosine is level at both ends and at the top, so a road raised by it leaves the flat
    // without a kink. Halfway to the end, the result is 0.5.
    return std::abs(way) >= half ? 0 : 0.5f + 0.5f * std::cos(way / half * std::numbers::pi_v<float>);
}

// A cross-section of the road at a distance along it.
struct Section {
    // Ahead is horizontal even on the hill, so the normal comes from two nearby points of the road
    // instead. Near the start this asks RoadAt for a negative distance, which wraps around.
    explicit Section(float distance)
        : Distance(distance)
        , Middle(RoadAt(distance))
        , Right(Cross(Axis::Up, Middle.Ahead))
        , Normal(
              Normalized(Cross(RoadAt(distance + 0.1f).Position - RoadAt(distance - 0.1f).Position, Right))) {
    }

    // The point at an offset to the right of the middle line and above the asphalt.
    Vector3 At(float right, float height = 0) const {
        return Middle.Position + Right * right + Axis::Up * height;
    }

    // Members are initialised in the order of their declaration: Right needs Middle, and Normal
    // needs Right.
    float Distance;
    RoadPoint Middle;
    Vector3 Right;
    Vector3 Normal;
};

// Spans one strip between two sections. The points left and right hold an offset from the middle
// line as x and a height as y, and left must have the smaller offset, or the normals point down.
// For a strip from (4.2, 0) to (4.4, 0.05), the slope is (0.2, 0.05), so the normal leans a little
// towards the road.
void AddBand(QuadMeshBuilder& quads, const Section& from, const Section& to, const Vector2& left,
    const Vector2& right, const Color32& color) {
    const auto normal = [&](const Section& section) {
        const Vector2 slope = right - left;
        return Normalized(section.Normal * slope.x - section.Right * slope.y);
    };
    quads.Add(
        {from.At(left.x, left.y), to.At(left.x, left.y), to.At(right.x, right.y), from.At(right.x, right.y)},
        {normal(from), normal(to), normal(to), normal(from)}, color);
}

// Whether the street of houses joins the road here.
bool IsJoined(const Section& section) {
    return section.Middle.Position.z > North - 1 &&
           std::abs(section.Middle.Position.x) < StreetWidth / 2 + 0.5f;
}

void AddCurb(QuadMeshBuilder& quads, const Section& from, const Section& to, float side) {
    // The ring runs clockwise, so its right side is the inner one, where the street comes in. Only
    // that curb is left open.
    if (side > 0 && IsJoined(from))
        return;
    // Looking 4 units ahead and back starts the red stripes shortly before a bend and ends them
    // shortly after it.
    const bool isBend = Distance(from.Middle.Ahead, RoadAt(from.Distance + 4).Ahead) > 0.01f ||
                        Distance(from.Middle.Ahead, RoadAt(from.Distance - 4).Ahead) > 0.01f;
    const bool isEven = static_cast<int>(from.Distance / StripeLength) % 2 == 0;
    const Color32 color = !isEven ? Edge : isBend ? Red : Color32(214, 206, 190);
    const float inner = RoadWidth / 2;
    // The curb's profile: up from the road, over the top, and down to the meadow.
    const std::array outline{Vector2(inner, 0), Vector2(inner + 0.2f, CurbHeight),
        Vector2(inner + CurbWidth - 0.2f, CurbHeight), Vector2(inner + CurbWidth, -Height)};
    for (std::size_t i = 0; i + 1 < outline.size(); ++i) {
        const Vector2 a(side * outline[i].x, outline[i].y);
        const Vector2 b(side * outline[i + 1].x, outline[i + 1].y);
        // Mirroring to the left side reverses the order across the road. Swapping the ends keeps
        // the smaller offset first, as AddBand needs.
        AddBand(quads, from, to, side > 0 ? a : b, side > 0 ? b : a, color);
    }
}

// Adds a slope of grass where the road lies above the meadow.
void AddBank(QuadMeshBuilder& quads, const Section& from, const Section& to, float side) {
    // Off the hill, RoadAt sets exactly Height, so the comparison needs no tolerance.
    if (from.Middle.Position.y <= Height && to.Middle.Position.y <= Height)
        return;
    const float inner = side * (RoadWidth / 2 + CurbWidth);
    const auto foot = [&](const Section& section) {
        // The meadow lies at height 0, so the road's height is also the drop. On the hilltop it is
        // 2.65, which puts the foot 2.65 * 2.6 = 6.89 further out. The foot ends 0.05 below the
        // meadow, so that no gap shows.
        const float drop = section.Middle.Position.y;
        return section.At(inner + side * drop * BankWidth, -drop - 0.05f);
    };
    std::array<Vector3, 4> corners{from.At(inner, -Height), to.At(inner, -Height), foot(to), foot(from)};
    // The mirrored bank needs its corners in reverse to face up as well. The sections still come
    // in the order from, to, to, from, so the normals below fit both sides.
    if (side < 0)
        corners = {corners[3], corners[2], corners[1], corners[0]};
    const auto normal = [&](const Section& section) {
        // The bank goes 2.6 out for each 1 down, so its normal goes 2.6 up for each 1 out.
        return Normalized(section.Normal * BankWidth + section.Right * side);
    };
    std::array<Vector3, 4> normals{normal(from), normal(to), normal(to), normal(from)};
    quads.Add(corners, normals, Grass);
}

// The node itself is white because the quads bring their own colours. It is returned so that the
// caller can tag or place it.
SceneNode& AddSurface(SceneNode& road, std::string name, const Ref<Mesh>& mesh) {
    SceneNode& node = AddShape(road, std::move(name), mesh, Color32(Color::White), {});
    node.Require<MeshRenderer>().SetCastsShadows(false);
    node.Add<MeshCollider>().SetMesh(mesh);
    return node;
}

// A ramp that can be used from both directions. It is narrow enough to lie beside the middle line, so that
// other cars can pass.
Ref<Mesh> ShapeRamp(float length, float width, float height) {
    constexpr int Steps = 24;
    QuadMeshBuilder quads;
    const auto heightAt = [&](int step) {
        const float way = (static_cast<float>(step) / Steps - 0.5f) * length;
        // The factor 1.35 lifts the bump above 1 and the minimum cuts it off, which gives a flat
        // top. With a length of 9, the 8 middle steps are level, 3 units in all.
        return std::min(Bump(way, length / 2) * 1.35f, 1.0f) * height;
    };
    for (int step = 0; step < Steps; ++step) {
        const float from = (static_cast<float>(step) / Steps - 0.5f) * length;
        const float to = from + length / Steps;
        const float low = heightAt(step);
        const float high = heightAt(step + 1);
        // At a right angle to the step's slope: it tilts back where the ramp rises and forward
        // where it falls.
        const Vector3 normal = Normalized(Vector3(0, to - from, low - high));
        const float half = width / 2;
        quads.Add({Vector3(-half, low, from), Vector3(-half, high, to), Vector3(half, high, to),
                      Vector3(half, low, from)},
            {normal, normal, normal, normal}, step / 2 % 2 == 0 ? Color32(236, 190, 92) : Edge);
        for (const float side : {-1.0f, 1.0f}) {
            const Vector3 out = Axis::Right * side;
            std::array<Vector3, 4> corners{Vector3(side * half, 0, from), Vector3(side * half, low, from),
                Vector3(side * half, high, to), Vector3(side * half, 0, to)};
            // Swapping two opposite corners turns the quad around, so that the left wall faces
            // outwards too.
            if (side < 0)
                std::swap(corners[1], corners[3]);
            quads.Add(corners, {out, out, out, out}, Wood);
        }
    }
    return quads.Finish();
}

}

float RoadLength() {
    return 2 * (Straight + Across) + 4 * Bend;
}

RoadPoint RoadAt(float distance) {
    constexpr float Quarters[] = {Straight, Across, Straight, Across};
    // Rounding down also brings negative distances into the ring: -4 becomes about 406.5.
    float left = distance - std::floor(distance / RoadLength()) * RoadLength();
    // Walks along the rectangle from the west on, one side with the following bend at a time.
    Vector3 start(-Side, 0, South + Corner);
    Vector3 ahead = Axis::Forward;
    for (const float length : Quarters) {
        const Vector3 right = Cross(Axis::Up, ahead);
        RoadPoint point{start + ahead * left, ahead};
        // Past this side and its bend: moves the start to the next side and turns right. The first
        // move goes from (-36, -41) to (-20, 90) in x and z.
        if (left > length + Bend) {
            left -= length + Bend;
            start += ahead * (length + Corner) + right * Corner;
            ahead = right;
            continue;
        }
        if (left > length) {
            // The bend is a quarter circle around a centre that lies Corner to the right of the
            // side's end. At 0 degrees this gives the end of the side, at 90 degrees the start of
            // the next one.
            const Quaternion turn = AngleAxis((left - length) / Bend * 90, Axis::Up);
            point = {start + ahead * length + right * Corner - turn * right * Corner, turn * ahead};
        }
        point.Position.y = Height;
        // Only the southern side has the hill. It reaches 19 units to both sides of x 0 and so
        // ends before the bends begin at 20. A longer hill would run into them.
        if (point.Position.z < South + 1)
            point.Position.y += HillHeight * Bump(point.Position.x, HillLength / 2);
        return point;
    }
    return {start, ahead};
}

void BuildRoad(SceneNode& road) {
    constexpr float Dash = 3;
    QuadMeshBuilder asphalt;
    QuadMeshBuilder curbs;
    QuadMeshBuilder banks;
    // The even count lets the curb stripes alternate where the ring closes: 410.5 / 1.2 / 2 is cut
    // to 171, which makes 342 pieces. Rounding down also makes a piece slightly longer than a
    // stripe, about 1.2004, so each piece starts in a new stripe.
    const int count = static_cast<int>(RoadLength() / StripeLength / 2) * 2;
    const float step = RoadLength() / static_cast<float>(count);
    for (int i = 0; i < count; ++i) {
        const Section from(static_cast<float>(i) * step);
        const Section to(static_cast<float>(i + 1) * step);
        constexpr float Half = RoadWidth / 2;
        constexpr float Line = 0.09f;
        // Dashes and gaps are 3 units long, but a whole piece takes the colour of its start, so
        // their ends shift to the nearest pieces. Gaps are filled with asphalt to leave no hole.
        const bool isDashed = std::fmod(from.Distance, 2 * Dash) < Dash;
        AddBand(asphalt, from, to, {-Half, 0}, {-Line, 0}, Asphalt);
        AddBand(asphalt, from, to, {-Line, 0}, {Line, 0}, isDashed ? Edge : Asphalt);
        AddBand(asphalt, from, to, {Line, 0}, {Half, 0}, Asphalt);
        for (const float side : {-1.0f, 1.0f}) {
            AddCurb(curbs, from, to, side);
            AddBank(banks, from, to, side);
        }
    }
    // The junction with the street of houses.
    constexpr float Join = North - RoadWidth / 2;
    constexpr float Half = StreetWidth / 2;
    // Reaches up to the inner edge of the northern side, at 90 - 4.2 = 85.8, and lies at the same
    // height, so there is no step.
    asphalt.Add({Vector3(-Half, Height, StreetEnd), Vector3(-Half, Height, Join), Vector3(Half, Height, Join),
                    Vector3(Half, Height, StreetEnd)},
        {Axis::Up, Axis::Up, Axis::Up, Axis::Up}, Asphalt);
    AddSurface(road, "Asphalt", asphalt.Finish()).SetTag("Street");
    AddSurface(road, "Curbs", curbs.Finish());
    // Drivers must see where it bends.
    ClearOfSnow(road, 0.3f);
    AddSurface(road, "Banks", banks.Finish());

    // On the eastern side, 72% of the way south. Moved 2.2 to the left, the ramp covers 0.6 to 3.8
    // from the middle line and stays within the half width of 4.2.
    const RoadPoint place = RoadAt(2 * Bend + Straight + Across + Straight * 0.72f);
    SceneNode& ramp = AddSurface(road, "Ramp", ShapeRamp(9, 3.2f, 0.95f));
    ramp.Transform().SetLocalPosition(place.Position - Cross(Axis::Up, place.Ahead) * 2.2f);
    ramp.Transform().SetLocalRotation(LookRotation(place.Ahead));
}

}
