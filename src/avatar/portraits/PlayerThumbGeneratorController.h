#pragma once

#include "avatar/portraits/ThumbGeneratorController.h"
#include "avatar/view/CharacterView.h"
#include "world/profile/PlayerThumbRequest.h"

#include <deque>
#include <map>

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

// What a stored picture shows: the same clothes in another order are the same looks.
class PlayerThumbConfig final {
public:
    PlayerThumbConfig(std::vector<int> items, const ProfileSystem::Dna& dna)
        : _items(std::move(items))
        , _dna(dna) {}

    friend bool operator==(const PlayerThumbConfig& a, const PlayerThumbConfig& b);

private:
    std::vector<int> _items;
    ProfileSystem::Dna _dna;
};

// Takes pictures of players: dresses a figure of its own like them, one request after the other. A picture
// that was taken before is handed out at once, as long as the player still looks like that.
class PlayerThumbGeneratorController final : public ThumbGeneratorController {
public:
    Engine::Handle<Avatar::CharacterView> _character;
    Engine::Handle<Engine::Camera> _fullBodyCamera;

    // Without items there is no picture, and receivers are told so at once.
    void GetPlayerThumb(Engine::Ref<PlayerThumbRequest> request);

    // The same, but always takes a new picture.
    void GetNewPlayerThumb(Engine::Ref<PlayerThumbRequest> request);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    using Request = Engine::Ref<PlayerThumbRequest>;

    struct Stored {
        PlayerThumbConfig Config;
        // The file's signature.
        std::string Hash;
    };

    std::string ThumbConfigDirName() const override { return "player_thumbs"; }

    std::string ThumbConfigFileName() const override { return "thumbconfig.dat"; }

    // What was stored in another run can't be read in this one.
    void InitThumbConfigs(const std::optional<std::string>&) override { _thumbs.clear(); }

    void SetupRenderers();
    static void OnThumbReady(const Request& request, const Engine::Ref<Engine::Texture>& texture);
    // Serves the requests until the generator goes.
    Engine::Task<> Capture();
    Engine::Task<> Serve(Request request);
    Engine::Task<> Dress(Request request);
    // Does nothing if there is no such gesture.
    Engine::Task<> StrikePose(int gesture);
    bool IsPosing() const;
    // Fails if it takes too long, so that the next request gets its turn.
    Engine::Task<> Await(std::function<bool()> condition);

    std::map<std::string, Stored> _thumbs;
    std::deque<Request> _thumbRequestsQueue;
    bool _isUpdated = false;
    Engine::CancellationSource _destroyed;
};

// Where the game finds the generator of the scene: a service.
class PlayerThumbService final : public Engine::Counted {
public:
    // None before a scene has one.
    const Engine::Handle<PlayerThumbGeneratorController>& ThumbGenerator() const { return _thumbGenerator; }

    void SetCurrentGenerator(Engine::Handle<PlayerThumbGeneratorController> generator) {
        _thumbGenerator = std::move(generator);
    }

private:
    Engine::Handle<PlayerThumbGeneratorController> _thumbGenerator;
};

}
