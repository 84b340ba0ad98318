/*
 * Builds portrait requests from a profile and hands a finished picture to those who wait for it. A
 * request takes the user id, the DNA and the items from the profile when it is created, then
 * collects receivers as handles. Empty handles stay in the list and are passed over when receivers
 * are counted or called.
 */
#include "world/profile/PlayerThumbRequest.h"

#include "engine/core/Log.h"

namespace Quenlow::Zimbary::Gameplay {

using namespace Engine;

namespace PlayerThumbGenerator {

bool PlayerThumbRequest::HasValidReceivers() const {
    // An empty list gives false, as does one in which every handle is empty.
    return std::ranges::any_of(_thumbReceivers, [](const auto& receiver) { return receiver != nullptr; });
}

void PlayerThumbRequest::BroadcastToReceivers(const Ref<Texture>& texture) const {
    // A receiver may add another one, so this walks a copy.
    const std::vector<Handle<IThumbReceiver>> receivers = _thumbReceivers;
    for (const Handle<IThumbReceiver>& receiver : receivers) {
        // Tested right before the call, since an earlier receiver in this walk may have ended this
        // one.
        if (!receiver)
            continue;
        // The try block is inside the loop, so that an exception ends one delivery and not the
        // walk.
        try {
            receiver->ReceiveThumb(_userId, texture);
        } catch (...) {
            Log::Info(MessageOf(std::current_exception()));
        }
    }
}

}

namespace ProfileSystem {

Ref<PlayerThumbGenerator::PlayerThumbRequest> ProfileExtensions::GetThumbRequest(
    const IUserProfile& profile, Handle<PlayerThumbGenerator::IThumbReceiver> receiver) {
    EquippedItemList items = profile.EquippedItems();
    // A profile may have no item list at all. An empty list stands in for it, because a request
    // without a list can't lead to a picture.
    if (!items)
        items = std::make_shared<const std::vector<int>>();
    // Neither the full body nor a gesture is asked for: false and -1.
    const auto request = Make<PlayerThumbGenerator::PlayerThumbRequest>(
        profile.UserId().ToString(), profile.Dna(), std::move(items), false, -1);
    request->AddThumbReceiver(std::move(receiver));
    return request;
}

}

}
