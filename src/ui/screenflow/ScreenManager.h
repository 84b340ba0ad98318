#pragma once

#include "ui/screenflow/PopupBase.h"
#include "ui/screenflow/PopupCanvasPool.h"
#include "ui/screenflow/ScreenCommand.h"
#include "ui/screenflow/ScreenManagerConfig.h"

#include <deque>
#include <unordered_map>

namespace Quenlow::ScreenFlow {

// An element that is already in the scene. It is activated and deactivated instead of being copied and
// destroyed.
struct ScreenInScene {
    Engine::Handle<ScreenConfig> Config;
    Engine::Handle<ScreenBase> ScreenInstance;
};

struct PopupInScene {
    Engine::Handle<PopupConfig> Config;
    Engine::Handle<PopupBase> PopupInstance;
};

// A configuration, and the arguments with which its element was shown.
template <class T>
struct EntityArgPair {
    Engine::Handle<T> Entity;
    ScreenArguments Args;
};

// Shows the game's screens, one at a time, and popups over them. It must be on the object of the root canvas,
// which becomes the parent of the screens. Screens and popups change by commands. These are executed one at a
// time, over as many frames as loading and the elements' animations take. A command that is sent meanwhile is
// dropped, unless it is enqueued. This also holds for commands from callbacks, which run while their own
// command is being executed.
class ScreenManager : public Engine::UiComponent {
public:
    Engine::Handle<ScreenManagerConfig> Config;
    // The first screen, or none.
    Engine::Handle<ScreenConfig> StartScreen;
    std::vector<ScreenInScene> ScreensInScene;
    std::vector<PopupInScene> PopupsInScene;

    // --- Commands ---

    // Shows a screen in place of the current one, or a popup over it. Nothing happens if the current screen
    // allows no popups.
    void SendTrigger(Engine::Handle<UIEntityBaseConfig> uiEntity, ScreenArguments args = {},
        WhenBusy whenBusy = WhenBusy::Drop, ScreenCallback onShow = {}, ScreenCallback onHide = {});
    // The same by the configuration's name; does nothing for an unknown one.
    void SendTrigger(const std::string& name, ScreenArguments args = {}, WhenBusy whenBusy = WhenBusy::Drop,
        ScreenCallback onShow = {}, ScreenCallback onHide = {});

    // Triggers a screen or popup. The task completes with the element once it is shown, or with none if it
    // cannot be shown.
    Engine::Task<Engine::Handle<ScreenBase>> Show(Engine::Handle<UIEntityBaseConfig> uiEntity,
        ScreenArguments args = {}, WhenBusy whenBusy = WhenBusy::Drop);

    // Leaves the current screen, if it allows that, for the latest one that can be returned to. Without
    // arguments, that screen gets those that it had before.
    void MoveBack(ScreenArguments args = {}, WhenBusy whenBusy = WhenBusy::Drop, ScreenCallback onShow = {},
        ScreenCallback onHide = {});

    // Closes a popup. onShow receives the popup behind it.
    void ClosePopup(Engine::Handle<PopupBase> popupBase, ScreenArguments args = {},
        WhenBusy whenBusy = WhenBusy::Drop, ScreenCallback onShow = {}, ScreenCallback onHide = {});
    void CloseForegroundPopup(ScreenArguments args = {}, WhenBusy whenBusy = WhenBusy::Drop,
        ScreenCallback onShow = {}, ScreenCallback onHide = {});

    // Does what the back key is configured to do for the popup in front, or else for the screen. While the
    // player types, it only ends the text input.
    void ProcessBackKey();

    // --- State ---

    // Whether a command is being executed.
    bool IsTransiting() const { return _isTransiting; }

    bool IsPreloading() const { return static_cast<bool>(_preloader); }

    const Engine::Handle<ScreenBase>& CurrentScreenInstance() const { return _currentScreenInstance; }

    Engine::Handle<ScreenConfig> CurrentScreenConfig() const;
    Engine::Handle<PopupBase> CurrentPopupInstance() const;
    Engine::Handle<PopupConfig> CurrentPopupConfig() const;

    int PopupStackCount() const { return static_cast<int>(_popups.size()); }

    // The callback receives the name of each screen and popup that was triggered, once it is shown.
    void RegisterToScreenChanged(const Engine::Callback<void(const std::string&)>& callback) {
        _screenChanged.Subscribe(callback);
    }

    void UnregisterToScreenChanged(const Engine::Callback<void(const std::string&)>& callback) {
        _screenChanged.Unsubscribe(callback);
    }

    void OnCreated() override;
    void OnStarted() override;

private:
    struct OpenPopup {
        Engine::Handle<PopupConfig> Config;
        Engine::Handle<PopupBase> Instance;
        // The canvas on which the popup is drawn, if it is known.
        Engine::Handle<Engine::Canvas> Canvas;
        bool IsCanvasPooled = false;
    };

    void RegisterEntities();
    bool Register(const Engine::Handle<UIEntityBaseConfig>& config);
    void StartPreloading();
    Engine::Routine Preload();

    // --- Commands ---

    void Send(const ScreenCommand& command, WhenBusy whenBusy);
    Engine::Routine ExecuteCommands();
    // The routine that executes the command, or an empty one if the command has no effect.
    Engine::Routine OperationFor(const ScreenCommand& command);
    void OnCommandsEnded();
    void ApplyBackKey(BackKeyBehaviourOverride behaviour);

    // --- Screens ---

    Engine::Routine TransitToScreen(
        Engine::Handle<ScreenConfig> config, ScreenCommand command, bool isMoveBack = false);
    Engine::Routine MoveBackToLast(ScreenCommand command);
    Engine::Routine RemovePopupsOfOldScreen(ScreenArguments args);
    void RemoveOldScreen(const Engine::Handle<ScreenConfig>& config,
        const Engine::Handle<ScreenBase>& instance, const Engine::Handle<ScreenConfig>& nextConfig,
        const Engine::Handle<ScreenBase>& nextInstance);

    // --- Popups ---

    Engine::Routine TransitToPopup(Engine::Handle<PopupConfig> config, ScreenCommand command);
    Engine::Routine CloseOpenPopup(ScreenCommand command);
    // Shows the popup below this index of the stack again, if it was hidden.
    Engine::Routine ReturnPopupBelow(std::size_t index, ScreenArguments args);
    OpenPopup MakePopup(const Engine::Handle<PopupConfig>& config, PopupBase& original);
    void PutInFront(const OpenPopup& popup);
    // Removes a popup without its hiding animation. An instance or asset that the next popup also uses is
    // kept.
    void Dispose(OpenPopup popup, const OpenPopup& next);

    void Dispose(const OpenPopup& popup) { Dispose(popup, OpenPopup()); }

    // Whether an open popup has this configuration, or is this instance.
    template <class T>
    bool IsOpen(T OpenPopup::* field, const T& value) const {
        return std::ranges::find(_popups, value, field) != _popups.end();
    }

    void OnClosePopupRequest(PopupBase& popup) { ClosePopup(popup); }

    // --- Elements ---

    // Starts the Show or Hide routine of an element. If it fails, it counts as ended, so the transition goes
    // on.
    Engine::RoutineHandle StartAnimation(Engine::Routine (ScreenBase::*animation)(ScreenArguments),
        const Engine::Handle<ScreenBase>& element, const ScreenArguments& args);

    Engine::Handle<ScreenBase> _currentScreenInstance;
    // The history of screens. The last one is the current screen.
    std::vector<EntityArgPair<ScreenConfig>> _screensHistory;
    // The open popups. The last one is in front.
    std::vector<OpenPopup> _popups;
    PopupCanvasPool _popupCanvases;
    std::deque<ScreenCommand> _commandQueue;
    std::deque<Engine::Handle<UIEntityBaseConfig>> _preloadQueue;
    std::unordered_map<std::string, Engine::Handle<UIEntityBaseConfig>> _uiEntities;
    Engine::Event<void(const std::string&)> _screenChanged;
    Engine::RoutineHandle _preloader;
    Engine::Handle<Engine::Canvas> _rootCanvas;
    bool _isTransiting = false;
};

}
