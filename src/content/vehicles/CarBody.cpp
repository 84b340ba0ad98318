#include "content/vehicles/CarBody.h"

#include "engine/graphics/StandIns.h"

namespace Content::Vehicles {

using namespace Engine;

namespace {

// The finest details of cars that are kept at four distances, and in shadows.
const std::vector<float> DetailsInView{0.4f, 0.25f, 0.16f, 0.08f};
constexpr float DetailInShadows = 0.17f;

Ref<Mesh> ToMesh(const SculptedMesh& mesh) {
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<Color32> colors;
    for (const SculptedMesh::Vertex& vertex : mesh.Vertices) {
        positions.push_back(vertex.Position);
        normals.push_back(vertex.Normal);
        colors.emplace_back(vertex.Color);
    }
    std::vector<Vector2> coordinates(positions.size());
    const auto result =
        Make<Mesh>(std::move(positions), std::move(normals), std::move(coordinates), mesh.Indices);
    result->SetColors(std::move(colors));
    Part<StandIns>().Prepare(result, DetailsInView, DetailInShadows, ThinningKeeps::RoundThings);
    return result;
}

}

CarBody::Panel::Panel(const PanelMeshes& meshes)
    : Paint(ToMesh(meshes.Paint))
    , Trim(ToMesh(meshes.Trim))
    , Glass(ToMesh(meshes.Glass)) {}

CarBody::CarBody(const BodyMeshes& meshes)
    : Closed(meshes.Closed)
    , Doorless(meshes.Doorless)
    , Wheel(ToMesh(meshes.Wheel)) {
    for (const DoorMeshes& door : meshes.Doors)
        Doors.push_back({door.Hinge, Panel(door.Panel)});
}

Task<> CarBodyView::Show() {
    const auto [handle, result] = Part<ContentStore>().Load<CarBody>(_body);
    _handle = handle;
    const Ref<CarBody> body = co_await result;
    if (IsDestroyed())
        co_return;
    _meshes = body;
    ShowDoors(true);
    for (const Handle<MeshRenderer>& wheel : _wheels)
        wheel->SetMesh(body->Wheel);
}

void CarBodyView::ShowDoors(bool areShown) const {
    const CarBody::Panel& panel = areShown ? _meshes->Closed : _meshes->Doorless;
    _paint->SetMesh(panel.Paint);
    _trim->SetMesh(panel.Trim);
    _glass->SetMesh(panel.Glass);
}

}
