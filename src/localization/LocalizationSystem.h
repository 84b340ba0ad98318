#pragma once

#include "localization/LocalizationKey.h"
#include "localization/LocalizationService.h"

namespace Quenlow::Zimbary::Localization {

// Turns localization keys into texts for the whole game. Its start-up step registers it once the texts are
// loaded.
class LocalizationSystem final : public Engine::Counted {
public:
    explicit LocalizationSystem(Engine::Ref<::QLCore::Localization::LocalizationService> inner)
        : _inner(std::move(inner)) {}

    // The key's text, with the parameters in place of {0}, {1} and so on. Throws FormatError if the
    // parameters do not fit the text. Without parameters the text is returned as it is, including its braces.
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
