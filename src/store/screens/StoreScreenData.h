#pragma once

#include "engine/core/Callback.h"
#include "world/tags/Tag.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// What a store screen or store popup is opened with.
struct StoreScreenData {
    enum class StoreScreenSession : int {
        Beginning,
        Currencies // at the offers of gems
    };

    // Where the player came from.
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
    // If there is one, only offers of its pass are shown.
    Engine::Ref<TagSystem::Tag> ContentPassTag;
    // If it is not empty, only this offer is shown, unless there is a tag.
    std::string OfferId;
    // Called after each purchase; may be none.
    Engine::Callback<void()> OnPurchaseSuccess;
};

}
