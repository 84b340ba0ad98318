#pragma once

#include "audio/events/ACommonAudioEventData.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Audio {

// Music or a sound that houses, vehicles and other things can play.
class AudioItem final : public AItem {
public:
    AddressableExtras::AddressableAsset<::QLCore::AudioSystem::EventData::ACommonAudioEventData> Audio;

    int ItemIdOffsetTimes() const override { return 7; }
};

}
