#pragma once

#include "ui/screenflow/PopupBase.h"
#include "ui/screenflow/PopupCanvasPool.h"
#include "ui/screenflow/ScreenCommand.h"
#include "ui/screenflow/ScreenManagerConfig.h"

#include <deque>
#include <unordered_map>

namespace Quenlow::ScreenFlow {

// An element that is already in the scene: it is switched on and off instead of being copied and destroyed.
struct ScreenInScene {
    Engine::Handle<ScreenConfig> Config;
    Engine::Handle<ScreenBase> ScreenInstance;
};

struct PopupInScene {
    Engine::Handle<PopupConfig> Config;
    Engine::Handle<PopupBase> PopupInstance;
};

// Something that was shown, and the arguments that it was shown with.
template <class T>
struct EntityArgPair {
    Engine::Handle<T> Entity;
    ScreenArguments Args;
};

// Leads the player from screen to screen, and opens popups over them. It sits on the object of the root
// canvas, below which the screens go. Another screen is asked for by a command; commands are carried out one
// at a time, over as many frames as loading and the elements' own animations take. A command that is sent
// meanwhile is dropped, unless it is to wait for its turn. That holds for callbacks too: they run while their
// command is being carried out.
class ScreenManager : public Engine::UiComponent {
public:
    Engine::Handle<ScreenManagerConfig> Config;
    // Triggered at the start, unless it is none.
    Engine::Handle<ScreenConfig> StartScreen;
    std::vector<ScreenInScene> ScreensInScene;
    std::vector<PopupInScene> PopupsInScene;

    // --- Commands ---

    // Shows a screen in place of the current one, or a popup over it. A popup does not come where the screen
    // allows none.
    void SendTrigger(Engine::Handle<UIEntityBaseConfig> uiEntity, ScreenArguments args = {},
        WhenBusy whenBusy = WhenBusy::Drop, ScreenCallback onShow = {}, ScreenCallback onHide = {});
    // The same by the configuration's name; does nothing for an unknown one.
    void SendTrigger(const std::string& name, ScreenArguments args = {}, WhenBusy whenBusy = WhenBusy::Drop,
        ScreenCallback onShow = {}, ScreenCallback onHide = {});

    // Triggers a screen or popup for a caller that waits for it. The task ends once the element is there, or
    // with none as soon as it is certain that it does not come.
    Engine::Task<Engine::Handle<ScreenBase>> Show(Engine::Handle<UIEntityBaseConfig> uiEntity,
        ScreenArguments args = {}, WhenBusy whenBusy = WhenBusy::Drop);

    // Goes back to the screen before this one, if both allow it. Without arguments it gets those of last
    // time.
    void MoveBack(ScreenArguments args = {}, WhenBusy whenBusy = WhenBusy::Drop, ScreenCallback onShow = {},
        ScreenCallback onHide = {});

    // Closes a popup. The callback gets the popup behind it.
    void ClosePopup(Engine::Handle<PopupBase> popupBase, ScreenArguments args = {},
        WhenBusy whenBusy = WhenBusy::Drop, ScreenCallback onShow = {}, ScreenCallback onHide = {});
    void CloseForegroundPopup(ScreenArguments args = {}, WhenBusy whenBusy = WhenBusy::Drop,
        ScreenCallback onShow = {}, ScreenCallback onHide = {});

    // Does what the back key does on the popup in front, or on the screen. While the player types, it only
    // ends that.
    void ProcessBackKey();

    // --- State ---

    // Whether a command is being carried out.
    bool IsTransiting() const { return _isTransiting; }

    bool IsPreloading() const { return static_cast<bool>(_preloader); }

    const Engine::Handle<ScreenBase>& CurrentScreenInstance() const { return _currentScreenInstance; }

    Engine::Handle<ScreenConfig> CurrentScreenConfig() const;
    Engine::Handle<PopupBase> CurrentPopupInstance() const;
    Engine::Handle<PopupConfig> CurrentPopupConfig() const;

    int PopupStackCount() const { return static_cast<int>(_popups.size()); }

    // Told the name of each screen and popup that was triggered, once it is there.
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
        // The one that it is drawn on, if it is known.
        Engine::Handle<Engine::Canvas> Canvas;
        bool IsCanvasPooled = false;
    };

    void RegisterEntities();
    bool Register(const Engine::Handle<UIEntityBaseConfig>& config);
    void StartPreloading();
    Engine::Routine Preload();

    // --- Commands ---

    void Send(const ScreenCommand& command, WhenBusy whenBusy);
    Engine::Routine CarryOutCommands();
    // Starts nothing for a command that is dropped.
    Engine::Routine OperationFor(const ScreenCommand& command);
    void OnCommandsEnded();
    void DoBackKey(BackKeyBehaviourOverride behaviour);

    // --- Screens ---

    Engine::Routine TransitToScreen(
        Engine::Handle<ScreenConfig> config, ScreenCommand command, bool isMoveBack = false);
    Engine::Routine MoveBackToLast(ScreenCommand command);
    Engine::Routine LeavePopups(ScreenArguments args);
    void Retire(const Engine::Handle<ScreenConfig>& config, const Engine::Handle<ScreenBase>& instance,
        const Engine::Handle<ScreenConfig>& nextConfig, const Engine::Handle<ScreenBase>& nextInstance);

    // --- Popups ---

    Engine::Routine TransitToPopup(Engine::Handle<PopupConfig> config, ScreenCommand command);
    Engine::Routine CloseOpenPopup(ScreenCommand command);
    // Brings back the popup below this place on the stack, if it was hidden.
    Engine::Routine ReturnPopupBelow(std::size_t place, ScreenArguments args);
    OpenPopup MakePopup(const Engine::Handle<PopupConfig>& config, PopupBase& original);
    void PutInFront(const OpenPopup& popup);
    // Takes a popup away without hiding it. What the next one needs of it stays.
    void Dispose(OpenPopup popup, const OpenPopup& next);

    void Dispose(const OpenPopup& popup) { Dispose(popup, OpenPopup()); }

    // Whether an open popup has this configuration, or is this instance.
    template <class T>
    bool IsOpen(T OpenPopup::* field, const T& value) const {
        return std::ranges::find(_popups, value, field) != _popups.end();
    }

    void OnClosePopupRequest(PopupBase& popup) { ClosePopup(popup); }

    // --- Elements ---

    // Starts an element's Show or Hide. A failure ends it like any other end, so the transition goes on.
    Engine::RoutineHandle Begin(Engine::Routine (ScreenBase::*animation)(ScreenArguments),
        const Engine::Handle<ScreenBase>& element, const ScreenArguments& args);

    Engine::Handle<ScreenBase> _currentScreenInstance;
    // The last one is the current screen.
    std::vector<EntityArgPair<ScreenConfig>> _screensHistory;
    // The last one is in front.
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
