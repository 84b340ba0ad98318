/*
 * Feeds a vertical list with a fixed number of rows, and connects the scroll filter inside a row
 * to the list's scroll area, so that a drag on the row can be passed on to the list.
 */
#pragma once

#include "ui/lists/FilterSwipeAtUiElement.h"
#include "ui/lists/RecycleVerticalListView.h"

namespace Vostra::VXCore::Utils::UiUtils::RecycleVerticalListView {

// An example of a list whose rows contain scroll areas. It must be on the list's object.
class RecycleVerticalListViewExampleController final : public Engine::UiComponent,
                                                       public IRecycleVerticalListViewDelegate {
public:
    Engine::Handle<Engine::Rectangle> _cellTemplate;

    int GetNumOfCells() override { return 140; }

    Engine::Handle<Engine::Rectangle> GetCellTemplate() override { return _cellTemplate; }

    void OnBeforeRemoveCell(Engine::Rectangle&, int) override {}

    void OnBeforeDestroyViewableCell(Engine::Rectangle&, int) override {}

    void OnListCreated() override {}

    void PopulateEachCell(Engine::Rectangle& cell, int, bool) override {
        // The cell must contain a filter, since the result is used unchecked. The target is the
        // scroll area on this controller's own object.
        cell.GetInChildren<MultipleNestedScrollHelper::FilterSwipeAtUiElement>()->_scrollTarget =
            Get<Engine::ScrollArea>();
    }

    float GetCellDistance() override { return 10; }
};

}
