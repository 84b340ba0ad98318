#pragma once

#include "engine/ui/UiText.h"
#include "player/hand/HotBarActionData.h"
#include "player/hand/screens/FavoriteCellView.h"
#include "ui/screenflow/ScreenBase.h"
#include "ui/tabs/TabsController.h"
#include "world/items/ItemService.h"
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// A screen with all items of one kind, in tabs. A click uses an item; its star adds it to the hot bar or
// removes it. Favourites come first in each tab. They are only sorted when the tab opens, so that cells don't
// move while the player clicks.
class AFavoritesScreen : public ScreenFlow::ScreenBase {
public:
    Engine::Handle<FavoriteScrollView> _scrollView;
    Engine::Handle<UI::Tabs::TabsController> _tabsController;
    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Engine::UiText> _categoryTitle;
    // The filter of each tab, which also has its title. The screen opens with the first tab.
    std::vector<Engine::Ref<TagSystem::TagFilter>> _filters;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;

protected:
    using CellRef = FavoriteCellView::DataRef;

    virtual HotBarActionType Kind() const = 0;
    // In display order.
    virtual ItemSystem::ItemList Items() const = 0;
    // Uses the item. The player is known to have access to it.
    virtual void Use(const FavoriteCellData& cell) = 0;

    // The cells of all tabs; empty while the screen is hidden.
    const std::vector<CellRef>& Cells() const { return _cells; }

private:
    void OnTabChanged(int tab);
    void OnSelect(FavoriteCellView&, const CellRef& cell);
    void OnFavoriteClicked(FavoriteCellView&, const CellRef& cell);

    std::vector<CellRef> _cells;
};

}
