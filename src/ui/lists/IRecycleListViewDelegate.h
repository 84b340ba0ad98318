#pragma once

#include "engine/ui/Rectangle.h"

namespace Vostra::VXCore::Utils::UiUtils {

// Tells a recycling list what it shows, and fills its cells: the rows of a vertical list, the columns of a
// horizontal one.
class IRecycleListViewDelegate {
public:
    virtual ~IRecycleListViewDelegate() = default;

    virtual int GetNumOfCells() = 0;

    // Anchored to the edge at which the list begins, and stretched along it.
    virtual Engine::Handle<Engine::Rectangle> GetCellTemplate() = 0;

    // The cell has left the window and will be used again.
    virtual void OnBeforeRemoveCell(Engine::Rectangle& cell, int index) = 0;

    virtual void OnBeforeDestroyViewableCell(Engine::Rectangle& cell, int index) = 0;

    virtual void OnListCreated() = 0;

    virtual void PopulateEachCell(Engine::Rectangle& cell, int index, bool isRefresh) = 0;

    // The gap between neighbours.
    virtual float GetCellDistance() = 0;
};

}
