/*
 * Carries out the start-up work for texts, screens, tweens and clicks, and undoes the screen part
 * when the game ends. The text and screen steps replace the inherited Run, as they register their
 * service first and then still wait, for newer texts or for the next update. The input and click
 * steps only build their service and leave the registration to the inherited Run.
 */
#include "boot/steps/InterfaceInitializers.h"

#include "boot/language/LanguageResolver.h"
#include "engine/tasks/Waits.h"
#include "engine/ui/ControlSelection.h"
#include "engine/ui/TweenOptions.h"
#include "player/click/ComponentFetcher.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

using namespace Engine;
using ::QLCore::Localization::LocalizationService;
using Zimbary::Localization::LocalizationSystem;

Ref<LocalizationSystem> LocalizationInitializer::MakeService() {
    const Ref<LocalizationService> service = LocalizationService::Instance();
    const auto resolver = Zimbary::Localization::LanguageResolverFactory::CreateLanguageResolver(
        service->GetSupportedLanguages());
    // The map is set up in the resolved language before the system that wraps the service is made.
    service->TryInitializeLocalizationMap(resolver->Resolve());
    return Make<LocalizationSystem>(service);
}

Task<AStep::RunResult> LocalizationInitializer::Run(CancellationToken cancellation) {
    // Registered before the wait, as the first screens do not need the newer texts.
    ServiceLocator::Add(MakeService());
    co_await AttachToken(LocalizationService::Instance()->WaitForCompletedLocalization(), cancellation);
    co_return Done();
}

Ref<ScreenFlow::ScreenManager> ScreenFlowInitializer::MakeService() {
    // The copy is kept in _instance as well, since the analytics and DisposeAsync need it after
    // the service has been handed over.
    _instance = Copy(*_screenFlowTemplate);
    return _instance.Hold();
}

Task<AStep::RunResult> ScreenFlowInitializer::Run(CancellationToken) {
    ServiceLocator::Add(MakeService());
    ServiceLocator::Add(_registry);
    _screenFlowAnalytics->RegisterToListenScreenChanged(_instance);
    co_await NextUpdate();
    co_return Done();
}

Task<AStep::RunResult> TweenInitializer::Run(CancellationToken) {
    // Tweeners and sequences share one limit here: 200 tweeners and 50 sequences give a capacity
    // of 250.
    const Tools::TweenCapacity& capacity = _settings->Capacity();
    SetTweenOptions(
        {static_cast<std::size_t>(capacity.MaxTweeners + capacity.MaxSequences), _settings->UseSafeMode()});
    return CompletedTask(Done());
}

Ref<InputSystem::InputManager> InputManagerInitializer::MakeService() {
    const auto manager = Make<InputSystem::InputManager>(*_eventSystem);
    Part<ControlSelection>().Follow(manager->BaseInputActions().UI());
    return manager;
}

Ref<InputSystem::WorldClick::Data::IWorldClick> WorldClickInitializer::MakeService() {
    _handler->Clicked().Subscribe(InputSystem::WorldClick::FetchCommands);
    return _handler.Hold();
}

Task<> ScreenFlowInitializer::DisposeAsync() {
    ServiceLocator::Remove<ScreenFlow::ScreenManager>(Utils::AutoDispose::Yes);
    ServiceLocator::Remove<Main::ScreenRegistry>(Utils::AutoDispose::Yes);
    // The handle is empty if MakeService never ran, and then there is no node to destroy.
    if (_instance)
        Destroy(_instance->Node());
    return CompletedTask();
}

}
