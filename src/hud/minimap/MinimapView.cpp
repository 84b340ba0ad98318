/*
 * Turns calls that name an icon by index into changes of scene nodes, and ties the controller's
 * life to that of the view. On creation a task waits for the local player and then makes the
 * controller; on destruction the controller is disposed of. The pooled icons are changed through
 * ChangeIcon, which drops indices out of range. The local player's icon is a single one and needs
 * no index.
 */
#include "hud/minimap/MinimapView.h"

#include "engine/ui/UiLoop.h"
#include "foundation/services/ServiceLocator.h"
#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

// Calls the function with the icon at this index, if there is one.
template <class Icon, class F>
void ChangeIcon(const std::vector<Handle<Icon>>& icons, int index, F&& change) {
    // With 3 icons, indices 0 to 2 reach the function, while -1 and 3 do nothing. The sign must be
    // tested before the cast to size_t, which would turn -1 into a huge index.
    if (index >= 0 && index < static_cast<int>(icons.size()))
        change(*icons[static_cast<std::size_t>(index)]);
}

auto Activate(bool isOn) {
    return [isOn](UiImage& icon) { icon.Node().SetActive(isOn); };
}

// The returned function holds a reference to the colour, so it must be used while the colour still
// exists. The callers here use it up within the same statement.
auto Paint(const Color& color) {
    return [&color](UiImage& icon) { icon.SetColor(color); };
}

// Refers to the position without copying it, under the same condition as Paint.
auto MoveTo(const Vector2& position) {
    return [&position](UiImage& icon) { icon.Rectangle().SetLocalPosition({position, 0}); };
}

}

void MinimapView::OnCreated() {
    // Without a player service there is no local player to wait for, and Controller stays empty.
    if (ServiceLocator::TryGet<Player::PlayerService>())
        MakeController().Forget();
}

Task<> MinimapView::MakeController() {
    const auto players = ServiceLocator::Get<Player::PlayerService>();
    // The wait takes the view's life token because the lines after it use this view.
    const auto player = co_await players->WaitForLocalPlayer(LifeToken());
    Controller = Make<MinimapController>(*this, _worldCorners, player);
    ToggleName(false);
}

void MinimapView::OnDestroyed() {
    // Empties Controller before disposal, so that code running during Dispose no longer finds it.
    // The local reference keeps the object alive until the call returns.
    if (const Ref<MinimapController> controller = std::exchange(Controller, nullptr))
        controller->Dispose();
}

// --- Icons ---

void MinimapView::UpdateRemotePlayerIcon(int index, bool enable) {
    ChangeIcon(_remotePlayerIconPool, index,
        [&](RemotePlayerIconView& icon) { enable ? icon.Show() : icon.Hide(); });
}

void MinimapView::UpdateRemotePlayerIcon(int index, const std::string& nickname) {
    ChangeIcon(_remotePlayerIconPool, index, [&](RemotePlayerIconView& icon) { icon.SetName(nickname); });
}

void MinimapView::UpdateRemotePlayerIcon(int index, const Color& color) {
    ChangeIcon(_remotePlayerIconPool, index, [&](RemotePlayerIconView& icon) { icon.SetColor(color); });
}

void MinimapView::UpdateRemotePlayerIcon(int index, const Vector2& position) {
    ChangeIcon(_remotePlayerIconPool, index,
        [&](RemotePlayerIconView& icon) { icon.SetPosition(position.x, position.y); });
}

void MinimapView::UpdateEnemyIcon(int index, bool enable) {
    ChangeIcon(_enemyIcons, index, Activate(enable));
}

void MinimapView::UpdateEnemyIcon(int index, const Color& color) {
    ChangeIcon(_enemyIcons, index, Paint(color));
}

void MinimapView::UpdateEnemyIcon(int index, const Vector2& position) {
    ChangeIcon(_enemyIcons, index, MoveTo(position));
}

void MinimapView::UpdateHouse(int index, bool enable) {
    ChangeIcon(_houseIcons, index, Activate(enable));
}

void MinimapView::UpdateHouse(int index, const Color& color) {
    ChangeIcon(_houseIcons, index, Paint(color));
}

void MinimapView::UpdateLocalPlayerIcon(const Vector2& position, const Quaternion& rotation) {
    // Applies the function from MoveTo directly, since there is no index to check.
    MoveTo(position)(*_localPlayerIcon);
    _localPlayerIcon->Transform().SetRotation(rotation);
}

void MinimapView::UpdateLocalPlayerIcon(const Color& color) {
    _localPlayerIcon->SetColor(color);
}

void MinimapView::UpdateDeliverySpot(int index, bool enable) {
    ChangeIcon(_deliverySpots, index, [&](SceneNode& icon) { icon.SetActive(enable); });
}

void MinimapView::UpdateDeliverySpot(int index, const Vector2& position) {
    ChangeIcon(
        _deliverySpots, index, [&](SceneNode& icon) { icon.Transform().SetLocalPosition({position, 0}); });
}

void MinimapView::UpdateQuest(int index, bool enable) {
    ChangeIcon(_questIcons, index, Activate(enable));
}

void MinimapView::UpdateQuest(int index, const Vector2& position) {
    ChangeIcon(_questIcons, index, MoveTo(position));
}

void MinimapView::ToggleName(bool enable) {
    // Covers the whole pool, including icons not in use, so that one taken later already has the
    // right state.
    for (const Handle<RemotePlayerIconView>& icon : _remotePlayerIconPool)
        enable ? icon->ShowName() : icon->HideName();
}

void MinimapView::DisableHouses() {
    for (const Handle<UiImage>& icon : _houseIcons)
        icon->Node().SetActive(false);
}

// --- The picture ---

void MinimapView::CenterMap(const Vector2& anchor) {
    Part<UiLoop>().UpdateLayout();
    _map->SetAnchoredPosition(anchor);
}

}
