#pragma once

#include "animation/Animator.h"
#include "engine/graphics/Renderer.h"

#include <array>

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Merges the seven parts of a figure to one mesh with one material, and splits it again. The caller starts
// the routines.
class SkinnedMeshMerger final : public Engine::Component {
public:
    using Part = Engine::Handle<Engine::SkinnedMeshRenderer>;

    Engine::Handle<Engine::Animator> _animator;
    // The template of the merged material. Its shader has textures for each part.
    Engine::Ref<Engine::Material> _material;

    void SetLowerBody(Part part) { _parts[LowerBody] = std::move(part); }

    void SetUpperBody(Part part) { _parts[UpperBody] = std::move(part); }

    void SetHead(Part part) { _parts[Head] = std::move(part); }

    void SetLeftHand(Part part) { _parts[LeftHand] = std::move(part); }

    void SetRightHand(Part part) { _parts[RightHand] = std::move(part); }

    void SetLeftFeet(Part part) { _parts[LeftFeet] = std::move(part); }

    void SetRightFeet(Part part) { _parts[RightFeet] = std::move(part); }

    // Does nothing if the parts are merged already. The lower body is required; other parts may be missing.
    Engine::Routine MergeMeshesAsync();
    Engine::Routine UndoMergeMeshesAsync();

    // The parent of the merged mesh, or none.
    const Engine::Handle<Engine::SceneNode>& CombinedGo() const { return _combinedGo; }

    void OnDestroyed() override { DestroyGeometry(); }

private:
    enum { LowerBody, UpperBody, Head, LeftHand, RightHand, LeftFeet, RightFeet, PartCount };

    using Parts = std::array<Part, PartCount>;

    void Merge();
    Engine::Ref<Engine::Material> MakeMaterial() const;
    void DestroyGeometry();

    Parts _parts;
    Parts _meshesToMerge;
    bool _isMeshesCombined = false;
    Engine::Handle<Engine::SceneNode> _combinedGo;
    Engine::Ref<Engine::Mesh> _combinedMesh;
    Engine::Ref<Engine::Material> _combinedMaterial;
};

}
