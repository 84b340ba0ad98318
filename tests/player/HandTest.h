#pragma once

#include "audio/GameAudio.h"
#include "player/hand/HotBarModelService.h"
#include "player/PlayersTest.h"
#include "ui/toasts/ToastService.h"
#include "world/items/GestureItem.h"
#include "world/items/HoldableItem.h"

// Players with something to hold, and gestures:
// - a drink, which can be held, drunk once, and worn at the waist, which has no button;
// - a torch, which nobody can take out a second time;
// - a wave, and a dance that goes on.
class HandTest : public PlayersTest {
protected:
    using HotBarModelService = Quenlow::Zimbary::Gameplay::HotBar::HotBarModelService;
    using HoldableItem = Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableItem;
    using GestureItem = Quenlow::Zimbary::Gameplay::Gestures::GestureItem;
    using OverrideTypes = Quenlow::Zimbary::Gameplay::Animation::PlayerOverrideTypes;
    using PlayerController = Quenlow::Zimbary::Gameplay::Player::APlayerController;

    HandTest();

    // The variant that the avatar's animator plays for a category, or -1 for nothing.
    static int Playing(const PlayerController& player, const char* category);

    // Whether the player holds this, and his avatar shows it.
    static bool Holds(const PlayerController& player, const HoldableItem& item);

    // Requests the thing, and waits until the player holds it.
    void Take(LocalPlayerController& player, const HoldableItem& item);

    void PressKey(const char* path);

    GameAudio Audio;
    Engine::Ref<HoldableItem> Drink;
    Engine::Ref<HoldableItem> Torch;
    Engine::Ref<GestureItem> Wave;
    Engine::Ref<GestureItem> Dance;
    const Engine::Ref<HotBarModelService> HotBar = Engine::Make<HotBarModelService>(*Controller);
    Engine::Ref<Quenlow::Zimbary::Gameplay::ToastSystem::ToastService> Toasts;

private:
    std::vector<Engine::Ref<Engine::DataAsset>> _animations;
};
