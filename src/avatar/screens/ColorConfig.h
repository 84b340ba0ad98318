#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/values/Math.h"

#include <vector>

// The choices for an avatar's body.
namespace Quenlow::Zimbary::Gameplay::Avatar::BodyData {

class ColorConfig final : public Engine::DataAsset {
public:
    int _id = 0;
    Engine::Color _color;

    int Id() const { return _id; }

    const Engine::Color& Color() const { return _color; }
};

// Colours in the order in which they are offered.
class ColorConfigList final : public Engine::DataAsset {
public:
    std::vector<Engine::Ref<ColorConfig>> ColorConfigs;
};

// A cell in a list of colours.
class ColorCellData final : public Engine::Counted {
public:
    explicit ColorCellData(Engine::Ref<BodyData::ColorConfig> config)
        : ColorConfig(std::move(config)) {}

    const Engine::Ref<BodyData::ColorConfig> ColorConfig;
    bool IsSelected = false;
};

// The wardrobe slots that may be empty. Clothes in other slots can only be replaced.
class BodySlotsConfig final : public Engine::DataAsset {
public:
    std::vector<std::string> _removableBodySlots;

    const std::vector<std::string>& RemovableBodySlots() const { return _removableBodySlots; }
};

}
