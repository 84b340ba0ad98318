#pragma once

#include "world/wallet/Money.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// What a job pays in. Its pay names one currency, even for an amount of 0; of several the first one counts.
inline WalletSystem::Currency PaidCurrency(const WalletSystem::Money& pay) {
    return pay.Count() > 0 ? pay.begin()->first : WalletSystem::Currency::SoftCurrency;
}

}
