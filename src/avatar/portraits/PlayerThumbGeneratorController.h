#pragma once

#include "avatar/portraits/ThumbGeneratorController.h"
#include "avatar/view/CharacterView.h"
#include "world/profile/PlayerThumbRequest.h"

#include <deque>
#include <map>

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

// The look that a stored portrait shows. The order of the items doesn't matter for equality.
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

// Takes portraits of players: dresses a figure of its own like the player, one request after the other. A
// stored portrait is reused as long as the player still looks the same.
class PlayerThumbGeneratorController final : public ThumbGeneratorController {
public:
    Engine::Handle<Avatar::CharacterView> _character;
    Engine::Handle<Engine::Camera> _fullBodyCamera;

    // If the request has no items, its receivers get no texture, and get that answer at once.
    void GetPlayerThumb(Engine::Ref<PlayerThumbRequest> request);

    // Like GetPlayerThumb, but always takes a new portrait.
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

    // Files of another run can't be read in this one, so the index always starts empty.
    void InitThumbConfigs(const std::optional<std::string>&) override { _thumbs.clear(); }

    void SetupRenderers();
    static void OnThumbReady(const Request& request, const Engine::Ref<Engine::Texture>& texture);
    // Serves requests until the generator is destroyed.
    Engine::Task<> Capture();
    Engine::Task<> Serve(Request request);
    Engine::Task<> Dress(Request request);
    // Does nothing if the gesture is unknown.
    Engine::Task<> StrikePose(int gesture);
    bool IsPosing() const;
    // Throws if the condition takes too long, so that the next request gets its turn.
    Engine::Task<> Await(std::function<bool()> condition);

    std::map<std::string, Stored> _thumbs;
    std::deque<Request> _thumbRequestsQueue;
    bool _isUpdated = false;
    Engine::CancellationSource _destroyed;
};

// The service that gives access to the scene's portrait generator.
class PlayerThumbService final : public Engine::Counted {
public:
    // None until a scene has a generator.
    const Engine::Handle<PlayerThumbGeneratorController>& ThumbGenerator() const { return _thumbGenerator; }

    void SetCurrentGenerator(Engine::Handle<PlayerThumbGeneratorController> generator) {
        _thumbGenerator = std::move(generator);
    }

private:
    Engine::Handle<PlayerThumbGeneratorController> _thumbGenerator;
};

}
