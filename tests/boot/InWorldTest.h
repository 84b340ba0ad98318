#pragma once

#include "audio/events/SimpleAudioEventData.h"
#include "boot/GameTest.h"
#include "engine/graphics/Camera.h"
#include "player/cameras/CameraService.h"
#include "player/click/InteractionContext.h"
#include "player/players/PlayerService.h"
#include "player/players/RemotePlayable.h"
#include "session/chat/ChatService.h"
#include "support/ReplaceService.h"
#include "things/menu/InteractionCommandView.h"

// A test in the world, which a new player has just entered.
class InWorldTest : public GameTest {
protected:
    using PlayerService = Quenlow::Zimbary::Gameplay::Player::PlayerService;

    // Later: the test's own constructor calls Begin and EnterWorld, and prepares something before them.
    enum class Entry { AtOnce, Later };

    explicit InWorldTest(Entry entry = Entry::AtOnce) {
        UseBackend();
        if (entry == Entry::Later)
            return;
        Begin();
        EnterWorld();
    }

    void EnterWorld(const std::string& world = "World") {
        Enter("Robin", world);
        WaitForPlayer();
        Turn(SecondsPerFrame, 30);
    }

    // Makes chat work as in countries where it is allowed. Called before EnterWorld.
    static void AllowChat() {
        ReplaceService(Engine::Make<Quenlow::Zimbary::Gameplay::ChatSystem::ChatService>(
            ServiceLocator::Get<ConnectionController>(), false));
    }

    void WaitForPlayer() {
        TurnUntil([] { return ServiceLocator::Get<PlayerService>()->TryGetLocalPlayer() != nullptr; },
            SecondsPerFrame);
    }

    // Returns whether the HUD is in front. If not, closes the ad, the news or the store that lies over it.
    bool TryToReachHud() {
        const std::string seen = FrontScreen();
        const bool isAd = static_cast<bool>(Find("Ad"));
        const char* const cross = isAd ? "Close ad" : "Close";
        if ((isAd || seen == "WhatsNew" || seen == "Store") && CanPress(cross))
            Click(*Find(cross)->Get<TweenButton>());
        return seen == "HUD" && !isAd;
    }

    static Quenlow::Zimbary::Gameplay::Player::LocalPlayerController& Player() {
        return *ServiceLocator::Get<PlayerService>()->GetLocalPlayer();
    }

    // Returns the only other player's figure, as soon as it can be seen.
    Engine::Handle<Quenlow::Zimbary::Gameplay::Character::RemotePlayable> WaitForOther() {
        Engine::Handle<Quenlow::Zimbary::Gameplay::Character::RemotePlayable> other;
        TurnUntil(
            [&] {
                other = Engine::FindAny<Quenlow::Zimbary::Gameplay::Character::RemotePlayable>();
                return other && other->PlayerController() &&
                       other->PlayerController()->CharacterView()->IsDressed();
            },
            SecondsPerFrame);
        // He has no client that tells his place.
        other->Transform().SetPosition({});
        return other;
    }

    static Engine::SceneNode& Thing(const std::string& name) { return *Engine::FindNode(name); }

    // Moves the player to a place before a thing, and turns the camera towards it.
    void StandBefore(const Engine::SceneNode& thing, const Engine::Vector3& offset) {
        const Engine::Transform& place = thing.Transform();
        const Engine::Vector3 position = place.ToWorld(offset);
        const Engine::Vector3 forward = (place.Position() - position) * Engine::Vector3(1, 0, 1);
        Player().TeleportTo(position, forward).Forget();
        Turn(SecondsPerFrame);
        ServiceLocator::Get<Quenlow::Zimbary::Gameplay::CameraSystem::CameraService>()->ForceRecenter();
        Turn(SecondsPerFrame, 40);
    }

    void Tap(const Engine::Vector3& spot) {
        Click(Engine::Vector2(Engine::Camera::Main()->WorldToScreen(spot)));
        Turn(SecondsPerFrame, 5);
    }

    // Taps a spot, and chooses the command with this label.
    void Choose(const Engine::Vector3& spot, const std::string& label) {
        Engine::Handle<InteractionCommandView> choice;
        Tap(spot);
        TurnUntil(
            [&] {
                for (const auto& view : Engine::FindAll<InteractionCommandView>()) {
                    if (view->_label->Text() == label)
                        choice = view;
                }
                return static_cast<bool>(choice);
            },
            SecondsPerFrame);
        // Time for the list to unfold.
        Turn(SecondsPerFrame, 20);
        Click(choice->Transform());
        Turn(SecondsPerFrame, 5);
    }

    // Performs the thing's first command.
    static void Perform(Quenlow::Zimbary::Gameplay::Entities::Clickable::IClickableEntity& thing) {
        using namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data;
        thing.Commands().front()->Perform(
            *Engine::Make<InteractionContext>(nullptr, std::vector<RayCastCollisionData>()));
    }

    // The name of what the player holds, or an empty text.
    static std::string Held() {
        const auto held = Player().HoldableInHand();
        return held ? held->Item->NameLocalizationKey().Localize() : "";
    }

    // Whether a source plays this sound.
    static bool IsHeard(const QLCore::AudioSystem::EventData::SimpleAudioEventData& sound) {
        return std::ranges::any_of(Engine::FindAll<Engine::AudioSource>(),
            [&](const auto& source) { return source->IsPlaying() && source->_clip == sound.Clip; });
    }

private:
    using InteractionCommandView = Quenlow::Zimbary::Gameplay::UI::InteractionCommandView;
};
