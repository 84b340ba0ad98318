/*
 * Declares the steps that bring up texts, screens, toasts, tweens, transitions, input and the HUD.
 * Most of them only say how their service is made, and inherit the registration and the removal
 * from ServiceInitializer. The order between them comes from the required types in the base class
 * list, not from the order of the declarations. Public handles are inputs that must be filled in
 * before a step runs.
 */
#pragma once

#include "boot/steps/Initializer.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "localization/LocalizationSystem.h"
#include "player/click/WorldClickHandler.h"
#include "player/hud/HUDService.h"
#include "session/analytics/ScreenFlowAnalytics.h"
#include "session/connection/ConnectionController.h"
#include "ui/buttons/TweenInitializerSettings.h"
#include "ui/input/InputManager.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/toasts/ToastService.h"
#include "ui/transitions/TransitionService.h"

// Start-up steps for texts, screens and input.
namespace Quenlow::Zimbary::Gameplay::Initialization {

// The service is registered as soon as the step begins. The step ends when newer texts have been looked for.
class LocalizationInitializer final
    : public ServiceInitializer<Zimbary::Localization::LocalizationSystem, Connection::ConnectionController> {
protected:
    // Replaces the inherited Run, so it has to register the service itself. Steps that require
    // LocalizationSystem still wait until the whole Run has ended.
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
    Engine::Ref<Zimbary::Localization::LocalizationSystem> MakeService() override;
};

// Creates the screen manager, and also registers the ScreenRegistry.
class ScreenFlowInitializer final
    : public ServiceInitializer<ScreenFlow::ScreenManager, Connection::ConnectionController,
          Vostra::VXCore::Analytics::AnalyticsManager> {
public:
    // Only a template: MakeService copies it, and the copy is what gets registered.
    Engine::Handle<ScreenFlow::ScreenManager> _screenFlowTemplate;
    Engine::Handle<Analytics::Helper::ScreenFlowAnalytics> _screenFlowAnalytics;
    // Registered next to the manager under its own type. No step can require it by that type
    // through this class, as only ScreenManager is provided.
    Engine::Ref<Main::ScreenRegistry> _registry;

    // Has to take back both registrations, and the copied node too, which the inherited version
    // knows nothing about.
    Engine::Task<> DisposeAsync() override;

protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
    Engine::Ref<ScreenFlow::ScreenManager> MakeService() override;

private:
    Engine::Handle<ScreenFlow::ScreenManager> _instance;
};

// Requires the LocalizationSystem although MakeService doesn't use it, so no toast service exists
// before the texts do. The configs and the canvas are dereferenced and must be set, while the two
// view templates are passed on as handles.
class ToastServiceInitializer final
    : public ServiceInitializer<ToastSystem::ToastService, Zimbary::Localization::LocalizationSystem> {
public:
    Engine::Handle<ToastSystem::ToastView> _toastTemplate;
    Engine::Handle<ToastSystem::InteractableToastView> _interactableToastTemplate;
    Engine::Handle<ToastSystem::DefaultToastConfigs> _defaultToastConfigs;
    Engine::Handle<Engine::Canvas> _canvasTemplate;

protected:
    Engine::Ref<ToastSystem::ToastService> MakeService() override {
        return Engine::Make<ToastSystem::ToastService>(
            *_defaultToastConfigs, _toastTemplate, _interactableToastTemplate, *_canvasTemplate);
    }
};

// Registers nothing in the ServiceLocator. The settings type serves only as the token that other
// steps can wait for, and so the inherited DisposeAsync, which does nothing, is enough.
class TweenInitializer final : public Initializer<Tools::TweenInitializerSettings> {
public:
    Engine::Ref<Tools::TweenInitializerSettings> _settings;

protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
};

class TransitionServiceInitializer final : public ServiceInitializer<Transitions::TransitionService> {
protected:
    Engine::Ref<Transitions::TransitionService> MakeService() override {
        return Engine::Make<Transitions::TransitionService>();
    }
};

class InputManagerInitializer final : public ServiceInitializer<InputSystem::InputManager> {
public:
    // Dereferenced when the manager is made, so it must be set by then.
    Engine::Handle<Engine::UiInputModule> _eventSystem;

protected:
    Engine::Ref<InputSystem::InputManager> MakeService() override;
};

// Registers the handler of clicks on the world, and lets it offer the commands of the clicked objects.
class WorldClickInitializer final : public ServiceInitializer<InputSystem::WorldClick::Data::IWorldClick> {
public:
    // Exists before the step runs. MakeService subscribes to it and hands out this same object
    // under the interface type.
    Engine::Handle<InputSystem::WorldClick::WorldClickHandler> _handler;

protected:
    Engine::Ref<InputSystem::WorldClick::Data::IWorldClick> MakeService() override;
};

class HUDServiceInitializer final : public ServiceInitializer<HUD::HUDService> {
protected:
    Engine::Ref<HUD::HUDService> MakeService() override { return Engine::Make<HUD::HUDService>(); }
};

}
