/*
 * Bakes the parts of a figure into one skinned mesh under a new child node and hides the parts;
 * undoing destroys that node and shows them again. Both directions work on _meshesToMerge, a
 * snapshot of _parts taken when a merge starts, so a part that is set later changes neither the
 * merged mesh nor what the undo shows. _isMeshesCombined tells which of the two states holds, and
 * each routine returns early if it has nothing to do.
 */
#include "avatar/meshes/SkinnedMeshMerger.h"

#include "engine/core/Log.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

using namespace Engine;

namespace {

// Copies a part's textures to the merged material, which has them under the part's name.
void CopyTextures(const Material& part, const std::string& name, Material& to) {
    // The part's name is appended to the property: "_MainTex" of the head goes to "_MainTexHead".
    const auto copy = [&](const std::string& texture) {
        to.SetTexture(ShaderPropertyId(texture + name), part.TextureOf(ShaderPropertyId(texture)));
    };
    for (const char* texture : {"_MainTex", "_MatCap"}) {
        if (to.HasProperty(ShaderPropertyId(texture + name)) && part.HasProperty(ShaderPropertyId(texture)))
            copy(texture);
    }
    if (part.HasProperty(ShaderPropertyId("_EmissiveMask")))
        copy("_EmissiveMask");
}

}

Routine SkinnedMeshMerger::MergeMeshesAsync() {
    co_await EndOfFrame();
    // Tested after the wait: if two calls wait for the same end of frame, the first one merges and
    // the second one finds the flag set.
    if (_isMeshesCombined)
        co_return;
    _meshesToMerge = _parts;
    if (!_combinedGo)
        Merge();
    co_await NextFrame();
}

void SkinnedMeshMerger::Merge() {
    SceneNode& holder = Node().AddChild("Combined Mesh");
    _combinedGo = holder;
    std::vector<Handle<Engine::Transform>> bones;
    std::vector<Matrix4> bindPoses;
    std::vector<Mesh::Piece> pieces;
    for (const Part& part : _meshesToMerge) {
        if (!part || !part->Mesh())
            continue;
        const Matrix4& toWorld = part->Transform().WorldMatrix();
        // The pieces are combined in world space, so each bind pose must first undo that step. For
        // a part at x = 2, a vertex at x = 1 is stored at x = 3, and fromWorld takes it back to 1
        // before the old bind pose applies.
        const Matrix4 fromWorld = glm::inverse(toWorld);
        for (int subMesh = 0; subMesh < part->Mesh()->SubMeshCount(); ++subMesh) {
            // Repeated for each submesh, as each one is a piece of its own: a part with 2
            // submeshes and 30 bones adds 60 bones. Bones and bind poses must stay parallel, index
            // for index.
            bones.insert(bones.end(), part->Bones().begin(), part->Bones().end());
            for (const Matrix4& bindPose : part->Mesh()->BindPoses())
                bindPoses.push_back(bindPose * fromWorld);
            pieces.push_back({part->Mesh(), subMesh, toWorld});
        }
    }

    // With any other culling mode the animator would stop while none of its renderers is visible.
    const AnimatorCulling culling = _animator->Culling();
    _animator->SetCulling(AnimatorCulling::AlwaysPose);
    auto& renderer = holder.AddChild("CombinedMesh").Add<SkinnedMeshRenderer>();
    // Not checked for null, which is why the lower body is required.
    renderer.SetRootBone(_meshesToMerge[LowerBody]->RootBone());
    _combinedMaterial = MakeMaterial();
    renderer.SetSharedMaterial(_combinedMaterial);
    _combinedMesh = Make<Mesh>();
    _combinedMesh->SetName("Player Combined Mesh");
    _combinedMesh->Combine(pieces);
    _combinedMesh->SetBindPoses(std::move(bindPoses));
    renderer.SetMesh(_combinedMesh);
    renderer.SetBones(std::move(bones));
    for (const Part& part : _meshesToMerge) {
        if (part)
            part->Node().SetActive(false);
    }
    _animator->SetCulling(culling);
    _isMeshesCombined = true;
}

Ref<Material> SkinnedMeshMerger::MakeMaterial() const {
    auto material = Make<Material>(*_material);
    const auto materialOf = [this](int part) -> const Material* {
        return _meshesToMerge[static_cast<std::size_t>(part)]
                   ? _meshesToMerge[static_cast<std::size_t>(part)]->SharedMaterial().Get()
                   : nullptr;
    };
    const int skin = ShaderPropertyId("_SkinColor");
    // Without a head the template's skin colour stays.
    if (const Material* const head = materialOf(Head))
        material->SetColor(skin, head->ColorOf(skin));
    // Both hands share one set of textures and so do both feet, taken from the left part.
    const std::initializer_list<std::pair<int, const char*>> parts = {{Head, "Head"},
        {UpperBody, "UpperBody"}, {LowerBody, "LowerBody"}, {LeftFeet, "Feet"}, {LeftHand, "Hand"}};
    for (const auto& [part, name] : parts) {
        if (const Material* const own = materialOf(part))
            CopyTextures(*own, name, *material);
    }
    return material;
}

Routine SkinnedMeshMerger::UndoMergeMeshesAsync() {
    if (!_isMeshesCombined)
        co_return;
    if (_combinedGo) {
        DestroyNow(*_combinedGo);
        DestroyGeometry();
    }
    for (const Part& part : _meshesToMerge) {
        if (part)
            part->Node().SetActive(true);
    }
    co_await NextFrame();
    // Cleared a frame late, so a merge that gets to its test before then still does nothing.
    _isMeshesCombined = false;
}

void SkinnedMeshMerger::DestroyGeometry() {
    // Makes a second call harmless, such as OnDestroyed after an undo.
    if (!_combinedMesh)
        return;
    Log::Info("[SkinnedMeshMerger] Destroying generated geometry");
    _combinedMesh = nullptr;
    _combinedMaterial = nullptr;
}

}
