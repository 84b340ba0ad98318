#pragma once

#include "engine/graphics/gl/Target.h"
#include "engine/graphics/Texture.h"

#include <unordered_map>

namespace Engine::Gl {

// Copies of textures in graphics memory. A copy is made when its texture is first drawn, updated when the
// texture has changed, and deleted after the texture.
class Textures {
public:
    Textures();

    // Binds the texture, or plain white for none.
    void Bind(int unit, const Engine::Texture* texture);

    // The target through which cameras draw into this texture.
    Target& TargetOf(const RenderTexture& texture);

    // Deletes the copies of textures that no longer exist.
    void RemoveStaleCopies();

private:
    struct Copy {
        Handle<const Engine::Texture> Original;
        unsigned Version = 0;
        Texture Name;
    };

    struct DrawnCopy {
        Handle<const RenderTexture> Original;
        Target Drawn;
    };

    std::unordered_map<int, Copy> _copies;
    std::unordered_map<int, DrawnCopy> _targets;
    Texture _white;
    // Shown for render textures that no camera has drawn into yet.
    Texture _empty;
};

}
