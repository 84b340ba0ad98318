#include "content/vehicles/CarBody.h"

namespace Content::Vehicles {

using namespace Engine;

namespace {

Ref<Mesh> ToMesh(const Form& form) {
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<Color32> colors;
    for (const Form::Vertex& vertex : form.Vertices) {
        positions.push_back(vertex.Position);
        normals.push_back(vertex.Normal);
        colors.emplace_back(vertex.Color);
    }
    std::vector<Vector2> coordinates(positions.size());
    const auto mesh =
        Make<Mesh>(std::move(positions), std::move(normals), std::move(coordinates), form.Indices);
    mesh->SetColors(std::move(colors));
    return mesh;
}

}

CarBody::CarBody(const BodyForms& forms)
    : Paint(ToMesh(forms.Paint))
    , Trim(ToMesh(forms.Trim))
    , Glass(ToMesh(forms.Glass))
    , Wheel(ToMesh(forms.Wheel)) {}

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
