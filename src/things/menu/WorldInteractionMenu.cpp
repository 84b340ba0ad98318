#include "things/menu/WorldInteractionMenu.h"

#include "engine/core/Clock.h"
#include "engine/tasks/FailureOf.h"
#include "things/dispensers/AItemDispenser.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;
using InputSystem::InputManager;
using InputSystem::WorldClick::Data::InteractionCommands;
using InputSystem::WorldClick::Data::IWorldClick;
using Utils::ServiceLocator;

namespace {

// A tap on a dispenser goes on to what lies behind it, such as a seat. So the menu leaves out all commands
// that rank after those of the dispenser.
void DropCommandsBehindDispenser(InteractionCommands& commands) {
    const auto isDispensed = [](const auto& command) {
        const auto& collider = command->CurrentCollisionData.CollidedTo;
        return collider && collider->template Get<Shooter::AItemDispenser>();
    };
    const auto last = std::find_if(commands.rbegin(), commands.rend(), isDispensed);
    if (last == commands.rend())
        return;
    const int order = (*last)->SortOrder();
    std::erase_if(commands, [order](const auto& command) { return command->SortOrder() < order; });
}

}

void WorldInteractionMenu::OnStarted() {
    _handler = ServiceLocator::Get<IWorldClick>();
    for (const PredefinedSlotList::Slot& slot : _list->AllSlots()) {
        if (slot)
            slot->Get<InteractionCommandView>()->Clicked().Subscribe(this, &WorldInteractionMenu::Choose);
    }
    Hide();
    auto& actions = ServiceLocator::Get<InputManager>()->BaseInputActions();
    _actions = actions;
    for (InputAction* action : {&actions.AvatarControls().Jump(), &actions.AvatarControls().SlotControl(),
             &actions.AvatarControls().Look(), &actions.AvatarControls().Move(), &actions.Entity().Interact(),
             &actions.VehicleControls().Horizontal(), &actions.VehicleControls().Vertical(),
             &actions.VehicleControls().HandBreak()})
        action->Performed().Subscribe(this, &WorldInteractionMenu::Dismiss);
}

void WorldInteractionMenu::OnDestroyed() {
    if (_selection)
        _selection->TrySetCancelled();
}

// --- The press ---

void WorldInteractionMenu::OnPointerDown(PointerEvent& event) {
    // After the first press of a double click, the second one would do something else: put down on the
    // table what a player holds who has just sat down there, or close the door again.
    if (!HasCandidates())
        _doubleClick = {}; // The press before this one hit nothing.
    if (_doubleClick.IsSecond(event))
        return;
    Hide();
    _click = nullptr;
    _camera = Camera::Main();
    if (!_camera)
        return; // There is no world to tap on.
    _click = _handler->Begin(
        _camera, _camera->ScreenToRay(event.PressPosition), {this, &WorldInteractionMenu::InteractiveSelect});
    if (_click)
        _longPressStartTime = Clock::UnscaledTime();
    _pressed.Raise();
}

void WorldInteractionMenu::DropPress() {
    Hide();
    _click = nullptr;
}

void WorldInteractionMenu::OnPointerUp(PointerEvent&) {
    _longPressStartTime.reset();
}

void WorldInteractionMenu::OnPointerClick(PointerEvent&) {
    if (_click)
        _click->CompleteSingle();
}

void WorldInteractionMenu::OnFrame() {
    // The menu would lie over a popup that is opening.
    const auto screens = ServiceLocator::TryGet<ScreenFlow::ScreenManager>();
    if (_list->IsEnabled() && screens && screens->IsTransiting())
        Hide();
    UpdateLongPress();
    UpdateMenuPosition();
}

void WorldInteractionMenu::UpdateLongPress() {
    const bool isHolding = HasCandidates() && _longPressStartTime;
    _confirmationBg->Node().SetActive(isHolding);
    if (!isHolding) {
        _confirmationFill->SetFillAmount(0);
        return;
    }
    const auto elapsed = static_cast<float>(Clock::UnscaledTime() - *_longPressStartTime);
    _confirmationFill->SetFillAmount(InverseLerp(_longPressStartDelay, _longPressDuration, elapsed));
    if (elapsed > _longPressDuration)
        _click->CompleteMany();
}

void WorldInteractionMenu::UpdateMenuPosition() {
    if (!HasCandidates() || !_camera)
        return;
    const Vector3& spot = _click->Candidates().front()->CurrentCollisionData.RaycastHit.Point;
    const Vector2 place(_camera->WorldToViewport(spot));
    _menuRoot->SetAnchors(place, place);
    _menuRoot->SetAnchoredPosition(OffsetIntoMargins(place));
}

Vector2 WorldInteractionMenu::OffsetIntoMargins(const Vector2& place) const {
    const Rect& screen = _menuRoot->Parent()->Area();
    const Vector2 spot = screen.Min() + place * screen.Size();
    const Vector2 low = screen.Min() + Vector2(_margins.Left, _margins.Bottom);
    const Vector2 high = screen.Max() - Vector2(_margins.Right, _margins.Top);
    Vector2 up(0);
    Vector2 down(0);
    for (const PredefinedSlotList::Slot& slot : _list->AllSlots()) {
        if (!slot || !slot->Node().IsActive())
            continue;
        const Vector2 corner = spot + Vector2(slot->LocalPosition()) + slot->Area().Min();
        up = glm::max(up, low - corner);
        down = glm::min(down, high - corner - slot->Size());
    }
    return up + down;
}

// --- The menu ---

Task<Ref<InteractionCommand>> WorldInteractionMenu::InteractiveSelect(
    Ref<const IWorldClickInfo> click, Commands candidates) {
    DropCommandsBehindDispenser(candidates);
    Populate(click, candidates);
    Show();
    _selection.emplace();
    const Task<Ref<InteractionCommand>> selection = _selection->Task();
    co_await FailureOf(selection);
    Hide();
    co_return selection.Get();
}

void WorldInteractionMenu::Populate(const Ref<const IWorldClickInfo>& click, const Commands& commands) {
    _list->Arrange<Ref<InteractionCommand>>(
        commands, [&](const Ref<InteractionCommand>& command, Engine::Rectangle& slot) {
            slot.Get<InteractionCommandView>()->Bind(click, command);
        });
}

void WorldInteractionMenu::Show() {
    _longPressStartTime.reset();
    _list->SetEnabled(true);
}

void WorldInteractionMenu::Hide() {
    if (_selection)
        _selection->TrySetCancelled();
    _longPressStartTime.reset();
    _list->SetEnabled(false);
}

void WorldInteractionMenu::Dismiss(const InputActionContext&) {
    if (_list->IsEnabled())
        Hide();
}

void WorldInteractionMenu::Choose(const Ref<InteractionCommand>& command) {
    if (_selection)
        _selection->TrySetResult(command);
}

}
