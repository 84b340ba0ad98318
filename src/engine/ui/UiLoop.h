#pragma once

#include "engine/core/Runtime.h"
#include "engine/ui/Canvas.h"

namespace Engine {

// Updates the canvases in each frame: first the layout where it was marked, then the pictures, which it
// passes to Graphics. Part<UiLoop>().
class UiLoop {
public:
    UiLoop();

    // Updates the layout of everything that was marked, at once.
    void UpdateLayout();

    // Updates the layout of a rectangle and all below it, marked or not.
    void Arrange(Rectangle& rectangle);

    // The number of marked trees whose layout was updated so far.
    int LayoutsDone() const { return _layoutsDone; }

    // --- For canvases and rectangles ---

    const std::vector<Canvas*>& Canvases() const { return _canvases; }

    // The canvases are kept in the order in which they were made. In this order, those with equal sort orders
    // are drawn.
    void Add(Canvas& canvas);

    void Remove(Canvas& canvas) { std::erase(_canvases, &canvas); }

    void MarkForLayout(Rectangle& root) { _marked.emplace_back(root); }

    // Whether the layout is being updated, so that sizes change because of that.
    bool IsArranging() const { return _isArranging; }

    // The number that rectangles get when they are marked for drawing. It grows whenever a canvas is drawn.
    // So marks never have to be cleared, and marking can stop at the first parent that already has the
    // present number.
    unsigned Mark() const { return _mark; }

    void BeginNextMark() { ++_mark; }

private:
    void Update();

    std::vector<Canvas*> _canvases;
    std::vector<Handle<Rectangle>> _marked;
    unsigned _mark = 1;
    int _layoutsDone = 0;
    bool _isArranging = false;
    const PhaseWork _updating{Phase::Layout, [this] { Update(); }};
};

}
