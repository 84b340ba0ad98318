#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/scene/DataAsset.h"
#include "foundation/values/SerializedValues.h"
#include "world/wallet/Money.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// The icons of the currencies, for screens that show rewards.
class CurrencyIconReference final : public Engine::DataAsset {
public:
    Utils::SerializedDictionary<WalletSystem::Currency, Engine::Ref<Engine::Sprite>> _icons;

    // None if the currency has no icon.
    Engine::Ref<Engine::Sprite> GetOrDefault(WalletSystem::Currency currency) const {
        return _icons.ValueOr(currency, nullptr);
    }
};

}
