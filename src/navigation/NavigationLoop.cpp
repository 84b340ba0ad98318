/*
 * Moves agents in three passes: they hand speed and destination to their crowds, each crowd
 * advances once, and the objects take over the results. A crowd must not advance before all its
 * agents have passed on their wishes.
 */
#include "navigation/NavigationLoop.h"

#include "engine/core/Clock.h"
#include "navigation/WalkingCrowd.h"

namespace Engine {

void NavigationLoop::Move() {
    const float seconds = Clock::FrameDuration();
    if (seconds <= 0)
        return;
    for (NavigationAgent* const agent : _agents) {
        if (const auto crowd = CrowdOf(*agent))
            agent->UpdateCrowd(*crowd);
    }
    for (const NavigationMesh* const mesh : _meshes) {
        if (mesh->_crowd)
            mesh->_crowd->Advance(seconds);
    }
    for (NavigationAgent* const agent : _agents) {
        if (const auto crowd = agent->_crowd.lock())
            agent->UpdateObject(*crowd, seconds);
    }
}

std::shared_ptr<Detail::WalkingCrowd> NavigationLoop::CrowdOf(NavigationAgent& agent) const {
    // Expires once the mesh drops or replaces its crowd; the agent then looks for a new one.
    if (auto crowd = agent._crowd.lock())
        return crowd;
    const Vector3 position = agent.Transform().Position();
    for (const NavigationMesh* const mesh : _meshes) {
        if (!mesh->_crowd || !mesh->_crowd->Area().Contains(position))
            continue;
        if (const auto number = mesh->_crowd->Add(position, agent._radius, agent._height)) {
            agent._crowd = mesh->_crowd;
            agent._number = *number;
            // The new crowd knows no destination, so UpdateCrowd must pass it on again.
            agent._requestedDestination.reset();
            return mesh->_crowd;
        }
    }
    return nullptr;
}

}
