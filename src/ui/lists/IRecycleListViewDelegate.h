#pragma once

#include "engine/ui/Rectangle.h"

namespace Vostra::VXCore::Utils::UiUtils {

// Provides the number and template of a recycling list's cells, and fills them. Cells are the rows of a
// vertical list or the columns of a horizontal one.
class IRecycleListViewDelegate {
public:
    virtual ~IRecycleListViewDelegate() = default;

    virtual int GetNumOfCells() = 0;

    // The template must be anchored to the edge at which the list begins, and stretched along it.
    virtual Engine::Handle<Engine::Rectangle> GetCellTemplate() = 0;

    // Called when a cell has left the viewport and will be reused.
    virtual void OnBeforeRemoveCell(Engine::Rectangle& cell, int index) = 0;

    virtual void OnBeforeDestroyViewableCell(Engine::Rectangle& cell, int index) = 0;

    virtual void OnListCreated() = 0;

    virtual void PopulateEachCell(Engine::Rectangle& cell, int index, bool isRefresh) = 0;

    // The gap between two cells.
    virtual float GetCellDistance() = 0;
};

}
