#pragma once

#include "foundation/scene/ColorPalette.h"
#include "hud/minimap/MinimapController.h"
#include "hud/minimap/RemotePlayerIconView.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

// The map: a picture of the world with icons. All icons exist from the start; the controller shows, colours
// and moves them by index. Unknown indices are ignored.
class MinimapView final : public Engine::Component {
public:
    using Color = Engine::Color;
    using Vector2 = Engine::Vector2;
    using PaletteColor = Utils::ColorPalette::Reference;

    // The world's north-west, north-east and south-east corner, as x and z.
    std::vector<Vector2> _worldCorners;
    PaletteColor _friendColor;
    PaletteColor _defaultColor;
    PaletteColor _localColor;
    // The colour of attacking enemies.
    PaletteColor _enemyColor;
    // The picture. The icons' positions are relative to its centre.
    Engine::Handle<Engine::Rectangle> _map;
    Engine::Handle<Engine::UiImage> _localPlayerIcon;
    std::vector<Engine::Handle<RemotePlayerIconView>> _remotePlayerIconPool;
    // One fixed icon for each plot, by the plot's number.
    std::vector<Engine::Handle<Engine::UiImage>> _houseIcons;
    std::vector<Engine::Handle<Engine::UiImage>> _enemyIcons;
    std::vector<Engine::Handle<Engine::SceneNode>> _deliverySpots;
    std::vector<Engine::Handle<Engine::UiImage>> _questIcons;

    // None until there is a local player.
    Engine::Ref<MinimapController> Controller;

    // Raised in each frame in which the map is active.
    Engine::EventPort<void()>& OnViewUpdate() { return _onViewUpdate; }

    Engine::EventPort<void()>& OnViewEnabled() { return _onViewEnabled; }

    // --- Authored values ---

    int RemotePlayerPoolSize() const { return static_cast<int>(_remotePlayerIconPool.size()); }

    int EnemyPoolSize() const { return static_cast<int>(_enemyIcons.size()); }

    int DeliverySpotPoolSize() const { return static_cast<int>(_deliverySpots.size()); }

    int QuestPoolSize() const { return static_cast<int>(_questIcons.size()); }

    const Color& FriendColor() const { return _friendColor.Value(); }

    const Color& DefaultColor() const { return _defaultColor.Value(); }

    const Color& LocalColor() const { return _localColor.Value(); }

    const Color& EnemyColor() const { return _enemyColor.Value(); }

    const Vector2& MapSize() const { return _map->SizeDelta(); }

    // --- Icons ---

    void UpdateRemotePlayerIcon(int index, bool enable);
    void UpdateRemotePlayerIcon(int index, const std::string& nickname);
    void UpdateRemotePlayerIcon(int index, const Color& color);
    void UpdateRemotePlayerIcon(int index, const Vector2& position);
    void UpdateEnemyIcon(int index, bool enable);
    void UpdateEnemyIcon(int index, const Color& color);
    void UpdateEnemyIcon(int index, const Vector2& position);
    // The index is the number of the plot.
    void UpdateHouse(int index, bool enable);
    void UpdateHouse(int index, const Color& color);
    void UpdateLocalPlayerIcon(const Vector2& position, const Engine::Quaternion& rotation);
    void UpdateLocalPlayerIcon(const Color& color);
    void UpdateDeliverySpot(int index, bool enable);
    void UpdateDeliverySpot(int index, const Vector2& position);
    void UpdateQuest(int index, bool enable);
    void UpdateQuest(int index, const Vector2& position);

    // Shows or hides the names of all players, including those who join later.
    void ToggleName(bool enable);

    void DisableHouses();

    // --- The picture ---

    // Updates the layout first, then moves the picture.
    void CenterMap(const Vector2& anchor);

    void UpdateMapPosition(const Vector2& position) { _map->SetAnchoredPosition(position); }

    void OnCreated() override;

    void OnEnabled() override { _onViewEnabled.Raise(); }

    void OnFrame() override { _onViewUpdate.Raise(); }

    void OnDestroyed() override;

private:
    Engine::Task<> MakeController();

    Engine::Event<void()> _onViewUpdate;
    Engine::Event<void()> _onViewEnabled;
};

}
