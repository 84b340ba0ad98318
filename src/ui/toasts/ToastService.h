#pragma once

#include "engine/tasks/Disposable.h"
#include "engine/ui/Canvas.h"
#include "ui/toasts/DefaultToastConfigs.h"
#include "ui/toasts/ToastView.h"

namespace Quenlow::Zimbary::Gameplay::ToastSystem {

// Shows short messages over everything else. Each is shown for its own duration: there is no queue and no
// limit. A message that is shown again while it is still visible takes its own place, so that it is never
// seen twice.
class ToastService final : public Engine::Counted, public Engine::IDisposable {
public:
    ToastService(const DefaultToastConfigs& defaultToastConfigs, Engine::Handle<ToastView> toastTemplate,
        Engine::Handle<InteractableToastView> interactableToastTemplate,
        const Engine::Canvas& canvasTemplate);

    // Shows a message in the default look of its type. Throws KeyNotFoundError for a type without one.
    void ShowToast(DefaultToastType type, Localization::LocalizationKey messageKey,
        std::vector<std::string> localizedArgs = {});
    void ShowToast(DefaultToastType type, Engine::Handle<ToastViewConfig> config,
        Localization::LocalizationKey messageKey);
    void ShowToast(Engine::Ref<InteractableToastIntent> toastIntent);
    void ShowToast(DefaultToastType toastType, Engine::Ref<ToastIntent> intent);

    // The number of toasts that are shown. The canvas is active only while there are any.
    int ToastCount() const { return _toastCount; }

    void Dispose() override;

private:
    void SetToastCount(int count);
    Engine::Task<> Run(DefaultToastType type, Engine::Ref<ToastIntent> intent);
    Engine::Task<> Show(Engine::Handle<ToastView> view, Engine::Ref<ToastIntent> intent);

    const Engine::Handle<ToastView> _toastTemplate;
    const Engine::Handle<InteractableToastView> _interactableToastTemplate;
    const Utils::SerializedDictionary<DefaultToastType, Engine::Handle<ToastViewConfig>> _toastDefaultConfigs;
    const Engine::Handle<Engine::Canvas> _toastCanvas;
    int _toastCount = 0;
    // The messages and subjects of the visible toasts, without those that are disappearing. Setting a flag
    // removes its toast.
    std::map<std::pair<std::string, std::string>, std::shared_ptr<bool>> _visible;
};

}
