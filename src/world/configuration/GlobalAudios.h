#pragma once

#include "audio/events/AAudioEventData.h"
#include "world/configuration/Settings.h"

namespace Quenlow::Zimbary::Gameplay::Configuration {

// Sounds that do not belong to a single thing.
class GlobalAudios final : public SettingsSection {
public:
    using Audio = Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData>;

    Audio _grabHoldableClickAudio;
    Audio _releaseHoldableClickAudio;
    Audio _slotInteractClickAudio;
    // May be none: then PlayGoodNews does nothing.
    Audio _goodNewsAudio;

    const Audio& GrabHoldableClickAudio() const { return _grabHoldableClickAudio; }

    // Played when the player puts down what he held.
    const Audio& ReleaseHoldableClickAudio() const { return _releaseHoldableClickAudio; }

    // Played for a click on a seat, an offer, a news board or something in a house.
    const Audio& SlotInteractClickAudio() const { return _slotInteractClickAudio; }

    // Plays SlotInteractClickAudio.
    static void PlaySlotInteractClick();

    // Plays the sound for players who have entered the world or bought something.
    static void PlayGoodNews();
};

}
