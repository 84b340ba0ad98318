#include "content/Roles.h"

#include "content/toolkit/Pictures.h"
#include "engine/core/Runtime.h"
#include "engine/text/TextLayout.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::ProfileSystem;

namespace {

// Players' profiles store the position in these lists as a number, so new entries go to the end.
constexpr const char* RoleNames[] = {
    "Gardener", "Baker", "Stargazer", "Musician", "Detective", "Surfer", "Painter", "Tailor"};
constexpr const char* TraitNames[] = {"EarlyBird", "NightOwl", "Bookworm", "SweetTooth", "Dreamer",
    "Listener", "Ideas", "Late", "Brave", "Shy", "Jokes", "Rain"};

// Makes an entry for each name, with ids from 1 on.
template <class Entry, class Id>
std::vector<Ref<Entry>> MakeEntries(std::span<const char* const> names, const std::string& kind) {
    std::vector<Ref<Entry>> entries;
    for (const char* const name : names) {
        const auto entry = Make<Entry>();
        entry->_id = Id(static_cast<std::int32_t>(entries.size()) + 1);
        entry->_localizationKey = {kind + name, name};
        entries.push_back(entry);
    }
    return entries;
}

}

void BuildRoles(ListOfRoles& roles) {
    roles.Roles = MakeEntries<Role, RoleId>(RoleNames, "Role");
}

void BuildTraits(ListOfTraits& traits) {
    traits.Traits = MakeEntries<Trait, TraitId>(TraitNames, "Trait");
}

void RegisterSuitcaseInTexts() {
    // White, since the text's colour tints the sprite.
    constexpr Color32 White(255, 255, 255);
    const std::array<RoundedRectangle, 4> shapes{
        {{{0, 0.66f}, {0.36f, 0.08f}, 0.08f, White}, {{-0.28f, 0.5f}, {0.08f, 0.24f}, 0.08f, White},
            {{0.28f, 0.5f}, {0.08f, 0.24f}, 0.08f, White}, {{0, -0.12f}, {0.86f, 0.56f}, 0.16f, White}}};
    Part<TextSprites>().Add(
        "CustomSprites/font_sprite-custom", "font_sprite-suitcase", ToSprite(DrawIcon(shapes)));
}

}
