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

// A list of any length whose cells all have the same size. It creates only as many cells as fit into the
// viewport, and reuses those that are scrolled out of it. It must be on the object of its scroll area.
class ARecycleListView : public Engine::UiComponent {
public:
    // The content of the scroll area. Its parent is the viewport, or has the same size.
    Engine::Handle<Engine::Rectangle> _contentRecTransform;
    // If there is none, the list's own rectangle is the viewport.
    Engine::Handle<Engine::Rectangle> _viewport;
    // The number of additional cells beyond each edge of the viewport.
    int _extraBorderCells = 0;
    // Whether a list that fits into the viewport can be dragged.
    bool _alwaysScroll = true;
    // Must be an IRecycleListViewDelegate. It may be none if code sets _listViewDelegate.
    Engine::Handle<Engine::Component> _component;
    bool _useRefresh = false;
    Engine::Event<void()> _onRefresh;
    Engine::Handle<IRecycleListViewDelegate> _listViewDelegate;

    // Rebuilds the whole list, which takes two frames.
    void UpdateList(Engine::Callback<void()> onFinished = nullptr);

    // Calls PopulateEachCell again for all cells in use.
    void RefreshVisibleElements();

    // Scrolls to a position from 0 to 1, as the scroll area counts: a vertical list begins at 1.
    void ScrollTo(float normalizedPosition);

    void ScrollToNormalizedPosition(float position) { ScrollTo(position); }

    float GetScrollNormalizedPosition() const;

    // Scrolls the cell to the middle of the viewport.
    void CenterInIndex(int index);

    // Hides the content until the list is rebuilt.
    void HideContent() { _contentRecTransform->Node().SetActive(false); }

    void SaveListPosition() { _savedListPosition = ScrolledDistance(); }

    void ScrollListToLastSavedPosition() { SetScrolledDistance(_savedListPosition); }

    // Extends the content for cells that the delegate has added at the end. They appear when the list is
    // scrolled.
    void GoToNextPage();

    // The callback runs when the list is pulled beyond its beginning, if _useRefresh is set.
    void RegisterRefreshListener(const Engine::Callback<void()>& callback) { _onRefresh.Subscribe(callback); }

    void UnregisterRefreshListener(const Engine::Callback<void()>& callback) {
        _onRefresh.Unsubscribe(callback);
    }

    void OnCreated() override;

    void OnStarted() override { UpdateList(); }

    void OnFrame() override;
    void OnDestroyed() override;

protected:
    // The differences between vertical and horizontal lists.
    struct Direction {
        int Axis;
        std::string_view Name;
        // The edge at which the list begins.
        std::string_view Edge;
        // Whether PopulateEachCell gets isRefresh for cells that are scrolled into the viewport.
        bool RefreshesWhileScrolling;
    };

    explicit ARecycleListView(const Direction& direction)
        : _direction(direction) {}

    // Destroys all cells.
    void ClearList();

private:
    virtual float PaddingBefore() const = 0;
    virtual float PaddingAfter() const = 0;
    // How far the list must be pulled for a refresh, as a fraction of the viewport.
    virtual float RefreshPull() const = 0;
    // The length of the content if the list would fit into the given length.
    virtual float LengthOfShortContent(float length) const = 0;

    Engine::Routine Build(Engine::Callback<void()> onFinished);
    void ReadTemplate();
    void CreateCells();
    // Creates cells until there are as many as the viewport needs.
    void AddMissingCells();
    void ShowCell(int index, bool isRefresh);
    void ResizeContent();
    void OnScrolled(const Engine::Vector2&);
    void ReleaseCellsOutside(int first, int last);

    float LengthOf(const Engine::Rectangle& rectangle) const { return rectangle.Size()[_direction.Axis]; }

    float ViewportLength() const { return LengthOf(_viewport ? *_viewport : Rectangle()); }

    // The distance from the beginning of one cell to that of the next.
    float Step() const { return _cellTemplateLength + _distanceBetweenElements; }

    int CellsWithin(float length) const;
    // Includes the additional cells beyond its edges.
    int CellsInViewport() const;
    // How far the content's beginning is scrolled out of the viewport; negative while the list is pulled.
    float ScrolledDistance() const;
    void SetScrolledDistance(float distance);
    // Places a rectangle at a distance from the beginning of its parent, and stretches it along the other
    // axis.
    void PlaceAlong(Engine::Rectangle& rectangle, float start, float length) const;

    const Direction _direction;
    Engine::Handle<Engine::ScrollArea> _scrollRect;
    Engine::Handle<Engine::Rectangle> _cellTemplate;
    int _listLength = 0;
    float _cellTemplateLength = 0;
    float _distanceBetweenElements = 10;
    // Set from a refresh until the content is back at its beginning, so that one pull causes one refresh.
    bool _refreshLock = true;
    std::deque<Engine::Handle<Engine::Rectangle>> _unusedCells;
    std::vector<ViewedCellHelper> _usedCells;
    float _savedListPosition = 0;
};

}
