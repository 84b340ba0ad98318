#pragma once

#include "engine/values/Math.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// The look of an avatar's body.
struct Dna {
    // The shape of the body between its two extremes.
    float BodyType = 0;
    Engine::Color32 SkinTone;
    Engine::Color32 HairColor;

    // Whether the two look the same. Opacity and differences of less than 0.01 in the shape are ignored.
    friend bool operator==(const Dna& a, const Dna& b) {
        const auto areEqual = [](const Engine::Color32& one, const Engine::Color32& other) {
            return one.R == other.R && one.G == other.G && one.B == other.B;
        };
        return std::abs(a.BodyType - b.BodyType) < 0.01F && areEqual(a.SkinTone, b.SkinTone) &&
               areEqual(a.HairColor, b.HairColor);
    }
};

}
