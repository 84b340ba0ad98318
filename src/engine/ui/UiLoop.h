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

    // In order of their making, which is that of their pictures too, among equals.
    void Add(Canvas& canvas);

    void Remove(Canvas& canvas) { std::erase(_canvases, &canvas); }

    void MarkForLayout(Rectangle& root) { _marked.emplace_back(root); }

    // Whether sizes change because the layout is being settled.
    bool IsArranging() const { return _isArranging; }

    // What is marked for drawing gets this number, up to the next time that a canvas is drawn. So a mark that
    // all above it share is found with one look, and none has to be taken away.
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
