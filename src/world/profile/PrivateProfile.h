/*
 * Keeps the inventory and the money in two observable values, each with its own event. The two are
 * set separately, so a handler of one event may still read the earlier state of the other.
 */
#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/profile/Inventory.h"
#include "world/wallet/Money.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// The private profile of the player: his items and his money, as received from the server.
class PrivateProfile final : public Engine::Counted {
public:
    // The type is written with its namespace because the method of the same name hides it inside
    // the class.
    const ProfileSystem::Inventory& Inventory() const { return _inventory.Value(); }

    // Takes the whole inventory by value and moves it in. Single items can't be changed through
    // this class, since the getter returns a const reference.
    void SetInventory(ProfileSystem::Inventory inventory) { _inventory.SetValue(std::move(inventory)); }

    const WalletSystem::Money& Wallet() const { return _wallet.Value(); }

    void SetWallet(WalletSystem::Money wallet) { _wallet.SetValue(std::move(wallet)); }

    Engine::EventPort<void(const ProfileSystem::Inventory&)>& InventoryChanged() {
        return _inventory.Changed();
    }

    Engine::EventPort<void(const WalletSystem::Money&)>& WalletChanged() { return _wallet.Changed(); }

private:
    Utils::ObservableValue<ProfileSystem::Inventory> _inventory;
    Utils::ObservableValue<WalletSystem::Money> _wallet;
};

}
