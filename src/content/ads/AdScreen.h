#pragma once

#include "content/ads/Adverts.h"
#include "engine/graphics/VideoPlayer.h"
#include "engine/input/Input.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"

// What the local ad network shows over the game.
namespace Content {

// Higher than any list of the game.
inline constexpr int AdOrder = 32000;

// Lies over the game like another app: until it has gone, no key reaches the game.
class GameCover final : public Engine::Component {
public:
    void OnEnabled() override { Engine::Part<Engine::Input>().SetCovered(true); }

    void OnDisabled() override { Engine::Part<Engine::Input>().SetCovered(false); }
};

// Puts a canvas of its own over the game, which survives scene changes.
Engine::SceneNode& OpenOverGame(Engine::BuildFunction build);

// A round button with a cross that makes no sound: while there is an ad, all sound rests.
Quenlow::Zimbary::Tools::TweenButton& AddQuietCross(Engine::SceneNode& parent, std::string name);

// An ad with its clip. One that is watched for a reward can be left at any time; others play for a moment
// first.
class AdScreen final : public Engine::Component {
public:
    Engine::Handle<Engine::VideoPlayer> _player;
    Engine::Handle<Engine::RawImage> _picture;
    Engine::Handle<Engine::UiText> _line;
    Engine::Handle<Quenlow::Zimbary::Tools::TweenButton> _cross;
    // Counts down to the reward, or else to the cross.
    Engine::Handle<Engine::UiImage> _ring;
    Engine::Handle<Engine::UiText> _seconds;

    void Play(const Advert& advert, bool isRewarded);

    void SetPaused(bool isPaused);

    Engine::EventPort<void()>& Clicked() { return _clicked; }

    // The clip has been seen to its end.
    Engine::EventPort<void()>& Watched() { return _watched; }

    Engine::EventPort<void()>& Closed() { return _closed; }

    void OnCreated() override;
    void OnFrame() override;

private:
    static constexpr float SecondsWithoutCross = 3;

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
