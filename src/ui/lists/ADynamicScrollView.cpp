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
        : _rotation(Inverse(canvas.Rotation()))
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
    Vector3 ToCanvas(const Vector3& point) const { return _rotation * point / _scale; }

    Quaternion _rotation;
    Vector3 _scale;
};

// The ratio is 0 if the content has no length.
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
    SubscribeToScrolling();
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
        UnsubscribeFromScrolling();
}

void ADynamicScrollView::GenerateSlots() {
    if (!Node().IsActive())
        return;
    _generateRoutine.Stop();
    const bool hasChanged = !_slots.empty();
    _generateRoutine = StartRoutine(Generate());
    // The cells of a new list come at the end of the frame, when its owner has subscribed to them. Those of a
    // list that only changes must not wait, or else it would blink.
    if (hasChanged)
        UpdateVisibility();
}

Routine ADynamicScrollView::Generate() {
    UnsubscribeFromScrolling();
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
        // The layout must be complete before slots are compared with the viewport.
        co_await EndOfFrame();
        co_await EndOfFrame();
        UpdateVisibility();
    }
    // If a cell has started a new generation, this routine has been stopped and ends here.
    co_await CompletedTask();
    // OnGenerated may start a new generation, so the state is updated before it.
    _generateRoutine = {};
    _isGenerating = false;
    SubscribeToScrolling();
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

void ADynamicScrollView::SubscribeToScrolling() {
    UnsubscribeFromScrolling();
    _scrollRect->Scrolled().Subscribe(this, &ADynamicScrollView::OnScrolled);
}

void ADynamicScrollView::UnsubscribeFromScrolling() {
    _scrollRect->Scrolled().Unsubscribe(this, &ADynamicScrollView::OnScrolled);
}

void ADynamicScrollView::OnScrolled(const Vector2&) {
    UpdateVisibility();
}

void ADynamicScrollView::UpdateVisibility() {
    const CanvasSpace space(_canvas->Transform());
    const Vector2 buffer = _slots.empty() ? Vector2(0) : _gridLayout->CellSize() * _itemBufferCount;
    const Rect window = space.AreaOf(Rectangle());
    const Rect kept = Rect::Between(window.Min() - buffer, window.Max() + buffer);
    // Creating a cell may change the list, so the number of slots is checked each time.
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
    const Vector2 window = Rectangle().Size() * 0.5f;
    const Vector2 reach = content.Size() - window;
    const Vector2 place = Vector2(content.ToLocal(slot.Position())) + slot.Size() * 0.25f;
    // The slot is moved near the middle of the viewport, as far as the ends of the content allow.
    const float x = Clamp01(Ratio(place.x, reach.x));
    const float y = 1 - Clamp01(Ratio(place.y, -reach.y));
    _scrollRect->SetNormalizedPosition({Clamp01(x - Ratio(window.x, content.Width()) * (1 - x)),
        Clamp01(y + Ratio(window.y, content.Height()) * y)});
    UpdateVisibility();
}

}
