#pragma once

#include "engine/graphics/Camera.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

// Renders the world from above into a texture: either the area around the local player, or the whole world.
// Height, angle and texture are authored on the camera.
class MinimapCamera final : public Engine::Component {
public:
    static constexpr int MINIMAP_CAMERA_ORTHOGRAPHIC_SIZE = 100;
    static constexpr int FIT_WORLD_CAMERA_ORTHOGRAPHIC_SIZE = 500;

    enum class MinimapMode : int { Minimap, FitWorld };

    Engine::Handle<Engine::Camera> _camera;

    MinimapMode Mode() const { return _mode; }

    // Throws ArgumentOutOfRangeError for any other value.
    void SetMode(MinimapMode mode);

    const Engine::Ref<Engine::RenderTexture>& GetTargetTexture() const { return _camera->TargetTexture(); }

    void OnStarted() override;
    void OnLate() override;

private:
    void FindTarget();
    void OnPlayerAdded(const Player::PlayerService::PlayerRef& player);

    Engine::Handle<Player::PlayerService> _playerService;
    Engine::Handle<Connection::ConnectionController> _connectionController;
    Engine::Handle<Engine::Transform> _target;
    MinimapMode _mode = MinimapMode::Minimap;
    bool _following = false;
};

}
