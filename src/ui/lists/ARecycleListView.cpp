#include "ui/lists/ARecycleListView.h"

#include "engine/core/Log.h"
#include "engine/scene/Template.h"

namespace Vostra::VXCore::Utils::UiUtils {

using namespace Engine;

void ARecycleListView::OnCreated() {
    _scrollRect = Get<ScrollArea>();
    if (_component) {
        _listViewDelegate = _component.As<IRecycleListViewDelegate>();
        if (!_listViewDelegate)
            throw CastError(fmt::format("'{}' is no delegate of a list.", _component->Name()));
    } else if (!_listViewDelegate) {
        Log::Error(fmt::format("{}ListView must have a delegate to work!", _direction.Name), this);
    }
}

void ARecycleListView::OnDestroyed() {
    if (_scrollRect)
        _scrollRect->Scrolled().Unsubscribe(this, &ARecycleListView::OnScrolled);
    ClearList();
}

void ARecycleListView::UpdateList(Callback<void()> onFinished) {
    StartRoutine(Build(std::move(onFinished)));
}

Routine ARecycleListView::Build(Callback<void()> onFinished) {
    co_await EndOfFrame();
    ClearList();
    _contentRecTransform->Node().SetActive(true);
    _cellTemplate = nullptr;
    if (_listViewDelegate) {
        _listLength = _listViewDelegate->GetNumOfCells();
        if (_listLength < 0) {
            Log::Error("List length can not be less than 0!", this);
            co_return;
        }
        ReadTemplate();
    }
    CreateCells();
    _refreshLock = true;
    co_await EndOfFrame();
    if (_listViewDelegate)
        _listViewDelegate->OnListCreated();
    // Unsubscribed first, so that rebuilding the list does not subscribe twice.
    _scrollRect->Scrolled().Unsubscribe(this, &ARecycleListView::OnScrolled);
    _scrollRect->Scrolled().Subscribe(this, &ARecycleListView::OnScrolled);
    if (onFinished)
        onFinished();
}

void ARecycleListView::ReadTemplate() {
    _cellTemplate = _listViewDelegate->GetCellTemplate();
    _distanceBetweenElements = _listViewDelegate->GetCellDistance();
    if (!_cellTemplate)
        return;
    const bool isVertical = _direction.Axis == 1;
    const auto isNear = [](const Vector2& a, const Vector2& b) { return glm::dot(a - b, a - b) < 1e-10f; };
    if (!isNear(_cellTemplate->AnchorMin(), isVertical ? Vector2(0, 1) : Vector2(0, 0)) ||
        !isNear(_cellTemplate->AnchorMax(), isVertical ? Vector2(1, 1) : Vector2(0, 1)))
        Log::Error(fmt::format("CellPrefab Anchors must be Stretch {}!", _direction.Edge), this);
    _cellTemplateLength = _cellTemplate->SizeDelta()[_direction.Axis];
}

void ARecycleListView::CreateCells() {
    if (!_cellTemplate) {
        Log::Warning("No Cell Prefab set.", this);
        return;
    }
    AddMissingCells();
    ResizeContent();
    ScrollTo(_direction.Axis == 1 ? 1 : 0);
    const int shown = std::min(CellsInViewport(), _listLength);
    for (int i = 0; i < shown; ++i)
        ShowCell(i, false);
}

void ARecycleListView::AddMissingCells() {
    // One more cell, since the viewport may begin and end in the middle of a cell.
    const auto needed = static_cast<std::size_t>(CellsInViewport() + 1);
    while (_unusedCells.size() + _usedCells.size() < needed) {
        auto& cell = Copy(*_cellTemplate, _contentRecTransform->Node());
        cell.SetName(_cellTemplate->Name() + "[unused]");
        cell.Node().SetActive(false);
        _unusedCells.emplace_back(cell);
    }
}

void ARecycleListView::ShowCell(int index, bool isRefresh) {
    const Handle<Engine::Rectangle> cell = _unusedCells.front();
    _unusedCells.pop_front();
    cell->Node().SetActive(true);
    _usedCells.push_back({cell, index});
    cell->SetName(fmt::format("{}[{}]", _cellTemplate->Name(), index));
    _listViewDelegate->PopulateEachCell(*cell, index, isRefresh);
    PlaceAlong(*cell, PaddingBefore() + static_cast<float>(index) * Step(), _cellTemplateLength);
}

void ARecycleListView::ResizeContent() {
    const float available = LengthOf(Rectangle());
    const float needed = PaddingAfter() + Step() * static_cast<float>(_listLength) - _distanceBetweenElements;
    const float length = needed < available ? LengthOfShortContent(available) : needed + PaddingBefore();
    PlaceAlong(*_contentRecTransform, 0, length);
    if (_alwaysScroll)
        return;
    if (_direction.Axis == 1)
        _scrollRect->SetVertical(length > available);
    else
        _scrollRect->SetHorizontal(length > available);
}

void ARecycleListView::ClearList() {
    for (const ViewedCellHelper& used : std::exchange(_usedCells, {})) {
        if (!used.Cell)
            continue;
        if (_listViewDelegate)
            _listViewDelegate->OnBeforeDestroyViewableCell(*used.Cell, used.Index);
        Destroy(used.Cell->Node());
    }
    for (const Handle<Engine::Rectangle>& cell : std::exchange(_unusedCells, {})) {
        if (cell)
            Destroy(cell->Node());
    }
}

void ARecycleListView::OnScrolled(const Vector2&) {
    if (!_cellTemplate || !_listViewDelegate || Step() <= 0)
        return;
    const auto firstVisible = static_cast<int>(std::floor((ScrolledDistance() - PaddingBefore()) / Step()));
    const int first = std::max(std::max(firstVisible, 0) - _extraBorderCells, 0);
    const int last =
        first + std::min(CellsWithin(LengthOf(Rectangle())) + 2 * _extraBorderCells, _listLength - first);
    ReleaseCellsOutside(first, last);
    // The viewport may have grown.
    AddMissingCells();
    for (int index = first; index <= last && index < _listLength && !_unusedCells.empty(); ++index) {
        if (std::ranges::find(_usedCells, index, &ViewedCellHelper::Index) == _usedCells.end())
            ShowCell(index, _direction.RefreshesWhileScrolling);
    }
}

void ARecycleListView::ReleaseCellsOutside(int first, int last) {
    for (std::size_t i = 0; i < _usedCells.size();) {
        const ViewedCellHelper used = _usedCells[i];
        if (used.Index >= first && used.Index <= last) {
            ++i;
            continue;
        }
        _usedCells.erase(_usedCells.begin() + static_cast<std::ptrdiff_t>(i));
        _listViewDelegate->OnBeforeRemoveCell(*used.Cell, used.Index);
        used.Cell->Node().SetActive(false);
        _unusedCells.push_back(used.Cell);
    }
}

void ARecycleListView::RefreshVisibleElements() {
    for (const ViewedCellHelper& used : std::vector(_usedCells))
        _listViewDelegate->PopulateEachCell(*used.Cell, used.Index, true);
}

void ARecycleListView::ScrollTo(float normalizedPosition) {
    if (_direction.Axis == 1)
        _scrollRect->SetVerticalPosition(normalizedPosition);
    else
        _scrollRect->SetHorizontalPosition(normalizedPosition);
}

float ARecycleListView::GetScrollNormalizedPosition() const {
    return _scrollRect->NormalizedPosition()[_direction.Axis];
}

void ARecycleListView::CenterInIndex(int index) {
    if (_listLength <= 0)
        return;
    const float share = LengthOf(*_contentRecTransform) / static_cast<float>(_listLength);
    SetScrolledDistance(share * (static_cast<float>(index) + 0.5f) - ViewportLength() / 2);
}

void ARecycleListView::GoToNextPage() {
    SaveListPosition();
    _listLength = _listViewDelegate->GetNumOfCells();
    ResizeContent();
    ScrollListToLastSavedPosition();
}

void ARecycleListView::OnFrame() {
    if (!_useRefresh)
        return;
    const float pull = -ScrolledDistance();
    if (!_refreshLock && pull > 0) {
        if (pull / ViewportLength() <= RefreshPull())
            return;
        _refreshLock = true;
        _onRefresh.Raise();
    } else if (std::abs(pull) < 0.002f) {
        _refreshLock = false;
    }
}

int ARecycleListView::CellsInViewport() const {
    return CellsWithin(ViewportLength()) + 2 * _extraBorderCells;
}

int ARecycleListView::CellsWithin(float length) const {
    return Step() > 0 ? static_cast<int>(std::ceil(length / Step())) : 0;
}

float ARecycleListView::ScrolledDistance() const {
    return _direction.Axis == 1 ? _contentRecTransform->OffsetMax().y : -_contentRecTransform->OffsetMin().x;
}

void ARecycleListView::SetScrolledDistance(float distance) {
    Vector2 position = _contentRecTransform->AnchoredPosition();
    const float change = distance - ScrolledDistance();
    position[_direction.Axis] += _direction.Axis == 1 ? change : -change;
    _contentRecTransform->SetAnchoredPosition(position);
}

void ARecycleListView::PlaceAlong(Engine::Rectangle& rectangle, float start, float length) const {
    const Vector2& pivot = rectangle.Pivot();
    if (_direction.Axis == 1)
        rectangle.SetPlace({0, 1}, {1, 1}, {0, -start - length * (1 - pivot.y)}, {0, length});
    else
        rectangle.SetPlace({0, 0}, {0, 1}, {start + length * pivot.x, 0}, {length, 0});
}

}
