#pragma once

#include "localization/LocalizationKey.h"
#include "localization/LocalizationService.h"

namespace Quenlow::Zimbary::Localization {

// Turns keys into text for the whole game. Registered once the texts are there.
class LocalizationSystem final : public Engine::Counted {
public:
    explicit LocalizationSystem(Engine::Ref<::QLCore::Localization::LocalizationService> inner)
        : _inner(std::move(inner)) {}

    // The key's text, with the parameters in its places {0}, {1} and so on. Throws FormatError if they do not
    // fit. Without parameters the text stays as it is, braces too.
    template <Engine::HasText... Parameters>
    std::string Localize(const LocalizationKey& localizable, const Parameters&... parameters) const {
        if constexpr (sizeof...(Parameters) == 0)
            return Find(localizable);
        else
            return Engine::Format(Find(localizable), parameters...);
    }

    std::string Localize(
        const LocalizationKey& localizable, const std::vector<std::string>& parameters) const {
        return parameters.empty() ? Find(localizable) : Engine::FormatList(Find(localizable), parameters);
    }

private:
    std::string Find(const LocalizationKey& localizable) const {
        return _inner->TryGetLocalizedString(localizable.Key(), localizable.Fallback());
    }

    const Engine::Ref<::QLCore::Localization::LocalizationService> _inner;
};

template <class... Parameters>
std::string LocalizationKey::Localize(const Parameters&... parameters) const {
    return Gameplay::Utils::ServiceLocator::Get<LocalizationSystem>()->Localize(*this, parameters...);
}

}
