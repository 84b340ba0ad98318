#pragma once

#include "engine/ui/ScrollArea.h"
#include "ui/lists/IRecycleListViewDelegate.h"

#include <deque>
#include <vector>

namespace Vostra::VXCore::Utils::UiUtils {

struct ViewedCellHelper {
    Engine::Handle<Engine::Rectangle> Cell;
    int Index = 0;
};

// A list of any length whose cells are all of one size: it makes as many as fit into its window, and moves
// those that leave it on one side to the other. It belongs on the object of its scroll area.
class ARecycleListView : public Engine::UiComponent {
public:
    // The scroll area's content. Its parent is the window, or as large.
    Engine::Handle<Engine::Rectangle> _contentRecTransform;
    // The list's own rectangle if there is none.
    Engine::Handle<Engine::Rectangle> _viewport;
    // Cells that are kept beyond each edge of the window.
    int _extraBorderCells = 0;
    // Whether a list that fits into its window can be pulled.
    bool _alwaysScroll = true;
    // Must be an IRecycleListViewDelegate. It may be none if code sets the delegate itself.
    Engine::Handle<Engine::Component> _component;
    bool _useRefresh = false;
    Engine::Event<void()> _onRefresh;
    Engine::Handle<IRecycleListViewDelegate> _listViewDelegate;

    // Makes the whole list anew, over two frames.
    void UpdateList(Engine::Callback<void()> onFinished = nullptr);

    // Has the cells in sight filled again.
    void RefreshVisibleElements();

    // From 0 to 1, as the scroll area counts: a vertical list begins at 1.
    void ScrollTo(float normalizedPosition);

    void ScrollToNormalizedPosition(float position) { ScrollTo(position); }

    float GetScrollNormalizedPosition() const;

    // Brings the cell to the middle of the window.
    void CenterInIndex(int index);

    // Until the list is built again.
    void HideContent() { _contentRecTransform->Node().SetActive(false); }

    void SaveListPosition() { _savedListPosition = ScrolledWay(); }

    void ScrollListToLastSavedPosition() { SetScrolledWay(_savedListPosition); }

    // Makes room for the cells that the delegate has got at the end. They appear when the list is scrolled.
    void GoToNextPage();

    // For lists that are pulled beyond their beginning, if they use that.
    void RegisterRefreshListener(const Engine::Callback<void()>& callback) { _onRefresh.Subscribe(callback); }

    void UnregisterRefreshListener(const Engine::Callback<void()>& callback) {
        _onRefresh.Unsubscribe(callback);
    }

    void OnCreated() override;

    void OnStarted() override { UpdateList(); }

    void OnFrame() override;
    void OnDestroyed() override;

protected:
    // What tells the two kinds of lists apart.
    struct Direction {
        int Axis;
        std::string_view Name;
        // Where it begins.
        std::string_view Edge;
        // Whether cells that come into sight are filled as refreshed ones.
        bool RefreshesWhileScrolling;
    };

    explicit ARecycleListView(const Direction& direction)
        : _direction(direction) {}

    // Destroys all cells.
    void ClearList();

private:
    virtual float PaddingBefore() const = 0;
    virtual float PaddingAfter() const = 0;
    // How far the list is to be pulled for a refresh, as a part of the window.
    virtual float RefreshPull() const = 0;
    // How long the content of a list is that would fit into this length.
    virtual float LengthOfShortContent(float length) const = 0;

    Engine::Routine Build(Engine::Callback<void()> onFinished);
    void TakeTemplate();
    void CreateCells();
    // Makes as many as the window needs, unless they are there already.
    void AddMissingCells();
    void ShowCell(int index, bool isRefresh);
    void ResizeContent();
    void OnScrolled(const Engine::Vector2&);
    void DropCellsOutside(int first, int last);

    float LengthOf(const Engine::Rectangle& rectangle) const { return rectangle.Size()[_direction.Axis]; }

    float WindowLength() const { return LengthOf(_viewport ? *_viewport : Rectangle()); }

    // From one cell to the next.
    float Step() const { return _cellTemplateLength + _distanceBetweenElements; }

    int CellsWithin(float length) const;
    // With those beyond its edges.
    int CellsInWindow() const;
    // How far the content's beginning has gone out of the window; negative if it is pulled into it.
    float ScrolledWay() const;
    void SetScrolledWay(float way);
    // Puts it at a distance from its parent's beginning, stretched across.
    void PlaceAlong(Engine::Rectangle& rectangle, float start, float length) const;

    const Direction _direction;
    Engine::Handle<Engine::ScrollArea> _scrollRect;
    Engine::Handle<Engine::Rectangle> _cellTemplate;
    int _listLength = 0;
    float _cellTemplateLength = 0;
    float _distanceBetweenElements = 10;
    // A pull counts only once the content has come to rest.
    bool _refreshLock = true;
    std::deque<Engine::Handle<Engine::Rectangle>> _unusedCells;
    std::vector<ViewedCellHelper> _usedCells;
    float _savedListPosition = 0;
};

}
