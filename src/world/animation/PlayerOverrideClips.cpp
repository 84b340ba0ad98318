/*
 * Matches replacement clips to an animator's default clips by name.
 */
#include "world/animation/PlayerOverrideClips.h"

namespace Quenlow::AnimatorExtras {

IAnimationOverride::Overrides FindOverrides(const IAnimationOverride::Clips& defaultAnimations,
    const std::vector<std::string>& names, const IAnimationOverride::Clips& clips) {
    IAnimationOverride::Overrides overrides;
    for (std::size_t i = 0; i < names.size(); ++i) {
        // If several default clips share a name, the first one is taken.
        const auto original = std::ranges::find(
            defaultAnimations, names[i], [](const auto& clip) -> const std::string& { return clip->Name(); });
        if (original == defaultAnimations.end())
            throw Engine::InvalidOperationError("The animator has no clip " + names[i] + ".");
        // Bounds-checked: with 3 names and 2 clips, the third pass throws std::out_of_range.
        // Surplus clips are ignored, as the names set the length.
        overrides.push_back({*original, clips.at(i)});
    }
    return overrides;
}

}
