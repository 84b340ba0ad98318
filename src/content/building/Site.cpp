#include "content/building/Site.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/StandIns.h"
#include "physics/BoxCollider.h"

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

MeshRenderer& Show(SceneNode& parent, std::string name, const MeshBuilder& model, Ref<Material> material,
    std::size_t manyTrianglesInView) {
    auto& renderer = parent.AddChild(std::move(name)).Add<MeshRenderer>();
    const Ref<Mesh> mesh = model.Finish();
    const std::size_t triangles = mesh->SubMesh(0).size() / 3;
    const bool isSimplifiedInView = triangles > manyTrianglesInView;
    if (isSimplifiedInView || triangles > ManyTrianglesInShadows)
        Part<StandIns>().Prepare(mesh, isSimplifiedInView ? DetailsInView : std::vector<float>(),
            DetailInShadows, ThinningKeeps::Faces);
    renderer.SetMesh(mesh);
    renderer.SetSharedMaterial(std::move(material));
    return renderer;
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

}

void AsThing(SceneNode& object, Noticed noticed) {
    object.Add<StandingThing>()._foot = object.Transform().LocalPosition();
    if (noticed == Noticed::ByColliders)
        return;
    Outline outline;
    for (const auto& part : object.GetAllInChildren<MeshRenderer>(Inactive::Included)) {
        const Mesh& mesh = *part->Mesh();
        const Matrix4 toObject =
            glm::inverse(object.Transform().WorldMatrix()) * part->Transform().WorldMatrix();
        const auto corner = [&](std::size_t index) {
            return TransformPoint(toObject, mesh.Positions()[mesh.SubMesh(0)[index]]);
        };
        for (std::size_t i = 0; i < mesh.SubMesh(0).size(); i += 3)
            outline.Add(corner(i), corner(i + 1), corner(i + 2));
    }
    outline.AddTo(object);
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
    return Show(parent, std::move(name), model, std::move(material), ManyTrianglesInView);
}

void Building::AddOutlines() const {
    for (const Thing& thing : Things) {
        if (thing.Shape)
            thing.Shape->AddTo(Node).Add<StandingThing>()._foot = thing.Foot;
    }
}

MeshBuilder& Building::InnerSideOf(const Plane& walls) {
    // What hangs on a wall may be a little before it.
    constexpr float Tolerance = 0.2f;
    const auto side = std::ranges::find_if(InnerSides, [&](const InnerSide& one) {
        return Distance(one.Walls.Normal, walls.Normal) < Tolerance &&
               std::abs(one.Walls.Distance - walls.Distance) < Tolerance;
    });
    return side != InnerSides.end() ? side->Model : InnerSides.emplace_back(InnerSide{walls, {}}).Model;
}

Handle<Renderer> Building::Finish(const Color& color) {
    AddOutlines();
    // A shell lets the camera look through the outer walls. A building without rooms needs none.
    const bool hasRooms = !Rooms.IsEmpty() || !InnerSides.empty();
    const Handle<Shell> shell = hasRooms ? Handle(Node.Add<Shell>()) : nullptr;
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
    for (const InnerSide& side : InnerSides) {
        // However small it is, it is simplified like the rooms.
        MeshRenderer& part = Show(Node, "InnerSide", side.Model, IndoorPaint(), 0);
        part.SetCastsShadows(false);
        shell->_innerSides.push_back({part, side.Walls});
    }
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
    _model->SetThing(_thing);
    return *_model;
}

void Site::MarkCollider(SceneNode& node) const {
    if (_wallColor)
        node.Add<OuterWall>()._color = *_wallColor;
    else if (_thing)
        node.Add<StandingThing>()._foot = _thing->Foot;
}

Site Site::AsThing(Noticed noticed) const {
    Site site = *this;
    site._thing = &_building->Things.emplace_back(Thing{_position, {}});
    if (noticed == Noticed::ByOutline)
        site._thing->Shape.emplace(_position, _rotation);
    return site;
}

Site Site::OnWall() const {
    return _thing ? *this
                  : With(_building->InnerSideOf(Plane::Through(_position, _rotation * -Axis::Forward)));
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

const Site& Site::Canopy(const Vector3& from, const Vector3& to) const {
    // A thing has an outline.
    if (_thing)
        return *this;
    SceneNode& node = AddNode("Canopy");
    node.SetLayer(CanopyLayer);
    auto& collider = node.Add<BoxCollider>();
    collider.SetCenter((from + to) / 2.0f);
    collider.SetSize(glm::abs(to - from));
    collider.SetTrigger(true);
    return *this;
}

SceneNode& Site::AddNode(std::string name) const {
    SceneNode& node = _building->Node.AddChild(std::move(name));
    node.Transform().SetLocalPosition(_position);
    node.Transform().SetLocalRotation(_rotation);
    if (_model == &_building->Around)
        node.Add<AroundShell>();
    return node;
}

}
