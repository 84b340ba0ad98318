#pragma once

#include "engine/ui/ScrollArea.h"
#include "store/cells/ItemCellView.h"
#include "ui/components/CooldownView.h"

// Cells and grids for the lists from which players pick items.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::ItemCellView;
using Quenlow::Zimbary::Gameplay::ItemSystem::ItemScrollView;

// A cell with the item's picture and name, and a padlock while the item is locked for the player.
void BuildItemCell(Engine::SceneNode& root);

// Adds the padlock to a corner of another kind of cell.
Quenlow::Zimbary::Gameplay::UI::ItemCellAnimationView& AddPadlock(
    Engine::SceneNode& cell, const Engine::Vector2& corner);

// Fills the scroll area with a grid of item cells.
ItemScrollView& AddItemList(Engine::ScrollArea& window, int columns, const Engine::Vector2& cellSize);

// Adds a line with the time until the player may have the next item, after a label with this text key.
Quenlow::Zimbary::Gameplay::UI::CooldownView& AddCooldown(Engine::SceneNode& column, std::string textKey);

// Fills the scroll area with a grid of cells of any kind.
template <class List, class Cell>
List& AddGrid(Engine::ScrollArea& window, Engine::BuildFunction buildCell, int columns,
    const Engine::Vector2& cellSize) {
    auto& grid = window.Content()->Node().Add<Engine::GridLayout>();
    grid.SetColumns(columns);
    grid.SetCellSize(cellSize);
    grid.SetSpacing(12);
    window.Content()->Node().Add<Engine::ContentFitter>().SetFits(false, true);
    auto& list = window.Node().Add<List>();
    list._scrollRect = window;
    list._gridLayout = grid;
    list._template = Engine::TemplateOf<Cell>(buildCell);
    list._canOverrideItemRectTransform = true;
    list._itemBufferCount = {0, 1};
    return list;
}

}
