#include "content/vehicles/CarBody.h"

namespace Content::Vehicles {

using namespace Engine;

namespace {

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
    return result;
}

}

CarBody::CarBody(const BodyMeshes& meshes)
    : Paint(ToMesh(meshes.Paint))
    , Trim(ToMesh(meshes.Trim))
    , Glass(ToMesh(meshes.Glass))
    , Wheel(ToMesh(meshes.Wheel)) {}

Task<> CarBodyView::Show() {
    const auto [handle, result] = Part<ContentStore>().Load<CarBody>(_body);
    _handle = handle;
    const Ref<CarBody> body = co_await result;
    if (IsDestroyed())
        co_return;
    _paint->SetMesh(body->Paint);
    _trim->SetMesh(body->Trim);
    _glass->SetMesh(body->Glass);
    for (const Handle<MeshRenderer>& wheel : _wheels)
        wheel->SetMesh(body->Wheel);
}

}
