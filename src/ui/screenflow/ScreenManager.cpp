/*
 * Runs screen and popup changes one after another from a command queue. The public calls build a
 * ScreenCommand, and Send drops it, queues it or starts ExecuteCommands, which runs one coroutine
 * per command. That coroutine loads a template where needed, hides the old element, shows the new
 * one and updates _screensHistory, _currentScreenInstance and _popups. The last entries of the two
 * lists are the current screen and the popup in front. Because commands do not overlap, a
 * coroutine can rely on this state across its waits.
 */
#include "ui/screenflow/ScreenManager.h"

#include "engine/core/Log.h"
#include "engine/scene/Template.h"
#include "engine/ui/TextField.h"
#include "engine/ui/UiEvents.h"
#include "ui/fields/InputFieldWithError.h"

#include <ranges>

namespace Quenlow::ScreenFlow {

using namespace Engine;
using AssetProvider::IAssetLoaderConfig;
using Zimbary::Gameplay::Onboarding::InputFieldWithError;

namespace {

// The component that the configuration's asset must have, or none if there is no such asset.
template <class T>
Handle<T> LoadedElement(const UIEntityBaseConfig& config, std::string_view operation) {
    const Handle<Object> asset = config.AssetLoaderConfig().LoadedAsset();
    Handle<T> element = asset.As<T>();
    if (!element)
        Log::Error(
            fmt::format("[ScreenFlow:{}()] -> {} doesn't have any component that inherits from {} class",
                operation, asset ? asset->Name() : config.Name(), ShortTypeName<T>()));
    return element;
}

// Calls the callback, if there is one. Its failure is logged and does not stop the transition.
void InvokeCallback(const ScreenCallback& callback, const Handle<ScreenBase>& element) {
    if (callback)
        Log::Guard([&] { callback(element); });
}

// The rethrow happens inside a coroutine, so the exception ends up in the routine and not at the
// caller. Without co_return this would be an ordinary function that throws at once.
Routine FailedRoutine(std::exception_ptr failure) {
    std::rethrow_exception(failure);
    co_return;
}

}

// --- Start ---

void ScreenManager::OnCreated() {
    _rootCanvas = Get<Canvas>();
}

void ScreenManager::OnStarted() {
    if (!Config) {
        Log::Error("[ScreenFlow:Start] -> Config is null", this);
        return;
    }
    RegisterEntities();
    StartPreloading();
    if (StartScreen)
        SendTrigger(StartScreen);
}

void ScreenManager::RegisterEntities() {
    _uiEntities.clear();
    for (const auto& config : Config->Screens)
        Register(config);
    for (const auto& config : Config->Popups)
        Register(config);
    for (const auto& [config, instance] : ScreensInScene) {
        if (Register(config))
            config->AssetLoaderConfig().SetAsSceneAsset(instance);
    }
    for (const auto& [config, instance] : PopupsInScene) {
        if (Register(config))
            config->AssetLoaderConfig().SetAsSceneAsset(instance);
    }
}

bool ScreenManager::Register(const Handle<UIEntityBaseConfig>& config) {
    // Screens and popups share one map, so a popup cannot have the name of a screen. An existing
    // entry is left as it is, so the first registration wins.
    if (_uiEntities.emplace(config->Name(), config).second)
        return true;
    Log::Error("[ScreenFlow:Start()] -> UI Entity " + config->Name() + " already exists in ScreenFlow", this);
    return false;
}

void ScreenManager::StartPreloading() {
    _preloadQueue.clear();
    const auto add = [this](const auto& configs) {
        for (const auto& config : configs) {
            if (config->AssetLoaderConfig().PreLoad())
                _preloadQueue.push_back(config);
        }
    };
    add(Config->Screens);
    add(Config->Popups);
    _preloader = StartRoutine(Preload());
}

Routine ScreenManager::Preload() {
    // Loads one template at a time. The entry leaves the queue before the wait, and the queue is
    // read again each round, so TransitToScreen may erase entries meanwhile.
    while (!_preloadQueue.empty()) {
        const Handle<UIEntityBaseConfig> config = _preloadQueue.front();
        _preloadQueue.pop_front();
        co_await config->AssetLoaderConfig().Load();
    }
}

// --- Commands ---

void ScreenManager::SendTrigger(const std::string& name, ScreenArguments args, WhenBusy whenBusy,
    ScreenCallback onShow, ScreenCallback onHide) {
    if (const auto found = _uiEntities.find(name); found != _uiEntities.end())
        SendTrigger(found->second, std::move(args), whenBusy, std::move(onShow), std::move(onHide));
}

void ScreenManager::SendTrigger(Handle<UIEntityBaseConfig> uiEntity, ScreenArguments args, WhenBusy whenBusy,
    ScreenCallback onShow, ScreenCallback onHide) {
    Send({ScreenFlowCommandType::Trigger, uiEntity, std::move(args), std::move(onShow), std::move(onHide)},
        whenBusy);
}

Task<Handle<ScreenBase>> ScreenManager::Show(
    Handle<UIEntityBaseConfig> uiEntity, ScreenArguments args, WhenBusy whenBusy) {
    const ScreenCommand command(ScreenFlowCommandType::Trigger, uiEntity, std::move(args), {}, {});
    // If the command is dropped, Send completes it at once and the caller gets a finished task
    // with none.
    Send(command, whenBusy);
    return command.Shown.Task();
}

void ScreenManager::MoveBack(
    ScreenArguments args, WhenBusy whenBusy, ScreenCallback onShow, ScreenCallback onHide) {
    Send({ScreenFlowCommandType::MoveBack, nullptr, std::move(args), std::move(onShow), std::move(onHide)},
        whenBusy);
}

void ScreenManager::ClosePopup(Handle<PopupBase> popupBase, ScreenArguments args, WhenBusy whenBusy,
    ScreenCallback onShow, ScreenCallback onHide) {
    Send(
        {ScreenFlowCommandType::ClosePopup, popupBase, std::move(args), std::move(onShow), std::move(onHide)},
        whenBusy);
}

void ScreenManager::CloseForegroundPopup(
    ScreenArguments args, WhenBusy whenBusy, ScreenCallback onShow, ScreenCallback onHide) {
    // The popup is chosen now, not when the command runs. Two calls queued during one transition
    // can name the same popup; the second then finds it closed and does nothing.
    if (const auto popup = CurrentPopupInstance())
        ClosePopup(popup, std::move(args), whenBusy, std::move(onShow), std::move(onHide));
}

void ScreenManager::Send(const ScreenCommand& command, WhenBusy whenBusy) {
    // A refused command must still complete Shown, or a caller that awaits Show would wait
    // forever.
    if (!Config || (_isTransiting && whenBusy == WhenBusy::Drop)) {
        command.Shown.TrySetResult(nullptr);
        return;
    }
    _commandQueue.push_back(command);
    // The running ExecuteCommands loop will reach the new command. A second loop would let two
    // transitions overlap.
    if (_isTransiting)
        return;
    const RoutineHandle execution = StartRoutine(ExecuteCommands());
    execution.Ended().Then([manager = Handle(this)] {
        if (manager)
            manager->OnCommandsEnded();
    });
}

Routine ScreenManager::ExecuteCommands() {
    _isTransiting = true;
    while (!_commandQueue.empty()) {
        // The command stays at the front of the queue until its operation has ended. If the
        // routine is stopped midway, OnCommandsEnded still finds it there and completes its task.
        const ScreenCommand command = _commandQueue.front();
        if (Routine operation = OperationFor(command))
            co_await std::move(operation);
        _commandQueue.pop_front();
        // Here Shown is complete only if the transition reached its end, so a trigger that was
        // refused or failed raises no event. Such a command is completed with none afterwards.
        if (command.Type == ScreenFlowCommandType::Trigger && command.Shown.Task().IsCompleted())
            Log::Guard([&] { _screenChanged.Raise(command.Object->Name()); });
        command.Shown.TrySetResult(nullptr);
    }
}

Routine ScreenManager::OperationFor(const ScreenCommand& command) {
    switch (command.Type) {
    case ScreenFlowCommandType::ClosePopup:
        return CloseOpenPopup(command);
    case ScreenFlowCommandType::MoveBack:
        return MoveBackToLast(command);
    case ScreenFlowCommandType::Trigger:
        if (const auto screen = command.Object.As<ScreenConfig>())
            return TransitToScreen(screen, command);
        // A popup needs a current screen that allows popups. Otherwise an empty routine is
        // returned, which ExecuteCommands skips, and the command completes with none.
        const auto popup = command.Object.As<PopupConfig>();
        if (popup && _currentScreenInstance && CurrentScreenConfig()->AllowPopups)
            return TransitToPopup(popup, command);
    }
    return {};
}

// Also called if the manager was disabled while it executed a command.
void ScreenManager::OnCommandsEnded() {
    _isTransiting = false;
    // The queue is emptied before the tasks complete, so a command sent in response goes into a
    // fresh queue and not into the one being walked.
    for (const ScreenCommand& command : std::exchange(_commandQueue, {}))
        command.Shown.TrySetResult(nullptr);
}

// --- State ---

Handle<ScreenConfig> ScreenManager::CurrentScreenConfig() const {
    return _screensHistory.empty() ? nullptr : _screensHistory.back().Entity;
}

Handle<PopupBase> ScreenManager::CurrentPopupInstance() const {
    return _popups.empty() ? nullptr : _popups.back().Instance;
}

Handle<PopupConfig> ScreenManager::CurrentPopupConfig() const {
    return _popups.empty() ? nullptr : _popups.back().Config;
}

// --- Back key ---

void ScreenManager::ProcessBackKey() {
    if (Part<Input>().IsTextWanted()) {
        const Handle<TextField> field = Part<UiEvents>().Selected()->Get<TextField>();
        const Handle<InputFieldWithError> owner = field->GetInParents<InputFieldWithError>();
        const bool isFormUntouched = owner && owner->IsFormUntouched();
        field->Cancel();
        // Only a player who has begun to type needs the key for the text. Otherwise it closes the form.
        if (!isFormUntouched)
            return;
    }
    // The popup in front decides first, then the screen's override, then the screen's
    // configuration. A popup left at Inherit passes the key on, so over a screen configured with
    // CloseFirstPopup it is closed.
    const Handle<PopupBase> popup = CurrentPopupInstance();
    if (popup && popup->BackKeyBehaviourOverride != BackKeyBehaviourOverride::Inherit) {
        ApplyBackKey(popup->BackKeyBehaviourOverride);
    } else if (_currentScreenInstance) {
        if (_currentScreenInstance->BackKeyBehaviourOverride != BackKeyBehaviourOverride::Inherit)
            ApplyBackKey(_currentScreenInstance->BackKeyBehaviourOverride);
        else if (CurrentScreenConfig()->BackKeyBehaviour == BackKeyBehaviour::CloseFirstPopup)
            ApplyBackKey(BackKeyBehaviourOverride::CloseFirstPopup);
        else if (CurrentScreenConfig()->BackKeyBehaviour == BackKeyBehaviour::ScreenMoveBack)
            ApplyBackKey(BackKeyBehaviourOverride::ScreenMoveBack);
    }
}

void ScreenManager::ApplyBackKey(BackKeyBehaviourOverride behaviour) {
    // CloseFirstPopup without an open popup falls through to moving back.
    if (behaviour == BackKeyBehaviourOverride::CloseFirstPopup && CurrentPopupInstance())
        CloseForegroundPopup();
    else if (behaviour != BackKeyBehaviourOverride::NotAllowed)
        MoveBack();
}

// --- Screens ---

Routine ScreenManager::MoveBackToLast(ScreenCommand command) {
    if (_screensHistory.empty() || !CurrentScreenConfig()->CanMoveBackFromHere)
        co_return;
    const auto isTarget = [](const EntityArgPair<ScreenConfig>& entry) {
        return entry.Entity->CanMoveBackToHere;
    };
    const auto previous = _screensHistory | std::views::reverse | std::views::drop(1);
    const auto found = std::ranges::find_if(previous, isTarget);
    if (found == previous.end())
        co_return;
    // Copied first, because the erase invalidates found, whose base() is the position after the
    // target. With A, B, C, D and the target B, only C is erased here; TransitToScreen later
    // removes D, which leaves A, B.
    const EntityArgPair<ScreenConfig> target = *found;
    // Removes the screens that are passed over.
    _screensHistory.erase(found.base(), _screensHistory.end() - 1);
    const ScreenArguments args = command.Args ? command.Args : target.Args;
    co_await TransitToScreen(
        target.Entity, {command.Type, target.Entity, args, command.OnShow, command.OnHide}, true);
}

Routine ScreenManager::TransitToScreen(Handle<ScreenConfig> config, ScreenCommand command, bool isMoveBack) {
    IAssetLoaderConfig& loader = config->AssetLoaderConfig();
    // A load that is under way, such as the preloader's, is waited for. Otherwise the load starts
    // here, and the entry leaves the preload queue so that the preloader does not load it again.
    if (!loader.IsLoaded() && loader.IsLoading()) {
        co_await WaitWhile([&loader] { return loader.IsLoading(); });
    } else if (!loader.IsLoaded()) {
        std::erase(_preloadQueue, Handle<UIEntityBaseConfig>(config));
        co_await loader.Load();
    }
    // The template is checked before anything is hidden, so a bad configuration leaves the current
    // screen and its popups as they are.
    const Handle<ScreenBase> original = LoadedElement<ScreenBase>(*config, "ScreenTransitTo");
    if (!original)
        co_return;
    co_await RemovePopupsOfOldScreen(command.Args);

    const Handle<ScreenConfig> oldConfig = CurrentScreenConfig();
    const Handle<ScreenBase> oldInstance = _currentScreenInstance;
    Handle<ScreenBase> newInstance;
    // Captures by reference, as newInstance is set between the two places that may call this. In
    // the first it is still none, so an old scene object is switched off; in the second, an object
    // that serves as both screens stays on.
    const auto endHiding = [&] {
        InvokeCallback(command.OnHide, oldInstance);
        RemoveOldScreen(oldConfig, oldInstance, config, newInstance);
    };
    const RoutineHandle hiding = StartAnimation(&ScreenBase::Hide, oldInstance, command.Args);
    // The old screen's AnimationType decides whether the new one may start before the old one is
    // gone. If it may, the new screen's AnimationType decides whether showing must end before the
    // old screen is removed.
    const bool isHiddenAlongside = oldConfig && oldConfig->AnimationType == AnimationType::Intersection;
    if (oldConfig && !isHiddenAlongside) {
        co_await hiding.Ended();
        endHiding();
    }

    newInstance = loader.IsInScene() ? original : Copy(*original, Node());
    newInstance->Node().SetActive(true);
    const RoutineHandle showing = StartAnimation(&ScreenBase::Show, newInstance, command.Args);
    if (config->AnimationType != AnimationType::Intersection)
        co_await showing.Ended();
    if (isHiddenAlongside) {
        co_await hiding.Ended();
        endHiding();
    }
    co_await showing.Ended();

    _currentScreenInstance = newInstance;
    // With the history A, B and B triggered again, Replace gives A, B with the new arguments and
    // Stack gives A, B, B. A move back only pops the screen that is left, since the target's entry
    // is already below it.
    const bool isReplaced =
        oldConfig == config && config->SameScreenTransitionMode == ScreenConfig::HistoryMode::Replace;
    if (isMoveBack || isReplaced)
        _screensHistory.pop_back();
    if (!isMoveBack)
        _screensHistory.push_back({config, command.Args});
    for (const OpenPopup& popup : _popups) {
        if (popup.Instance)
            popup.Instance->SetParentScreen(newInstance);
    }
    InvokeCallback(command.OnShow, newInstance);
    command.Shown.TrySetResult(newInstance);
}

Routine ScreenManager::RemovePopupsOfOldScreen(ScreenArguments args) {
    if (_popups.empty())
        co_return;
    const auto behaviour = CurrentScreenConfig()->PopupBehaviourOnScreenTransition;
    if (behaviour == PopupsBehaviourOnScreenTransition::PreserveAllOnHide)
        co_return;
    if (behaviour == PopupsBehaviourOnScreenTransition::HideFirstThenTransit)
        co_await CloseOpenPopup(
            {ScreenFlowCommandType::ClosePopup, CurrentPopupInstance(), std::move(args), {}, {}});
    // Dispose erases the entry, which ends the loop. It takes the popup by value, because the
    // reference to the last entry dies with the erase.
    while (!_popups.empty())
        Dispose(_popups.back());
}

void ScreenManager::RemoveOldScreen(const Handle<ScreenConfig>& config, const Handle<ScreenBase>& instance,
    const Handle<ScreenConfig>& nextConfig, const Handle<ScreenBase>& nextInstance) {
    IAssetLoaderConfig& loader = config->AssetLoaderConfig();
    if (loader.IsInScene()) {
        if (instance && instance != nextInstance)
            instance->Node().SetActive(false);
        return;
    }
    if (instance)
        Destroy(instance->Node());
    // A screen that follows itself keeps its template, because the new instance is copied from it.
    if (!loader.DontUnloadAfterLoad() && config != nextConfig)
        loader.Unload();
}

// --- Popups ---

Routine ScreenManager::TransitToPopup(Handle<PopupConfig> config, ScreenCommand command) {
    IAssetLoaderConfig& loader = config->AssetLoaderConfig();
    if (loader.IsLoaded())
        co_await NextFrame();
    else
        co_await loader.Load();
    const Handle<PopupBase> original = LoadedElement<PopupBase>(*config, "PopupTransitTo");
    if (!original)
        co_return;

    // Only the configuration is known yet. endHiding sees this variable by reference, so if the
    // old popup goes first and has the same configuration, its template already stays loaded for
    // the new one.
    OpenPopup opened{.Config = config};
    const OpenPopup old = _popups.empty() ? OpenPopup() : _popups.back();
    auto behaviour = PopupGoingBackgroundBehaviour::HideAndDestroy;
    if (old.Config && CurrentScreenConfig()->AllowStackablePopups) {
        behaviour = old.Config->GoingBackgroundBehaviour;
        if (old.Instance)
            Log::Guard([&] { old.Instance->OnGoToBackground(command.Args); });
    }
    const auto endHiding = [&] {
        InvokeCallback(command.OnHide, old.Instance);
        if (behaviour == PopupGoingBackgroundBehaviour::HideAndDestroy)
            Dispose(old, opened);
    };
    const bool isHidden = old.Config && behaviour != PopupGoingBackgroundBehaviour::DontHide;
    const bool isHiddenAlongside = isHidden && old.Config->AnimationType == AnimationType::Intersection;
    const RoutineHandle hiding =
        isHidden ? StartAnimation(&ScreenBase::Hide, old.Instance, command.Args) : RoutineHandle();
    if (isHidden && !isHiddenAlongside) {
        co_await hiding.Ended();
        endHiding();
    }

    opened = MakePopup(config, *original);
    opened.Instance->SetParentScreen(_currentScreenInstance);
    // The popup is not in _popups yet, so it is compared with those below and not with itself. An
    // old popup that hides alongside is still listed and counts as below.
    PutInFront(opened);
    const RoutineHandle showing = StartAnimation(&ScreenBase::Show, opened.Instance, command.Args);
    if (config->AnimationType != AnimationType::Intersection)
        co_await showing.Ended();
    if (isHiddenAlongside) {
        co_await hiding.Ended();
        endHiding();
    }
    co_await showing.Ended();

    _popups.push_back(opened);
    // This path leaves Shown unset, so ExecuteCommands completes the command with none. The popup
    // below comes back if it had been hidden.
    if (showing.HasFailed() || !opened.Instance) {
        Dispose(opened);
        co_await ReturnPopupBelow(_popups.size(), command.Args);
        co_return;
    }
    opened.Instance->OnClosePopupRequest().Subscribe(this, &ScreenManager::OnClosePopupRequest);
    InvokeCallback(command.OnShow, opened.Instance);
    command.Shown.TrySetResult(opened.Instance);
}

Routine ScreenManager::CloseOpenPopup(ScreenCommand command) {
    const Handle<PopupBase> instance = command.Object.As<PopupBase>();
    const auto found = std::ranges::find(_popups | std::views::reverse, instance, &OpenPopup::Instance);
    if (found == _popups.rend())
        co_return;
    const OpenPopup closed = *found;
    // Turns the reverse position into an index: with three popups and the middle one closed,
    // rend() - found is 2 and the index is 1. The entries below keep their indexes after Dispose.
    const auto index = static_cast<std::size_t>(_popups.rend() - found) - 1;
    const auto endHiding = [&] {
        InvokeCallback(command.OnHide, instance);
        Dispose(closed);
    };
    if (index + 1 < _popups.size()) {
        endHiding();
        InvokeCallback(command.OnShow, index > 0 ? _popups[index - 1].Instance : nullptr);
        co_return;
    }

    const bool isHiddenAlongside = closed.Config->AnimationType == AnimationType::Intersection;
    const RoutineHandle hiding = StartAnimation(&ScreenBase::Hide, instance, command.Args);
    if (!isHiddenAlongside) {
        co_await hiding.Ended();
        endHiding();
    }
    // ReturnPopupBelow begins one entry below index, so the closed popup may still be in the list.
    // As a routine of its own it can overlap the hiding animation.
    const RoutineHandle returning = StartRoutine(ReturnPopupBelow(index, command.Args));
    if (isHiddenAlongside) {
        co_await hiding.Ended();
        endHiding();
    }
    co_await returning.Ended();
    InvokeCallback(command.OnShow, CurrentPopupInstance());
}

Routine ScreenManager::ReturnPopupBelow(std::size_t index, ScreenArguments args) {
    // Stops at the first popup that stays visible when covered, or that comes back. One whose
    // animation fails is disposed of and the next one down is tried; erasing it leaves the smaller
    // indexes valid.
    while (index-- > 0) {
        const OpenPopup popup = _popups[index];
        if (popup.Config->GoingBackgroundBehaviour == PopupGoingBackgroundBehaviour::DontHide)
            co_return;
        const RoutineHandle showing = StartAnimation(&ScreenBase::Show, popup.Instance, args);
        co_await showing.Ended();
        if (!showing.HasFailed())
            co_return;
        Dispose(popup);
    }
}

ScreenManager::OpenPopup ScreenManager::MakePopup(const Handle<PopupConfig>& config, PopupBase& original) {
    if (config->AssetLoaderConfig().IsInScene()) {
        original.Node().SetActive(true);
        Handle<Canvas> canvas = original.GetInParents<Canvas>();
        if (!canvas)
            canvas = original.GetInChildren<Canvas>(Inactive::Included);
        // The canvas of the screens must keep its sort order.
        return {config, original, canvas != _rootCanvas ? canvas : nullptr};
    }
    if (original.GetInParents<Canvas>()) {
        PopupBase& popup = Copy(original);
        return {config, popup, popup.GetInParents<Canvas>()};
    }
    Canvas& canvas = _popupCanvases.Get(*_rootCanvas, Config->OverridePopupCanvasTemplate);
    return {config, Copy(original, canvas.Node()), canvas, true};
}

void ScreenManager::PutInFront(const OpenPopup& popup) {
    if (!popup.Canvas)
        return;
    Canvas& canvas = *popup.Canvas;
    const auto hasCanvas = [](const OpenPopup& other) { return static_cast<bool>(other.Canvas); };
    const auto below = std::ranges::find_if(_popups | std::views::reverse, hasCanvas);
    if (below == _popups.rend()) {
        canvas.SetSortOrder(_rootCanvas->SortOrder() + 1);
    } else if (below->Canvas != popup.Canvas) {
        // Above a popup's own canvas at 10, a canvas at 50 keeps 50 and one at 5 gets 11. Above a
        // pooled canvas at 10, both get 11. A canvas shared with the popup below keeps its order.
        const int order = below->Canvas->SortOrder() + 1;
        canvas.SetSortOrder(below->IsCanvasPooled ? order : std::max(order, canvas.SortOrder()));
    }
    canvas.SetName("[Canvas] - Popup #" + std::to_string(canvas.SortOrder()));
}

void ScreenManager::Dispose(OpenPopup popup, const OpenPopup& next) {
    const auto isSame = [&](const OpenPopup& other) {
        return other.Instance == popup.Instance && other.Config == popup.Config;
    };
    // The entry is searched for by its handles, as its position may have shifted during the
    // animations. std::next is needed because base() lies one position after the element.
    if (const auto found = std::ranges::find_if(_popups | std::views::reverse, isSame);
        found != _popups.rend())
        _popups.erase(std::next(found).base());
    if (popup.IsCanvasPooled && popup.Canvas)
        _popupCanvases.Release(*popup.Canvas);
    if (popup.Instance)
        popup.Instance->OnClosePopupRequest().Unsubscribe(this, &ScreenManager::OnClosePopupRequest);

    IAssetLoaderConfig& loader = popup.Config->AssetLoaderConfig();
    if (loader.IsInScene()) {
        // The entry is already erased, so IsOpen sees only the others. The coming popup is passed
        // as next because it is not in _popups yet.
        const bool staysOn = next.Instance == popup.Instance || IsOpen(&OpenPopup::Instance, popup.Instance);
        if (popup.Instance && !staysOn)
            popup.Instance->Node().SetActive(false);
        return;
    }
    if (popup.Instance)
        Destroy(popup.Instance->Node());
    // Popups of one configuration share the template, so it is unloaded only when no open or
    // coming popup uses it.
    const bool staysLoaded = loader.DontUnloadAfterLoad() || next.Config == popup.Config ||
                             IsOpen(&OpenPopup::Config, popup.Config);
    if (!staysLoaded)
        loader.Unload();
}

// --- Elements ---

RoutineHandle ScreenManager::StartAnimation(Routine (ScreenBase::*animation)(ScreenArguments),
    const Handle<ScreenBase>& element, const ScreenArguments& args) {
    if (!element)
        return {};
    Routine routine;
    try {
        routine = (*element.*animation)(args);
    } catch (...) {
        // The method can throw straight at the call, before there is a routine. As a failed
        // routine, the exception reaches callers through HasFailed, like one thrown later in the
        // animation.
        routine = FailedRoutine(std::current_exception());
    }
    return StartRoutine(std::move(routine));
}

}
