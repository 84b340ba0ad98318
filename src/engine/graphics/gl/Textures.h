#pragma once

#include "engine/graphics/gl/Target.h"
#include "engine/graphics/Texture.h"

#include <unordered_map>

namespace Engine::Gl {

// The driver's copies of textures. One is made when its texture is first drawn, renewed when that has
// changed, and dropped after it.
class Textures {
public:
    Textures();

    // Binds the texture, or plain white for none.
    void Bind(int unit, const Engine::Texture* texture);

    // What cameras draw into for this texture.
    Target& TargetOf(const RenderTexture& texture);

    // Drops what belongs to textures that have gone.
    void Forget();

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
    // For textures that no camera has drawn into yet.
    Texture _empty;
};

}
