#include "content/town/Backslope.h"

#include "engine/core/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneNode.h"
#include "physics/Rigidbody.h"

namespace Content {

using namespace Engine;

void Backslope::OnTriggerEntered(Collider& collider) {
    if (const auto body = collider.GetInParents<Rigidbody>())
        _bodies.push_back(body);
}

void Backslope::OnTriggerLeft(Collider& collider) {
    const auto left = std::ranges::find(_bodies, collider.GetInParents<Rigidbody>());
    if (left != _bodies.end())
        _bodies.erase(left);
}

void Backslope::OnPhysicsStep() {
    constexpr float Speed = 9;
    constexpr float Pull = 4;
    std::erase_if(_bodies, [](const Handle<Rigidbody>& body) { return !body; });
    for (const Handle<Rigidbody>& body : _bodies) {
        if (body->IsKinematic())
            continue;
        Vector3 wanted = Transform().Right() * Speed;
        wanted.y = body->Velocity().y;
        body->SetVelocity(Lerp(body->Velocity(), wanted, Pull * Clock::StepLength()));
    }
}

}
