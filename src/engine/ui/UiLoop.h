#pragma once

#include "engine/core/Runtime.h"
#include "engine/ui/Canvas.h"

namespace Engine {

// Keeps the canvases of the running engine up to date: Part<UiLoop>(). In each frame it settles the layout of
// what was marked, and hands over what the canvases show.
class UiLoop {
public:
    UiLoop();

    // Settles the layout of everything that was marked, now.
    void UpdateLayout();

    // The same for a rectangle and all below it, marked or not.
    void Arrange(Rectangle& rectangle);

    // How often a marked tree has been arranged so far.
    int LayoutsDone() const { return _layoutsDone; }

    // --- For canvases and rectangles ---

    const std::vector<Canvas*>& Canvases() const { return _canvases; }

    // In the order in which they were made, in which canvases of equal order are also drawn.
    void Add(Canvas& canvas);

    void Remove(Canvas& canvas) { std::erase(_canvases, &canvas); }

    void MarkForLayout(Rectangle& root) { _marked.emplace_back(root); }

    // Whether sizes change because the layout is being settled.
    bool IsArranging() const { return _isArranging; }

    // The number that rectangles get when they are marked for drawing. It grows whenever a canvas is drawn,
    // so marks never have to be cleared, and marking can stop at the first parent that already has the
    // present number.
    unsigned Mark() const { return _mark; }

    void BeginNextMark() { ++_mark; }

private:
    void Show();

    std::vector<Canvas*> _canvases;
    std::vector<Handle<Rectangle>> _marked;
    unsigned _mark = 1;
    int _layoutsDone = 0;
    bool _isArranging = false;
    const PhaseWork _showing{Phase::Layout, [this] { Show(); }};
};

}
