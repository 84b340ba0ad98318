#pragma once

#include "store/cells/StoreCellTemplates.h"
#include "store/screens/StoreController.h"
#include "ui/components/ClosableView.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// A popup that sells a product or all that contains a pass, opened from outside the store.
class ContextualStoreView final : public UI::ClosableView<ScreenFlow::PopupBase, IStoreViewDelegate> {
public:
    // The parent of the cards.
    Engine::Handle<Engine::SceneNode> _content;
    ScrollView::StoreCellTemplates _templates;

    // Set while the popup is shown.
    Engine::Ref<StoreController> Controller;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnDestroyed() override;

    // --- For its controller ---

    Engine::EventPort<void(int)>& OnTabChanged() override { return _onTabChanged; }

    void Initialize(
        const StoreCells& cellDataList, const std::vector<std::string>&, const std::vector<int>&) override {
        Refresh(cellDataList);
    }

    // Closes the popup if there are no offers.
    void Refresh(const StoreCells& newDataList) override;

    Engine::Handle<ScreenFlow::ScreenBase> GetScreenReference() override { return this; }

    void HideSpinner() override {}

    void GoToCurrencies(bool) override {}

    void GoToGroup(const std::string&, bool) override {}

private:
    Engine::Event<void(int)> _onTabChanged;
};

}
