/*
 * Stores the item id of the latest WishMessage and reports it through a getter and a change event.
 */
#pragma once

#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"
#include "world/entities/messages/WishMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// The id of the item that a customer wishes for.
class WishComponent final : public AEntityComponentOf<Messages::WishMessage> {
public:
    // No constructor takes a wish, so until the first message this returns what the observable
    // starts with.
    int WishedItem() const { return _wishedItem.Value(); }

    Engine::EventPort<void(const int&)>& OnWishedItemChanged() { return _wishedItem.Changed(); }

    void Execute(const Messages::WishMessage& message) override { _wishedItem.SetValue(message.WishedItem); }

private:
    Utils::ObservableValue<int> _wishedItem;
};

}
