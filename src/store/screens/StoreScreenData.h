#pragma once

#include "engine/core/Callback.h"
#include "world/tags/Tag.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// The arguments of a store screen or store popup.
struct StoreScreenData {
    enum class StoreScreenSession : int {
        Beginning,
        Currencies // the section with gems
    };

    // The place from which the player opened the store.
    enum class StoreScreenOrigin : int {
        Hud,
        ItemClick,
        TerrainClick,
        PrivateServerScreen,
        World,
        Wallet,
        RewardTrack,
        CantAffordPopup,
        HouseSelection,
        WhatsNew
    };

    explicit StoreScreenData(StoreScreenOrigin origin,
        StoreScreenSession session = StoreScreenSession::Beginning, std::string offerId = "",
        Engine::Ref<TagSystem::Tag> contentPassTag = nullptr, Engine::Callback<void()> onPurchaseSuccess = {})
        : Session(session)
        , Origin(origin)
        , ContentPassTag(std::move(contentPassTag))
        , OfferId(std::move(offerId))
        , OnPurchaseSuccess(std::move(onPurchaseSuccess)) {}

    StoreScreenSession Session;
    StoreScreenOrigin Origin;
    // If set, only offers with this tag's content pass are shown.
    Engine::Ref<TagSystem::Tag> ContentPassTag;
    // If not empty, only this offer is shown. Ignored if there is a tag.
    std::string OfferId;
    // Called after each purchase; may be none.
    Engine::Callback<void()> OnPurchaseSuccess;
};

}
