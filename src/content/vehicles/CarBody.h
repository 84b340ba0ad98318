#pragma once

#include "content/vehicles/Coachwork.h"
#include "engine/content/ContentStore.h"
#include "engine/graphics/Renderer.h"
#include "things/thumbnails/ILateLooks.h"

namespace Content::Vehicles {

// A car's body as it is drawn.
class CarBody final : public Engine::Object {
public:
    explicit CarBody(const BodyForms& forms);

    const Engine::Ref<Engine::Mesh> Paint;
    const Engine::Ref<Engine::Mesh> Trim;
    const Engine::Ref<Engine::Mesh> Glass;
    const Engine::Ref<Engine::Mesh> Wheel;
};

template <Coachwork (*Model)()>
BodyForms BuildForms() {
    return Build(Model());
}

inline Engine::Ref<CarBody> ToBody(BodyForms forms) {
    return Engine::Make<CarBody>(forms);
}

// Shows a body as soon as it is there: modelling takes a moment, beside the game, and is done once for all
// cars of a kind.
class CarBodyView final : public Engine::Component,
                          public Quenlow::Zimbary::Tech::ThumbnailGenerator::ILateLooks {
public:
    Engine::ContentKey _body;
    Engine::Handle<Engine::MeshRenderer> _paint;
    Engine::Handle<Engine::MeshRenderer> _trim;
    Engine::Handle<Engine::MeshRenderer> _glass;
    std::vector<Engine::Handle<Engine::MeshRenderer>> _wheels;

    Engine::Task<> Show() override;

    void OnCreated() override { Show().Forget(); }

    void OnDestroyed() override { _handle.Release(); }

private:
    Engine::ContentHandle _handle;
};

}
