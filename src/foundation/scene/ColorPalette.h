#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/values/Math.h"
#include "foundation/values/SerializedValues.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

// The game's colours, by name.
class ColorPalette final : public Engine::DataAsset {
public:
    SerializedDictionary<std::string, Engine::Color> _entries;

    // A colour in other authored data: an entry of a palette, or _color if no palette is set.
    struct Reference {
        Engine::Handle<ColorPalette> _palette;
        Engine::Color _color;
        std::string _name;

        // Throws KeyNotFoundError if the palette has no entry of this name.
        const Engine::Color& Value() const { return _palette ? _palette->_entries.At(_name) : _color; }
    };
};

}
