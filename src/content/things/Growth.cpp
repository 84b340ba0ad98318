#include "content/things/Growth.h"

#include "audio/AudioService.h"
#include "content/sounds/Sounds.h"
#include "engine/core/Clock.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/ui/Tween.h"
#include "flow/scenes/ArrivalCover.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Loading::ArrivalCover;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

// The initial scale: too small to be seen, but not 0.
constexpr float Seed = 0.001f;

}

void Growth::Initialize(Quenlow::Zimbary::Gameplay::Entities::EntityActor&) {
    if (!ArrivalCover::HasPlayerArrived())
        return;
    for (const Handle<SceneNode>& child : Node().Children())
        Collect(*child);
    ScaleParts(Seed);
}

void Growth::Collect(const SceneNode& node) {
    if (!node.Get<Renderer>()) {
        for (const Handle<SceneNode>& child : node.Children())
            Collect(*child);
        return;
    }
    Engine::Transform& place = node.Transform();
    _parts.push_back(
        {place, place.LocalPosition(), place.LocalScale(), Transform().ToLocal(place.Position())});
}

bool Growth::IsModelled() const {
    return std::ranges::all_of(_parts, [](const Part& part) {
        const auto mesh = part.Place ? part.Place->Get<MeshRenderer>() : nullptr;
        return !mesh || mesh->Mesh();
    });
}

void Growth::ScaleParts(float size) {
    for (const Part& part : _parts) {
        if (!part.Place)
            continue;
        part.Place->SetLocalScale(part.Scale * size);
        part.Place->SetPosition(Transform().ToWorld(part.Offset * size));
    }
}

void Growth::OnFrame() {
    if (!_parts.empty()) {
        if (_framesToWait > 0 || !IsModelled()) {
            _framesToWait = std::max(_framesToWait - 1, 0);
            return;
        }
        if (!_dust)
            RaiseDust();
        _time += Clock::FrameDuration();
        if (_time < Duration) {
            ScaleParts(std::max(Ease(Easing::OutCubic, _time / Duration), Seed));
            return;
        }
        for (const Part& part : std::exchange(_parts, {})) {
            if (part.Place)
                part.Place->SetLocalPlace(part.Position, part.Place->LocalRotation(), part.Scale);
        }
    } else if (!_dust || !_dust->Get<ParticleSystem>()->IsAlive()) {
        if (_dust)
            Destroy(_dust);
        SetEnabled(false);
    }
}

void Growth::RaiseDust() {
    _dust = Node().AddChild("Dust");
    // High enough that the ground doesn't cut the clouds, which would show as straight lines.
    _dust->Transform().SetLocalPosition({0, 0.6f, 0});
    _dust->Transform().SetLocalEuler({-90, 0, 0});
    auto& cloud = _dust->Add<ParticleSystem>();
    ParticleSettings& settings = cloud._settings;
    settings.StartLifetime = {0.6f, 1.3f};
    settings.StartSpeed = {0.6f, 2.4f};
    settings.StartSize = {0.5f, 1.1f};
    settings.EndSize = 2.4f;
    settings.StartColor = Color(0.96f, 0.9f, 0.8f, 0.6f);
    settings.Gravity = -0.3f;
    settings.ConeAngle = 75;
    settings.ConeRadius = _radius;
    // A single burst of dust.
    cloud.Stop();
    cloud.Emit(static_cast<int>(16 + 8 * _radius));
    ServiceLocator::Get<QLCore::AudioSystem::AudioService>()->PlayAudioEffect(
        AssetOf(BuildPuff), _dust->Transform());
}

}
