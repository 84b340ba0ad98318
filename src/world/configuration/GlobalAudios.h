#pragma once

#include "audio/events/AAudioEventData.h"
#include "world/configuration/Settings.h"

namespace Quenlow::Zimbary::Gameplay::Configuration {

// Sounds that belong to no single thing.
class GlobalAudios final : public SettingsSection {
public:
    using Audio = Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData>;

    Audio _grabHoldableClickAudio;
    Audio _releaseHoldableClickAudio;
    Audio _slotInteractClickAudio;
    // None where nobody is to hear it.
    Audio _goodNewsAudio;

    const Audio& GrabHoldableClickAudio() const { return _grabHoldableClickAudio; }

    // The player puts down what he held.
    const Audio& ReleaseHoldableClickAudio() const { return _releaseHoldableClickAudio; }

    // A click on a seat, an offer, a news board or something in a house.
    const Audio& SlotInteractClickAudio() const { return _slotInteractClickAudio; }

    // Lets the player hear that click.
    static void PlaySlotInteractClick();

    // The player has come into the world, or has bought something.
    static void PlayGoodNews();
};

}
