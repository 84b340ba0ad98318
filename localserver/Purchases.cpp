#include "localserver/Purchases.h"

#include "protocol/purchase.pb.h"

#include <algorithm>
#include <utility>

namespace LocalServer {

using namespace Protocol;

Purchases::Purchases(Rooms& rooms, const Shop& shop) {
    rooms.OnRequest<TryToPurchaseRequest, TryToPurchaseResponse>("pi",
        [&rooms, &shop](Player& player, const TryToPurchaseRequest& request,
            TryToPurchaseResponse& response) -> std::string {
            const std::optional<Offer> offer = shop.Find(request.offerid(), request.revision());
            if (!offer)
                return "UNKNOWN_OFFER";
            Profile& profile = rooms.Profiles().Of(player.UserId);
            if (std::ranges::any_of(offer->Items, [&](int item) { return profile.Items.contains(item); }))
                return "ALREADY_OWNED";
            if (profile.Gems < offer->Price)
                return "NOT_ENOUGH_MONEY";
            // Otherwise nobody would work for them.
            const bool isFree = offer->Price == 0;
            if (isFree && std::exchange(profile.FreeGemsDay, shop.Today()) == shop.Today())
                return "ALREADY_TAKEN_TODAY";
            profile.Gems += offer->Gems - offer->Price;
            for (const int item : offer->Items) {
                profile.Items[item] = 1;
                auto& entry = *response.add_items();
                entry.set_key(item);
                entry.set_value(1);
            }
            *response.mutable_wallet() = MoneyOf(profile.Gems, profile.Coins);
            *response.mutable_spent() = MoneyOf(offer->Price, 0);
            *response.mutable_received() = MoneyOf(offer->Gems, 0);
            return "";
        });
}

}
