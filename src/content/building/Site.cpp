#include "content/building/Site.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/ClearView.h"
#include "engine/graphics/Shell.h"
#include "engine/graphics/StandIns.h"
#include "physics/BoxCollider.h"
#include "physics/SphereCollider.h"

namespace Content {

using namespace Engine;

namespace {

// Meshes with more triangles than these get simplified versions for the distance and for shadows. Plainer
// ones, like the houses round the square, would change visibly and save little.
constexpr std::size_t ManyTrianglesInView = 4000;
constexpr std::size_t ManyTrianglesInShadows = 1500;
// The finest details that those keep at two distances, and in shadows. The smaller one leaves gables their
// copings and streets their lamp posts.
const std::vector<float> DetailsInView{0.4f, 0.15f};
constexpr float DetailInShadows = 0.12f;

constexpr Color IndoorLight(0.91f, 0.88f, 0.83f);

// A shader with the warm light of rooms, which is independent of the sky. The ambient light depends a little
// on the direction, so that walls differ in brightness.
Ref<Shader> MakeIndoorShader() {
    auto shader = Make<Shader>("Indoors", ShaderKind::Lit,
        std::vector<std::pair<std::string, ShaderPropertyType>>{
            {"_Color", ShaderPropertyType::Color}, {"_Light", ShaderPropertyType::Color}},
        R"(
    s.Color *= _Color;
    s.Ambient = _Light.rgb * (0.95 + dot(s.Normal, vec3(0.05, 0.07, -0.03)));
    s.Sun *= 0.7;)");
    shader->Defaults().SetColor(ShaderPropertyId("_Color"), Color::White);
    shader->Defaults().SetColor(ShaderPropertyId("_Light"), IndoorLight);
    return shader;
}

struct HouseMaterials {
    const Ref<Shader> IndoorShader = MakeIndoorShader();
    // By colour.
    std::map<std::array<std::uint8_t, 4>, Ref<Material>> Indoors;
    const Ref<Material> Panes = Make<Material>(Part<BuiltInShaders>().Unlit());

    HouseMaterials() {
        Panes->SetMainColor(Color(0.86f, 0.95f, 1, 0.16f));
        Panes->SetBlending(Blending::Transparent);
    }
};

// Makes the object an invisible box for the player's camera.
void MakeObstacle(SceneNode& node, int layer, const Vector3& center, const Vector3& size) {
    node.SetLayer(layer);
    auto& collider = node.Add<BoxCollider>();
    collider.SetCenter(center);
    collider.SetSize(size);
    collider.SetTrigger(true);
}

}

void AddCanopy(SceneNode& parent, const Vector3& center, const Vector3& size) {
    MakeObstacle(parent.AddChild("Canopy"), CanopyLayer, center, size);
}

Ref<Material> IndoorPaint(const Color32& color) {
    auto& materials = Part<HouseMaterials>();
    Ref<Material>& paint = materials.Indoors[{color.R, color.G, color.B, color.A}];
    if (!paint) {
        paint = Make<Material>(materials.IndoorShader);
        paint->SetMainColor(color);
    }
    return paint;
}

void MoveIndoors(SceneNode& things) {
    for (const auto& part : things.GetAllInChildren<MeshRenderer>(Inactive::Included))
        part->SetSharedMaterial(IndoorPaint(Color32(part->SharedMaterial()->MainColor())));
}

MeshRenderer& Show(SceneNode& parent, std::string name, const MeshBuilder& model, Ref<Material> material) {
    auto& renderer = parent.AddChild(std::move(name)).Add<MeshRenderer>();
    const Ref<Mesh> mesh = model.Finish();
    const std::size_t triangles = mesh->SubMesh(0).size() / 3;
    if (triangles > ManyTrianglesInShadows)
        Part<StandIns>().Prepare(mesh, triangles > ManyTrianglesInView ? DetailsInView : std::vector<float>(),
            DetailInShadows, ThinningKeeps::Faces);
    renderer.SetMesh(mesh);
    renderer.SetSharedMaterial(std::move(material));
    return renderer;
}

Handle<Renderer> Building::Finish(const Color& color) {
    // A shell lets the camera look through the outer walls. A building without rooms needs none.
    const Handle<Shell> shell = Rooms.IsEmpty() ? nullptr : Handle(Node.Add<Shell>());
    const auto showOutside = [&](std::string name, const MeshBuilder& model,
                                 Ref<Material> material) -> MeshRenderer& {
        MeshRenderer& part = Show(Node, std::move(name), model, std::move(material));
        if (shell)
            shell->_outerSide.emplace_back(part);
        return part;
    };
    if (!Outside.IsEmpty())
        showOutside("Outside", Outside, Paint(Color32(255, 255, 255)));
    if (!Around.IsEmpty()) {
        MeshRenderer& ground = Show(Node, "Around", Around, Paint(Color32(255, 255, 255)));
        if (shell)
            shell->_ground = ground;
    }
    if (!Rooms.IsEmpty())
        // The walls and roof around the rooms already cast the shadows.
        Show(Node, "Rooms", Rooms, IndoorPaint()).SetCastsShadows(false);
    if (!Panes.IsEmpty())
        showOutside("Panes", Panes, Part<HouseMaterials>().Panes).SetCastsShadows(false);
    if (Walls.IsEmpty())
        return nullptr;
    return showOutside("Walls", Walls, Paint(color));
}

Site Site::With(MeshBuilder& model) const {
    Site site = *this;
    site._model = &model;
    return site;
}

MeshBuilder& Site::Model() const {
    _model->SetFoot(_thing);
    return *_model;
}

void Site::MarkCollider(SceneNode& node) const {
    if (!_thing && (node.Layer() == PostLayer || node.Layer() == LeavesLayer))
        throw InvalidOperationError("Only a thing has a post or a crown: see Site::AsThing.");
    if (!_thing)
        return;
    auto& thing = node.Add<StandingThing>();
    thing._foot = *_thing;
    thing._wallColor = _wallColor;
}

Site Site::AsThing() const {
    Site site = *this;
    site._thing = _position;
    return site;
}

Site Site::OnWall() const {
    Site site = *this;
    if (!_thing)
        site._thing = _position + _rotation * Vector3(0, 0, ClearView::BehindWalls);
    return site;
}

Site Site::Painted(const Color32& color) const {
    Site site = *this;
    site._wallColor = color * IndoorLight;
    return site;
}

Site Site::At(const Vector3& position, float degrees) const {
    Site site = *this;
    site._position += _rotation * position;
    site._rotation = _rotation * AngleAxis(degrees, Axis::Up);
    return site;
}

Site Site::Tilted(const Vector3& euler) const {
    Site site = *this;
    site._rotation = _rotation * FromEuler(euler);
    return site;
}

const Site& Site::Box(const Color32& color, const Vector3& from, const Vector3& to, float bevel) const {
    MeshBuilder::Corners corners;
    for (std::size_t i = 0; i < corners.size(); ++i)
        corners[i] = {
            (i & 1) != 0 ? to.x : from.x, (i & 2) != 0 ? to.y : from.y, (i & 4) != 0 ? to.z : from.z};
    return Hexahedron(color, corners, bevel);
}

const Site& Site::Hexahedron(const Color32& color, MeshBuilder::Corners corners, float bevel) const {
    for (Vector3& corner : corners)
        corner = _position + _rotation * corner;
    Model().AddHexahedron(corners, color, bevel);
    return *this;
}

const Site& Site::Lathe(const Color32& color, std::initializer_list<Vector2> outline, int segments) const {
    Model().AddLathe(std::span(outline.begin(), outline.size()),
        PlacementMatrix(_position, _rotation, Vector3(1)), color, segments);
    return *this;
}

const Site& Site::Cylinder(
    const Color32& color, float radius, float from, float to, float bevel, int segments) const {
    const float inner = std::max(radius - bevel, 0.0f);
    return Lathe(color,
        {{0, to}, {inner, to}, {inner, to}, {radius, to - bevel}, {radius, to - bevel},
            {radius, from + bevel}, {radius, from + bevel}, {inner, from}, {inner, from}, {0, from}},
        segments);
}

const Site& Site::Ellipsoid(const Color32& color, const Vector3& radii, int segments) const {
    std::vector<Vector2> outline;
    for (int i = 0; i <= segments / 2; ++i) {
        const float angle = 360 * DegreesToRadians * static_cast<float>(i) / static_cast<float>(segments);
        outline.emplace_back(std::sin(angle), std::cos(angle));
    }
    outline.back().x = 0;
    Model().AddLathe(outline, PlacementMatrix(_position, _rotation, radii), color, segments);
    return *this;
}

const Site& Site::Sheet(const Vector3& corner, const Vector3& right, const Vector3& up, const Color32& color,
    const EdgeShade& shade, std::span<const Rect> holes) const {
    Model().AddSheet(_position + _rotation * corner, _rotation * right, _rotation * up, color, shade, holes);
    return *this;
}

const Site& Site::Solid(const Vector3& from, const Vector3& to, int layer) const {
    SceneNode& node = AddNode("Solid");
    node.SetLayer(layer);
    auto& collider = node.Add<BoxCollider>();
    collider.SetCenter((from + to) / 2.0f);
    collider.SetSize(glm::abs(to - from));
    if (layer != 0)
        MarkCollider(node);
    return *this;
}

const Site& Site::SolidCylinder(float radius, float from, float to, int layer) const {
    // Each box reaches from one side of a regular polygon to the opposite one.
    constexpr int Boxes = 6;
    constexpr float Degrees = 180.0f / Boxes;
    const float halfSide = radius * std::tan(Degrees / 2 * DegreesToRadians);
    for (int i = 0; i < Boxes; ++i)
        At({}, Degrees * static_cast<float>(i))
            .Solid({-halfSide, from, -radius}, {halfSide, to, radius}, layer);
    return *this;
}

const Site& Site::Outline(std::string name, int layer, const Vector3& from, const Vector3& to) const {
    SceneNode& node = AddNode(std::move(name));
    MakeObstacle(node, layer, (from + to) / 2.0f, glm::abs(to - from));
    MarkCollider(node);
    return *this;
}

const Site& Site::Crown(float radius) const {
    SceneNode& node = AddNode("Crown");
    node.SetLayer(LeavesLayer);
    auto& collider = node.Add<SphereCollider>();
    collider.SetRadius(radius);
    collider.SetTrigger(true);
    MarkCollider(node);
    return *this;
}

SceneNode& Site::AddNode(std::string name) const {
    SceneNode& node = _building->Node.AddChild(std::move(name));
    node.Transform().SetLocalPosition(_position);
    node.Transform().SetLocalRotation(_rotation);
    return node;
}

}
