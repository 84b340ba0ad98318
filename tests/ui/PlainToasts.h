#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Widgets.h"
#include "ui/toasts/ToastService.h"

// Makes a toast service whose toasts only show their text.
class PlainToasts {
    using DefaultToastConfigs = Quenlow::Zimbary::Gameplay::ToastSystem::DefaultToastConfigs;
    using DefaultToastType = Quenlow::Zimbary::Gameplay::ToastSystem::DefaultToastType;
    using InteractableToastView = Quenlow::Zimbary::Gameplay::ToastSystem::InteractableToastView;
    using ToastService = Quenlow::Zimbary::Gameplay::ToastSystem::ToastService;
    using ToastView = Quenlow::Zimbary::Gameplay::ToastSystem::ToastView;
    using ToastViewConfig = Quenlow::Zimbary::Gameplay::ToastSystem::ToastViewConfig;

public:
    static Engine::Ref<ToastService> Make() {
        return Engine::Make<ToastService>(Engine::AssetOf(BuildLooks),
            Engine::TemplateOf<ToastView>(BuildToast),
            Engine::TemplateOf<InteractableToastView>(BuildInteractableToast),
            Engine::TemplateOf<Engine::Canvas>(BuildCanvas));
    }

private:
    static void BuildToast(Engine::SceneNode& root) {
        auto& view = root.Add<ToastView>();
        view._background = root.Add<Engine::UiImage>();
        view._icon = Engine::AddWidget<Engine::UiImage>(root, "Icon");
        view._showAnimation = root.Add<Engine::FadeTween>();
        view._messageText = Engine::AddWidget<Engine::UiText>(root, "Message");
    }

    static void BuildInteractableToast(Engine::SceneNode& root) { root.Add<InteractableToastView>(); }

    static void BuildCanvas(Engine::SceneNode& root) { root.Add<Engine::Canvas>(); }

    static void BuildLook(ToastViewConfig&) {}

    static void BuildLooks(DefaultToastConfigs& configs) {
        configs._toastConfigs = {{DefaultToastType::Default, Engine::AssetOf(BuildLook)},
            {DefaultToastType::Error, Engine::AssetOf(BuildLook)}};
    }
};
