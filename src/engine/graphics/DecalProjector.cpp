#include "engine/graphics/DecalProjector.h"

namespace Engine {

Matrix4 DecalProjector::Placement() const {
    return glm::scale(Transform().WorldMatrix(), _size);
}

Bounds DecalProjector::Bounds() const {
    return Engine::Bounds{Vector3(), Vector3(0.5f)}.Transformed(Placement());
}

void DecalProjector::AddTo(Picture& picture) {
    picture.Decals.push_back({this, Placement()});
}

}
