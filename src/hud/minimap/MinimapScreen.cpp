#include "hud/minimap/MinimapScreen.h"

#include "engine/device/KeyValueStore.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/input/InputManager.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

using namespace Engine;
using InputSystem::InputManager;
using ScreenFlow::ScreenArguments;
using Utils::ServiceLocator;

bool MinimapScreen::ScreenPrefs::NameEnabled() {
    return Part<KeyValueStore>().GetInt(MINIMAP_SCREEN_NAME_ENABLED) == 1;
}

void MinimapScreen::ScreenPrefs::SetNameEnabled(bool isEnabled) {
    auto& store = Part<KeyValueStore>();
    store.SetInt(MINIMAP_SCREEN_NAME_ENABLED, isEnabled);
    store.Save();
}

Routine MinimapScreen::Show(ScreenArguments args) {
    _closeButton->OnClick().Subscribe(this, &MinimapScreen::Close);
    _toggleName->OnSelect().Subscribe({this, &MinimapScreen::ToggleName});
    auto& view = args.As<MinimapView>();
    if (view.IsDestroyed()) {
        // The player has left the HUD while the screen was loading.
        ServiceLocator::Get<ScreenFlow::ScreenManager>()->MoveBack({}, ScreenFlow::WhenBusy::Enqueue);
        co_return;
    }
    // Attach the view immediately: the HUD that owns it is destroyed at the end of this frame.
    Attach(view);
    const bool showsNames = ScreenPrefs::NameEnabled();
    _toggleName->SetToggle(showsNames, false);
    // The toggle raises no event if its value has not changed.
    _minimapView->ToggleName(showsNames);
    if (const auto input = ServiceLocator::TryGet<InputManager>())
        input->EnterTextInputMode();
    co_return;
}

Routine MinimapScreen::Hide(ScreenArguments) {
    Detach();
    _closeButton->OnClick().Unsubscribe(this, &MinimapScreen::Close);
    _toggleName->OnSelect().Unsubscribe({this, &MinimapScreen::ToggleName});
    if (const auto input = ServiceLocator::TryGet<InputManager>())
        input->LeaveTextInputMode();
    co_return;
}

void MinimapScreen::Close() {
    const auto screens = ServiceLocator::TryGet<ScreenFlow::ScreenManager>();
    if (!screens)
        return;
    Detach();
    screens->MoveBack();
}

void MinimapScreen::ToggleName(const bool& enable) {
    if (_minimapView)
        _minimapView->ToggleName(enable);
    ScreenPrefs::SetNameEnabled(enable);
}

void MinimapScreen::Attach(MinimapView& view) {
    _minimapView = view;
    _lastMinimapParent = view.Node().Parent();
    view.Node().SetParent(&_minimapAnchor->Node(), OnReparent::KeepLocalPlace);
    const auto content = view.Get<Engine::Rectangle>();
    _scrollRect->SetContent(content);
    if (view.Controller)
        view.Controller->DisableFollowPlayer();
    // Moves the offset from the picture to the whole view. Otherwise some edges of the picture could never be
    // dragged into sight.
    _lastMinimapPosition = content->AnchoredPosition();
    content->SetAnchoredPosition(_lastMinimapPosition + view._map->AnchoredPosition());
    view.UpdateMapPosition({});
}

void MinimapScreen::Detach() {
    // If its former parent is gone, the view stays here and is destroyed with this screen.
    if (!_minimapView || !_lastMinimapParent)
        return;
    const Handle<MinimapView> view = std::exchange(_minimapView, nullptr);
    _scrollRect->SetContent(nullptr);
    view->Node().SetParent(_lastMinimapParent.Get(), OnReparent::KeepLocalPlace);
    view->Get<Engine::Rectangle>()->SetAnchoredPosition(_lastMinimapPosition);
    if (view->Controller)
        view->Controller->EnableFollowPlayer();
    view->ToggleName(false);
}

}
