#pragma once

#include "engine/ui/UiText.h"
#include "player/hand/HotBarActionData.h"
#include "player/hand/screens/FavoriteCellView.h"
#include "ui/screenflow/ScreenBase.h"
#include "ui/tabs/TabsController.h"
#include "world/items/ItemService.h"
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// A screen with all items of one kind, in tabs. A click uses one; the star puts it on the hot bar or takes it
// off. Favourites come first in each tab; they are sorted when the tab opens, so that nothing moves under the
// player's finger.
class AFavoritesScreen : public ScreenFlow::ScreenBase {
public:
    Engine::Handle<FavoriteScrollView> _scrollView;
    Engine::Handle<UI::Tabs::TabsController> _tabsController;
    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Engine::UiText> _categoryTitle;
    // What each tab shows, and its title. The screen opens with the first.
    std::vector<Engine::Ref<TagSystem::TagFilter>> _filters;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

protected:
    using CellRef = FavoriteCellView::DataRef;

    virtual HotBarActionType Kind() const = 0;
    // In the order in which they are listed.
    virtual ItemSystem::ItemList Items() const = 0;
    // The player may use it.
    virtual void Use(const FavoriteCellData& cell) = 0;

    // While the screen is shown; of all tabs.
    const std::vector<CellRef>& Cells() const { return _cells; }

private:
    void OnTabChanged(int tab);
    void OnSelect(FavoriteCellView&, const CellRef& cell);
    void OnFavoriteClicked(FavoriteCellView&, const CellRef& cell);

    std::vector<CellRef> _cells;
};

}
