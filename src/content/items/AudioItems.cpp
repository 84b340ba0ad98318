#include "content/items/AudioItems.h"

#include "content/items/EmojiSounds.h"
#include "content/sounds/Sounds.h"
#include "content/sounds/Tunes.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Quenlow::Zimbary::Gameplay;

namespace {

void Configure(AudioItem& item, int id, const char* key, const char* name, const char* tag,
    const decltype(AudioItem::Audio)& audio) {
    item._id = id;
    item._nameLocalizationKey = {key, name};
    item._itemTags = {TagSystem::TagListing::GetById(tag)};
    item.Audio = audio;
}

}

void BuildDoorbell(AudioItem& item) {
    Configure(item, 1, "AudioDoorbell", "Doorbell", TagSystem::TagId::SFX, {BuildDingDong});
}

void BuildHornItem(AudioItem& item) {
    Configure(item, 2, "AudioHorn", "Horn", TagSystem::TagId::SFX, {BuildHorn});
}

void BuildSmallHornItem(AudioItem& item) {
    Configure(item, 3, "AudioSmallHorn", "Small horn", TagSystem::TagId::SFX, {BuildSmallHorn});
}

void BuildHouseWaltz(AudioItem& item) {
    Configure(item, 21, "AudioWaltz", "Waltz", TagSystem::TagId::Music, {ComposeWaltz, MakeTune});
}

void BuildHouseSamba(AudioItem& item) {
    Configure(item, 22, "AudioSamba", "Samba", TagSystem::TagId::Music, {ComposeSamba, MakeTune});
}

void BuildLullabyItem(AudioItem& item) {
    Configure(item, 23, "AudioLullaby", "Lullaby", TagSystem::TagId::Music, {ComposeLullaby, MakeTune});
}

void BuildSundayDriveItem(AudioItem& item) {
    Configure(item, 24, "AudioSundayDrive", "Sunday drive", TagSystem::TagId::Music,
        {ComposeSundayDrive, MakeTune});
}

void BuildNightRideItem(AudioItem& item) {
    Configure(
        item, 25, "AudioNightRide", "Night ride", TagSystem::TagId::Music, {ComposeNightRide, MakeTune});
}

// No list shows these two. The game plays them by their ids.
void BuildHitItem(AudioItem& item) {
    Configure(item, 50, "", "", TagSystem::TagId::SFX, {BuildOuch});
}

void BuildNapItem(AudioItem& item) {
    Configure(item, 51, "", "", TagSystem::TagId::SFX, {BuildDozing});
}

void BuildMusicFilter(TagSystem::TagFilter& filter) {
    filter.TagFilters = {{TagSystem::TagListing::GetById(TagSystem::TagId::Music)}};
}

void BuildAudioItems(ItemSystem::ListOfItems& list) {
    for (AudioItem* const item : {&Engine::AssetOf(BuildDoorbell), &Engine::AssetOf(BuildHornItem),
             &Engine::AssetOf(BuildSmallHornItem), &Engine::AssetOf(BuildHouseWaltz),
             &Engine::AssetOf(BuildHouseSamba), &Engine::AssetOf(BuildLullabyItem),
             &Engine::AssetOf(BuildSundayDriveItem), &Engine::AssetOf(BuildNightRideItem),
             &Engine::AssetOf(BuildHitItem), &Engine::AssetOf(BuildNapItem)})
        list.Items.emplace_back(item);
    AddEmojiSounds(list);
}

}
