#pragma once

#include "engine/graphics/Shader.h"

namespace Engine {

// The shaders that come with the engine: Part<BuiltInShaders>(). Lit, Unlit and Screen have the properties
// "_Color" and "_MainTex".
class BuiltInShaders {
public:
    BuiltInShaders();

    const Ref<Shader>& Lit() const { return _lit; }

    const Ref<Shader>& Unlit() const { return _unlit; }

    const Ref<Shader>& Screen() const { return _screen; }

    // A soft round spot, with the property "_Color".
    const Ref<Shader>& Spot() const { return _spot; }

    // A sky of three colours, "_TopColor", "_HorizonColor" and "_BottomColor", which are multiplied with the
    // panorama "_Tex".
    const Ref<Shader>& Sky() const { return _sky; }

private:
    Ref<Shader> _lit;
    Ref<Shader> _unlit;
    Ref<Shader> _screen;
    Ref<Shader> _spot;
    Ref<Shader> _sky;
};

}
