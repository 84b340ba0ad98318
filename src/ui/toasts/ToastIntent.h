#pragma once

#include "localization/LocalizationKey.h"
#include "ui/toasts/ToastViewConfig.h"

namespace Quenlow::Zimbary::Gameplay::ToastSystem {

// The content of a toast.
class ToastIntent : public Engine::Counted {
public:
    ToastIntent(Engine::Handle<ToastViewConfig> viewConfig, Localization::LocalizationKey message,
        std::vector<std::string> localizationArgs = {})
        : ViewConfig(std::move(viewConfig))
        , _messageKey(std::move(message))
        , _localizationArgs(std::move(localizationArgs)) {}

    const Engine::Handle<ToastViewConfig> ViewConfig;

    // Whom or what the message is about, if its text doesn't tell. Two players may have the same nickname.
    std::string Subject;

    // Whether the message still holds. The toast disappears as soon as it doesn't.
    virtual bool IsValid() const { return true; }

    // The text in the user's language; empty if it cannot be formatted.
    std::string Message() const;

    // The text, formatted with the toast's own parameters followed by these. A parameter that occurs twice is
    // used once.
    std::string GetMessage(const std::vector<std::string>& formattingParameters) const;

private:
    Localization::LocalizationKey _messageKey;
    std::vector<std::string> _localizationArgs;
};

// A toast with a button. It may have a condition for the button's action, which decides how long it is valid.
class InteractableToastIntent final : public ToastIntent {
public:
    InteractableToastIntent(Engine::Handle<ToastViewConfig> viewConfig,
        Localization::LocalizationKey messageKey, std::vector<std::string> localizationArgs,
        Engine::Callback<void()> onToastActionPerformed, Engine::Callback<bool()> condition = {})
        : ToastIntent(std::move(viewConfig), std::move(messageKey), std::move(localizationArgs))
        , OnToastActionPerformed(std::move(onToastActionPerformed))
        , _condition(std::move(condition)) {}

    InteractableToastIntent(Engine::Handle<ToastViewConfig> viewConfig,
        Localization::LocalizationKey messageKey, Engine::Callback<void()> onToastActionPerformed,
        Engine::Callback<bool()> condition = {})
        : InteractableToastIntent(std::move(viewConfig), std::move(messageKey), {},
              std::move(onToastActionPerformed), std::move(condition)) {}

    const Engine::Callback<void()> OnToastActionPerformed;

    bool IsValid() const override { return !_condition || _condition(); }

private:
    const Engine::Callback<bool()> _condition;
};

}
