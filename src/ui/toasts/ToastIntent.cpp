#include "ui/toasts/ToastIntent.h"

namespace Quenlow::Zimbary::Gameplay::ToastSystem {

std::string ToastIntent::Message() const {
    try {
        return GetMessage({});
    } catch (const std::exception&) {
        return "";
    }
}

std::string ToastIntent::GetMessage(const std::vector<std::string>& formattingParameters) const {
    if (formattingParameters.empty())
        return _messageKey.Localize(_localizationArgs);
    std::vector<std::string> all;
    for (const std::vector<std::string>* parameters : {&_localizationArgs, &formattingParameters}) {
        for (const std::string& parameter : *parameters) {
            if (std::ranges::find(all, parameter) == all.end())
                all.push_back(parameter);
        }
    }
    return _messageKey.Localize(all);
}

}
