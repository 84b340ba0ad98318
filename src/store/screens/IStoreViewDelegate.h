#pragma once

#include "store/cells/StoreCellData.h"
#include "ui/components/ClosableView.h"
#include "ui/screenflow/ScreenBase.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

using StoreCells = std::vector<ScrollView::StoreCellData>;

// The interface between a store screen or popup and its controller.
class IStoreViewDelegate : public UI::IClosableView {
public:
    // Raised when the player selects a tab.
    virtual Engine::EventPort<void(int index)>& OnTabChanged() = 0;

    // Shows the offers and enables the given sections and tabs.
    virtual void Initialize(const StoreCells& cellDataList, const std::vector<std::string>& enabledGroups,
        const std::vector<int>& enabledTabs) = 0;
    // Replaces the offers that are shown.
    virtual void Refresh(const StoreCells& newDataList) = 0;

    virtual Engine::Handle<ScreenFlow::ScreenBase> GetScreenReference() = 0;

    virtual void HideSpinner() = 0;
    virtual void GoToCurrencies(bool instant) = 0;
    virtual void GoToGroup(const std::string& group, bool instant) = 0;
};

}
