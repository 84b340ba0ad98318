#pragma once

#include "store/cells/StoreStaticScrollView.h"
#include "store/screens/StoreController.h"
#include "ui/components/ClosableView.h"
#include "ui/tabs/TabsController.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

// The store screen, with a tab for each section.
class StoreView final : public UI::ClosableView<ScreenFlow::ScreenBase, IStoreViewDelegate> {
public:
    Engine::Handle<ScrollView::StoreStaticScrollView> _scrollView;
    // In the order of the controller's groups. All tabs are authored as disabled.
    Engine::Handle<UI::Tabs::TabsController> _tabs;
    // Shown until the offers are loaded.
    Engine::Handle<Engine::SceneNode> _spinner;
    Engine::Handle<Engine::SceneNode> _emptyText;

    // Set while the screen is shown.
    Engine::Ref<StoreController> Controller;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;
    void OnDestroyed() override;

    // --- For its controller ---

    Engine::EventPort<void(int)>& OnTabChanged() override { return _onTabChanged; }

    void Initialize(const StoreCells& cellDataList, const std::vector<std::string>& enabledGroups,
        const std::vector<int>& enabledTabs) override;
    void Refresh(const StoreCells& newDataList) override;

    Engine::Handle<ScreenFlow::ScreenBase> GetScreenReference() override { return this; }

    void HideSpinner() override { _spinner->SetActive(false); }

    void GoToCurrencies(bool instant) override;

    void GoToGroup(const std::string& group, bool instant) override {
        _scrollView->GoToGroup(group, instant);
    }

private:
    Engine::Event<void(int)> _onTabChanged;
};

}
