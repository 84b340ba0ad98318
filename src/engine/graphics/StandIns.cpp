#include "engine/graphics/StandIns.h"

#include "engine/core/Runtime.h"

namespace Engine {

void StandIns::Add(const Mesh& mesh, Set standIns) {
    std::erase_if(_entries, [](const auto& entry) { return !entry.second.Original; });
    _entries[mesh.Id()] = {&mesh, std::move(standIns)};
}

void StandIns::Prepare(
    const Ref<Mesh>& mesh, std::vector<float> cellsInView, float cellInShadows, ThinningKeeps keeps) {
    const auto made = std::make_shared<Set>();
    RunOnWorker([=] {
        // The vertex that replaces the others in a cell is seldom farther away from them than this.
        const auto standIn = [&](float cell, ThinningKeeps kept) {
            return StandIn{Thinned(*mesh, cell, kept), cell / 4};
        };
        for (const float cell : cellsInView)
            made->InView.push_back(standIn(cell, keeps));
        made->InShadows = standIn(cellInShadows, ThinningKeeps::OutlineOnly);
    }).Then([this, made, original = Handle<const Mesh>(mesh)] {
        if (original && made->InShadows.Mesh)
            Add(*original, std::move(*made));
    });
}

const StandIns::Set* StandIns::Find(const Mesh& mesh) const {
    const auto found = _entries.find(mesh.Id());
    return found == _entries.end() ? nullptr : &found->second.StandIns;
}

const Mesh& StandIns::For(const Mesh& mesh, Use use, float allowedError) const {
    const Set* const set = Find(mesh);
    if (!set)
        return mesh;
    if (use == Use::InShadows)
        return set->InShadows.Error <= allowedError ? *set->InShadows.Mesh : mesh;
    for (const StandIn& standIn : set->InView) {
        if (standIn.Error <= allowedError)
            return *standIn.Mesh;
    }
    return mesh;
}

}
