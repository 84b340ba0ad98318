#pragma once

#include "ui/lists/FilterSwipeAtUiElement.h"
#include "ui/lists/RecycleVerticalListView.h"

namespace Vostra::VXCore::Utils::UiUtils::RecycleVerticalListView {

// Shows how a list is used whose rows hold scroll areas of their own. It belongs on the list's object.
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
        cell.GetInChildren<MultipleNestedScrollHelper::FilterSwipeAtUiElement>()->_scrollTarget =
            Get<Engine::ScrollArea>();
    }

    float GetCellDistance() override { return 10; }
};

}
