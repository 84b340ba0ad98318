#pragma once

#include "world/wallet/Money.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// The currency in which a job pays. The pay lists its currency even for an amount of 0; of several, the first
// one counts.
inline WalletSystem::Currency PaidCurrency(const WalletSystem::Money& pay) {
    return pay.Count() > 0 ? pay.begin()->first : WalletSystem::Currency::SoftCurrency;
}

}
