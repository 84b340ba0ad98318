/*
 * Feeds a horizontal list with a fixed number of columns that all keep the template's look,
 * because the callbacks for filling and removing cells do nothing.
 */
#pragma once

#include "ui/lists/RecycleHorizontalListView.h"

namespace Vostra::VXCore::Utils::UiUtils::RecycleHorizontalListView {

// A minimal delegate: all columns look like the template.
class RecycleHorizontalListViewExampleController final
    : public Engine::UiComponent,
      public RecycleHorizontalListView::IRecycleHorizontalListViewDelegate {
public:
    Engine::Handle<Engine::Rectangle> _cellTemplate;

    int GetNumOfCells() override { return 140; }

    Engine::Handle<Engine::Rectangle> GetCellTemplate() override { return _cellTemplate; }

    void PopulateEachCell(Engine::Rectangle&, int, bool) override {}

    void OnBeforeRemoveCell(Engine::Rectangle&, int) override {}

    void OnBeforeDestroyViewableCell(Engine::Rectangle&, int) override {}

    void OnListCreated() override {}

    // The 140 columns have 139 gaps between them, which take up 139 * 100 = 13,900 units.
    float GetCellDistance() override { return 100; }
};

}
