#pragma once

#include "world/tags/Tag.h"

#include "engine/core/Callback.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// How a screen or popup of the store is opened.
struct StoreScreenData {
    // Where the player comes from.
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

    // The section that is seen first.
    enum class StoreScreenSession : int { Beginning, Currencies };

    StoreScreenData(StoreScreenOrigin origin, StoreScreenSession session, std::string offerId = {},
        Engine::Ref<TagSystem::Tag> contentPassTag = nullptr, Engine::Callback<void()> onPurchaseSuccess = {})
        : Session(session)
        , Origin(origin)
        , ContentPassTag(std::move(contentPassTag))
        , OfferId(std::move(offerId))
        , OnPurchaseSuccess(std::move(onPurchaseSuccess)) {}

    StoreScreenSession Session;
    StoreScreenOrigin Origin;
    // Only offers that have this pass are shown, if there is one.
    Engine::Ref<TagSystem::Tag> ContentPassTag;
    // Without a pass: only this offer is shown, unless it is empty.
    std::string OfferId;
    // After each purchase from the screen.
    Engine::Callback<void()> OnPurchaseSuccess;
};

}
