#pragma once

#include "engine/core/Runtime.h"
#include "navigation/NavigationAgent.h"
#include "navigation/NavigationMesh.h"

namespace Engine {

// Moves all agents in each frame. Part of the frame loop; the game has no use for it.
class NavigationLoop {
public:
    void Add(NavigationAgent& agent) { _agents.push_back(&agent); }

    void Remove(NavigationAgent& agent) { std::erase(_agents, &agent); }

    void Add(NavigationMesh& mesh) { _meshes.push_back(&mesh); }

    void Remove(NavigationMesh& mesh) { std::erase(_meshes, &mesh); }

private:
    void Move();
    // The crowd that the agent walks in, or joins just now; none where there is no mesh.
    std::shared_ptr<Detail::WalkingCrowd> CrowdOf(NavigationAgent& agent) const;

    std::vector<NavigationAgent*> _agents;
    std::vector<NavigationMesh*> _meshes;
    const PhaseWork _moving{Phase::Agents, [this] { Move(); }};
};

}
