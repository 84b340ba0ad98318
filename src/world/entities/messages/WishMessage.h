/*
 * Carries the id of the wished item to the WishComponent of a customer; the id is a plain int,
 * without a separate empty state.
 */
#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// A customer wishes for another item.
class WishMessage final : public AEntityMessage {
public:
    WishMessage(EntityId subject, int wishedItem)
        : AEntityMessage(std::move(subject))
        , WishedItem(wishedItem) {}

    ComponentType GetComponentType() const override;

    const int WishedItem;
};

}
