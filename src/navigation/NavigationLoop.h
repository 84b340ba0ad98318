#pragma once

#include "engine/core/Runtime.h"
#include "navigation/NavigationAgent.h"
#include "navigation/NavigationMesh.h"

namespace Engine {

// Moves all agents in each frame. Only for this folder.
class NavigationLoop {
public:
    void Add(NavigationAgent& agent) { _agents.push_back(&agent); }

    void Remove(NavigationAgent& agent) { std::erase(_agents, &agent); }

    void Add(NavigationMesh& mesh) { _meshes.push_back(&mesh); }

    void Remove(NavigationMesh& mesh) { std::erase(_meshes, &mesh); }

private:
    void Move();
    // The agent's crowd. An agent without one joins that of the mesh at its place; none if there is no mesh.
    std::shared_ptr<Detail::WalkingCrowd> CrowdOf(NavigationAgent& agent) const;

    std::vector<NavigationAgent*> _agents;
    std::vector<NavigationMesh*> _meshes;
    const PhaseWork _moving{Phase::Agents, [this] { Move(); }};
};

}
