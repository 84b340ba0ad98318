#include "ui/toasts/ToastService.h"

#include "engine/core/Clock.h"
#include "engine/scene/Template.h"
#include "engine/tasks/FailureOf.h"
#include "foundation/pools/Pool.h"

using Quenlow::Zimbary::Gameplay::Utils::Poolable::Pool;
using namespace Engine;

namespace Quenlow::Zimbary::Gameplay::ToastSystem {

namespace {

// Seconds that a toast takes to disappear, whatever its animation.
constexpr double HideDuration = 0.5;

}

ToastService::ToastService(const DefaultToastConfigs& defaultToastConfigs, Handle<ToastView> toastTemplate,
    Handle<InteractableToastView> interactableToastTemplate, const Canvas& canvasTemplate)
    : _toastTemplate(std::move(toastTemplate))
    , _interactableToastTemplate(std::move(interactableToastTemplate))
    , _toastDefaultConfigs(defaultToastConfigs.Configs())
    , _toastCanvas(Copy(canvasTemplate)) {
    SetToastCount(0);
}

void ToastService::ShowToast(
    DefaultToastType type, Localization::LocalizationKey messageKey, std::vector<std::string> localizedArgs) {
    ShowToast(type,
        Make<ToastIntent>(_toastDefaultConfigs.At(type), std::move(messageKey), std::move(localizedArgs)));
}

void ToastService::ShowToast(
    DefaultToastType type, Handle<ToastViewConfig> config, Localization::LocalizationKey messageKey) {
    ShowToast(type, Make<ToastIntent>(std::move(config), std::move(messageKey)));
}

void ToastService::ShowToast(Ref<InteractableToastIntent> toastIntent) {
    ShowToast(DefaultToastType::Interactable, Ref<ToastIntent>(std::move(toastIntent)));
}

void ToastService::ShowToast(DefaultToastType toastType, Ref<ToastIntent> intent) {
    Run(toastType, std::move(intent)).Forget();
}

void ToastService::Dispose() {
    if (_toastCanvas)
        Destroy(_toastCanvas->Node());
    Pool::ClearPool(_toastTemplate);
    Pool::ClearPool(_interactableToastTemplate);
}

void ToastService::SetToastCount(int count) {
    _toastCount = count;
    if (_toastCanvas)
        _toastCanvas->Node().SetActive(count > 0);
}

Task<> ToastService::Run(DefaultToastType type, Ref<ToastIntent> intent) {
    SetToastCount(_toastCount + 1);
    const Handle<ToastView> viewTemplate = type == DefaultToastType::Interactable
                                               ? Handle<ToastView>(_interactableToastTemplate)
                                               : _toastTemplate;
    const Handle<ToastView> view = Pool::Instantiate(viewTemplate, {_toastCanvas->Node()});
    const std::exception_ptr failure = co_await FailureOf(Show(view, std::move(intent)));
    // The view is returned and the count reduced even after a failure, so that the canvas does not stay
    // active.
    if (view)
        Pool::Destroy(view);
    SetToastCount(_toastCount - 1);
    if (failure)
        std::rethrow_exception(failure);
}

Task<> ToastService::Show(Handle<ToastView> view, Ref<ToastIntent> intent) {
    const auto isStopped = std::make_shared<bool>(false);
    view->Configure(intent, [isStopped] { *isStopped = true; });
    const std::pair key(intent->Message(), intent->Subject);
    const auto isReplaced = std::make_shared<bool>(false);
    if (const auto former = std::exchange(_visible[key], isReplaced))
        *former = true;
    for (const Handle<Tween>& tween : view->GetAll<Tween>())
        tween->Play();
    const double end = Clock::Time() + intent->ViewConfig->DurationInSeconds();
    co_await WaitUntil(
        [=] { return *isStopped || *isReplaced || !view || !intent->IsValid() || Clock::Time() >= end; });
    if (!view) // the service has been disposed of
        co_return;
    if (*isReplaced) {
        for (const Handle<Tween>& tween : view->GetAll<Tween>())
            tween->Rewind();
        co_return;
    }
    _visible.erase(key);
    view->Rewind();
    co_await Delay(HideDuration);
}

}
