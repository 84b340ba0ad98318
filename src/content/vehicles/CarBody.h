#pragma once

#include "content/vehicles/Coachwork.h"
#include "engine/content/ContentStore.h"
#include "engine/graphics/Renderer.h"
#include "things/thumbnails/IDeferredMeshes.h"

namespace Content::Vehicles {

// The meshes of a car's body, which all cars of a kind share.
class CarBody final : public Engine::Object {
public:
    struct Panel {
        explicit Panel(const PanelMeshes& meshes);

        Engine::Ref<Engine::Mesh> Paint;
        Engine::Ref<Engine::Mesh> Trim;
        Engine::Ref<Engine::Mesh> Glass;
    };

    struct Door {
        Engine::Vector3 Hinge;
        CarBody::Panel Panel;
    };

    explicit CarBody(const BodyMeshes& meshes);

    const Panel Closed;
    const Panel Doorless;
    std::vector<Door> Doors;
    const Engine::Ref<Engine::Mesh> Wheel;
};

template <Coachwork (*Model)()>
BodyMeshes BuildMeshesOf() {
    return BuildMeshes(Model());
}

inline Engine::Ref<CarBody> ToBody(BodyMeshes meshes) {
    return Engine::Make<CarBody>(meshes);
}

// Shows a car's body as soon as its meshes are ready. They are modelled on a worker thread, once for each
// kind of car.
class CarBodyView final : public Engine::Component,
                          public Quenlow::Zimbary::Tech::ThumbnailGenerator::IDeferredMeshes {
public:
    Engine::ContentKey _body;
    Engine::Handle<Engine::MeshRenderer> _paint;
    Engine::Handle<Engine::MeshRenderer> _trim;
    Engine::Handle<Engine::MeshRenderer> _glass;
    std::vector<Engine::Handle<Engine::MeshRenderer>> _wheels;

    Engine::Task<> Show() override;

    // The meshes, or none while they are being modelled.
    const Engine::Ref<CarBody>& Body() const { return _meshes; }

    // Shows the body with closed doors, or without doors. The meshes must be there.
    void ShowDoors(bool areShown) const;

    void OnCreated() override { Show().Forget(); }

    void OnDestroyed() override { _handle.Release(); }

private:
    Engine::ContentHandle _handle;
    Engine::Ref<CarBody> _meshes;
};

}
