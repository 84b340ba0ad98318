/*
 * Flattens an avatar's outfit and looks into text parameters for one analytics event.
 */
#include "world/analytics/PlayerAppearanceEvent.h"

#include "engine/values/Text.h"
#include "foundation/analytics/AnalyticsExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Analytics::GameAnalyticsEvent {

using Vostra::VXCore::Analytics::AnalyticsExtensions;

namespace {

// Six hexadecimal digits, as in "FFA07A".
std::string HexOf(const Engine::Color32& color) {
    // X2 pads to two digits, which keeps the length at six: 255, 160, 122 gives "FFA07A", and a
    // channel of 5 gives "05".
    return Engine::Format("{0:X2}{1:X2}{2:X2}", color.R, color.G, color.B);
}

}

PlayerAppearanceEvent::PlayerAppearanceEvent(const EquipOutfitParameters& parameters) {
    const ProfileSystem::Dna& dna = parameters.PlayerDna;
    // The ids share one parameter, so 12 and 40 become "12,40".
    Parameters.Add("playerOutfit", Engine::Join(",", parameters.OutfitList));
    Parameters.Add("bodyType", AnalyticsExtensions::FloatToParameterString(dna.BodyType));
    Parameters.Add("skinToneV2", HexOf(dna.SkinTone));
    Parameters.Add("hairColorV2", HexOf(dna.HairColor));
    Parameters.Add("origin", parameters.Origin);
}

}
