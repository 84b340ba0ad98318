#pragma once

#include "content/ads/Adverts.h"
#include "engine/graphics/VideoPlayer.h"
#include "engine/input/Input.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"

// The screens that the local ad network shows over the game.
namespace Content {

// The canvas order of ads, above all canvases of the game.
inline constexpr int AdOrder = 32000;

// Blocks the game's input while it is enabled, as if another app were in front.
class GameCover final : public Engine::Component {
public:
    void OnEnabled() override { Engine::Part<Engine::Input>().SetCovered(true); }

    void OnDisabled() override { Engine::Part<Engine::Input>().SetCovered(false); }
};

// Opens an object over the game. It survives changes of the scene.
Engine::SceneNode& OpenOverGame(Engine::BuildFunction build);

// Adds a round button with a cross that makes no sound, since all sound is paused during an ad.
Quenlow::Zimbary::Tools::TweenButton& AddSilentCloseButton(Engine::SceneNode& parent, std::string name);

// The screen of an ad. Rewarded ads can be closed at any time; others only after a few seconds.
class AdScreen final : public Engine::Component {
public:
    Engine::Handle<Engine::VideoPlayer> _player;
    Engine::Handle<Engine::RawImage> _picture;
    Engine::Handle<Engine::UiText> _line;
    Engine::Handle<Quenlow::Zimbary::Tools::TweenButton> _cross;
    // The countdown until the reward, or until the ad can be closed.
    Engine::Handle<Engine::UiImage> _ring;
    Engine::Handle<Engine::UiText> _seconds;

    void Play(const Advert& advert, bool isRewarded);

    void SetPaused(bool isPaused);

    Engine::EventPort<void()>& Clicked() { return _clicked; }

    // Raised when the clip has played to its end for the first time.
    Engine::EventPort<void()>& Watched() { return _watched; }

    Engine::EventPort<void()>& Closed() { return _closed; }

    void OnCreated() override;
    void OnFrame() override;

private:
    static constexpr float SecondsWithoutCross = 3;

    // The back key closes the ad as the cross does.
    void OnInput(const Engine::InputEvent& event);
    void FillScreen();

    bool _isRewarded = false;
    bool _hasEnded = false;
    float _countdown = 0;
    float _counted = 0;
    bool _isPaused = false;
    Engine::Event<void()> _clicked;
    Engine::Event<void()> _watched;
    Engine::Event<void()> _closed;
};

void BuildAdScreen(Engine::SceneNode& root);

}
