#pragma once

#include "foundation/values/SerializedValues.h"
#include "ui/toasts/ToastViewConfig.h"

namespace Quenlow::Zimbary::Gameplay::ToastSystem {

enum class DefaultToastType { Default, Error, Success, Interactable };

// The look of each kind of toast.
class DefaultToastConfigs : public Engine::DataAsset {
public:
    Utils::SerializedDictionary<DefaultToastType, Engine::Handle<ToastViewConfig>> _toastConfigs;

    const Utils::SerializedDictionary<DefaultToastType, Engine::Handle<ToastViewConfig>>& Configs() const {
        return _toastConfigs;
    }
};

}
