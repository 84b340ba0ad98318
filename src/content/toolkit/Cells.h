#pragma once

#include "engine/ui/ScrollArea.h"
#include "store/cells/ItemCellView.h"
#include "ui/components/CooldownView.h"

// The cells of lists from which the player picks.
namespace Content {

using Quenlow::Zimbary::Gameplay::ItemSystem::ItemCellView;
using Quenlow::Zimbary::Gameplay::ItemSystem::ItemScrollView;

// A cell with the item's picture and name, and a padlock while the player may not use it.
void BuildItemCell(Engine::SceneNode& root);

// Puts the padlock into a corner of any other cell.
Quenlow::Zimbary::Gameplay::UI::ItemCellAnimationView& AddPadlock(
    Engine::SceneNode& cell, const Engine::Vector2& corner);

// Fills the window with a grid of such cells: a list of clothes, houses, vehicles or whatever else.
ItemScrollView& AddItemList(Engine::ScrollArea& window, int columns, const Engine::Vector2& cellSize);

// A line that says how long the player has to wait for the next item, behind a text of the tables.
Quenlow::Zimbary::Gameplay::UI::CooldownView& AddCooldown(Engine::SceneNode& column, std::string textKey);

// Fills the window with a grid of cells of any kind.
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
