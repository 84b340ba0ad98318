#include "ui/lists/ADynamicScrollView.h"

#include "foundation/pools/Pool.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;
using Utils::Poolable::Pool;

namespace {

void BuildSlot(SceneNode& root) {
    root.SetName("_slotTemplate");
    root.Add<Rectangle>();
}

// Measures rectangles along the axes of a canvas, in its units.
class CanvasSpace {
public:
    explicit CanvasSpace(const Transform& canvas)
        : _turn(Inverse(canvas.Rotation()))
        , _scale(canvas.WorldScale()) {}

    Rect AreaOf(const Rectangle& rectangle) const {
        const std::array<Vector3, 4> corners = rectangle.WorldCorners();
        const Vector3 lowerLeft = ToCanvas(corners[0]);
        const Vector3 upperLeft = ToCanvas(corners[1]);
        const Vector3 upperRight = ToCanvas(corners[2]);
        const float height = Distance(lowerLeft, upperLeft);
        return {upperLeft.x, upperLeft.y - height, Distance(upperLeft, upperRight), height};
    }

private:
    Vector3 ToCanvas(const Vector3& point) const { return _turn * point / _scale; }

    Quaternion _turn;
    Vector3 _scale;
};

// Content without any length has no place to scroll to.
float Ratio(float part, float whole) {
    return whole == 0 ? 0 : part / whole;
}

}

void ADynamicScrollView::Initialize() {
    if (std::exchange(_isInit, true))
        return;
    if (!_canvas)
        _canvas = GetInParents<Canvas>();
    if (!_slotTemplate)
        _slotTemplate = TemplateOf<Engine::Rectangle>(BuildSlot);
    Follow();
}

void ADynamicScrollView::OnEnabled() {
    if (_isGenerating)
        GenerateSlots();
    if (_pendingScrollToIndex >= 0)
        _scrollToRoutine = StartRoutine(ScrollOnceGenerated(_pendingScrollToIndex));
}

void ADynamicScrollView::OnDisabled() {
    std::exchange(_generateRoutine, {}).Stop();
    std::exchange(_scrollToRoutine, {}).Stop();
}

void ADynamicScrollView::OnDestroyed() {
    OnDisabled();
    RemoveSlots(static_cast<int>(_slots.size()));
    DestroyAllItems();
    if (_scrollRect)
        StopFollowing();
}

void ADynamicScrollView::GenerateSlots() {
    if (!Node().IsActive())
        return;
    _generateRoutine.Stop();
    _generateRoutine = StartRoutine(Generate());
}

Routine ADynamicScrollView::Generate() {
    StopFollowing();
    const auto missing = [this] { return ItemCount() - static_cast<int>(_slots.size()); };
    if (missing() <= 0) {
        RemoveSlots(-missing());
        RebuildLayout(Rectangle());
        co_await EndOfFrame();
        UpdateVisibility();
    }
    while (missing() > 0 && _maxSlotInstantiationsPerFrame > 0) {
        AddSlots(std::min(missing(), _maxSlotInstantiationsPerFrame));
        RebuildLayout(Rectangle());
        // The layout settles before anything is measured.
        co_await EndOfFrame();
        co_await EndOfFrame();
        UpdateVisibility();
    }
    // If a cell has generated the list anew, this routine has been stopped and ends here.
    co_await CompletedTask();
    // OnGenerated may generate the list anew, so the state is up to date before it.
    _generateRoutine = {};
    _isGenerating = false;
    Follow();
    OnGenerated();
}

void ADynamicScrollView::AddSlots(int count) {
    const Vector2 size = TemplateSize();
    for (int i = 0; i < count; ++i) {
        const Handle<Engine::Rectangle> slot =
            Pool::Instantiate(_slotTemplate, {_scrollRect->Content()->Node()});
        slot->SetLocalPosition(Vector3(0));
        slot->SetLocalScale(Vector3(1));
        slot->SetLocalRotation({1, 0, 0, 0});
        slot->SetSize(size);
        _slots.push_back(slot);
    }
}

void ADynamicScrollView::RemoveSlots(int count) {
    for (int i = 0; i < count; ++i) {
        if (_slots.back())
            Pool::Destroy(_slots.back());
        _slots.pop_back();
    }
}

void ADynamicScrollView::Follow() {
    StopFollowing();
    _scrollRect->Scrolled().Subscribe(this, &ADynamicScrollView::OnScrolled);
}

void ADynamicScrollView::StopFollowing() {
    _scrollRect->Scrolled().Unsubscribe(this, &ADynamicScrollView::OnScrolled);
}

void ADynamicScrollView::OnScrolled(const Vector2&) {
    UpdateVisibility();
}

Engine::Rectangle& ADynamicScrollView::Viewport() const {
    return _scrollRect->Viewport() ? *_scrollRect->Viewport() : Rectangle();
}

void ADynamicScrollView::UpdateVisibility() {
    const CanvasSpace space(_canvas->Transform());
    const Vector2 buffer = _slots.empty() ? Vector2(0) : _gridLayout->CellSize() * _itemBufferCount;
    const Rect window = space.AreaOf(Viewport());
    const Rect kept = Rect::Between(window.Min() - buffer, window.Max() + buffer);
    // Cells may change the list while they are filled.
    for (int i = 0; HasSlot(i); ++i) {
        const Handle<Engine::Rectangle>& slot = _slots[static_cast<std::size_t>(i)];
        if (slot && space.AreaOf(*slot).Overlaps(kept))
            CreateItemAt(i);
        else
            RemoveItemAt(i);
    }
}

void ADynamicScrollView::ScrollToEnd() {
    RequestScroll(_isGenerating ? std::numeric_limits<int>::max() : static_cast<int>(_slots.size()) - 1);
}

void ADynamicScrollView::RequestScroll(int index) {
    if (!_isGenerating) {
        ScrollToSlot(index);
    } else if (Node().IsActive()) {
        _scrollToRoutine.Stop();
        _scrollToRoutine = StartRoutine(ScrollOnceGenerated(index));
    } else {
        _pendingScrollToIndex = index;
    }
}

Routine ADynamicScrollView::ScrollOnceGenerated(int index) {
    co_await WaitWhile([this] { return _isGenerating; });
    ScrollToSlot(index);
    _scrollToRoutine = {};
    _pendingScrollToIndex = -1;
}

void ADynamicScrollView::ScrollToSlot(int index) {
    if (_slots.empty())
        return;
    index = std::clamp(index, 0, static_cast<int>(_slots.size()) - 1);
    const Engine::Rectangle& slot = *_slots[static_cast<std::size_t>(index)];
    const Engine::Rectangle& content = *_scrollRect->Content();
    const Vector2 window = Viewport().Size() * 0.5f;
    const Vector2 reach = content.Size() - window;
    const Vector2 place = Vector2(content.ToLocal(slot.Position())) + slot.Size() * 0.25f;
    // The slot comes to lie near the window's middle, as far as the content's ends allow.
    const float x = Clamp01(Ratio(place.x, reach.x));
    const float y = 1 - Clamp01(Ratio(place.y, -reach.y));
    _scrollRect->SetNormalizedPosition({Clamp01(x - Ratio(window.x, content.Width()) * (1 - x)),
        Clamp01(y + Ratio(window.y, content.Height()) * y)});
    UpdateVisibility();
}

}
