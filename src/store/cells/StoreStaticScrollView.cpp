#include "store/cells/StoreStaticScrollView.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

using namespace Engine;

namespace {

// In units per second.
constexpr float GlideSpeed = 4000;
// The gap in units that a glide leaves beside the section.
constexpr float EdgeDistance = 0.64f;

}

void StoreStaticScrollView::EnableNeededGroups(const std::vector<std::string>& groups) {
    for (const auto& [id, section] : StoreGroups)
        section->Node().SetActive(std::ranges::find(groups, id) != groups.end());
}

Handle<StoreCellView> StoreStaticScrollView::GetTemplate(const StoreCellData& data) {
    const Offering offer = data.OfferData();
    return offer ? _templates.For(*offer) : nullptr;
}

void StoreStaticScrollView::GenerateView() {
    for (const StoreCellData& data : DataSource())
        Log::Guard([&] { Add(data); }, this);
}

void StoreStaticScrollView::Add(const StoreCellData& data) {
    const Handle<StoreCellView> original = GetTemplate(data);
    const Handle<Engine::Rectangle>& section = StoreGroups.At(data.OfferGroup);
    if (!original)
        return;
    section->Node().SetActive(true);
    // A card that stays the same is kept, as a new one would be without its picture for a while.
    const auto isSame = [&](const Handle<StoreCellView>& view) { return view && view->Shows(data); };
    if (const auto same = std::ranges::find_if(_formerItems, isSame); same != _formerItems.end()) {
        (*same)->Node().SetSiblingIndex(section->Node().ChildCount());
        _items.push_back(*same);
        _formerItems.erase(same);
        return;
    }
    StoreCellView& view = Copy(*original, section->Node());
    _items.emplace_back(view);
    view.Init(data);
}

void StoreStaticScrollView::GoToGroup(const std::string& group, bool instant) {
    UpdateCanvases();
    const Engine::Rectangle& content = *_scrollRect->Content();
    const Engine::Rectangle& section = *StoreGroups.At(group);
    const float window = _scrollRect->Rectangle().Width();
    // No scrolling is needed if the whole content is visible.
    if (content.Width() <= window || !section.Node().IsActive())
        return;
    _glide.Stop();
    _scrollRect->StopMovement();
    const auto positionOf = [this](const Engine::Rectangle& rectangle) {
        return _scrollRect->Transform().ToLocal(rectangle.Position()).x;
    };
    const float offset = positionOf(content) - positionOf(section);
    Vector2 target(offset, content.AnchoredPosition().y);
    if (instant) {
        _scrollRect->Content()->SetAnchoredPosition(target);
        return;
    }
    const float leftmost = window - content.Width();
    // The content may be springing back from beyond its edge. That would end the glide, so move it inside
    // first.
    _scrollRect->Content()->SetAnchoredPosition(
        {std::clamp(content.AnchoredPosition().x, leftmost, 0.0f), target.y});
    target.x = std::max(std::min(offset + EdgeDistance, -EdgeDistance), leftmost);
    _glide = StartRoutine(GoToAnchoredPosition(target));
}

Routine StoreStaticScrollView::GoToAnchoredPosition(Vector2 target) {
    const Handle<Engine::Rectangle> content = _scrollRect->Content();
    Vector2 position = content->AnchoredPosition();
    const float travelTime = std::abs(std::abs(position.x) - std::abs(target.x)) / GlideSpeed;
    for (float elapsed = 0; elapsed < travelTime; elapsed += Clock::FrameDuration()) {
        position = Lerp(position, target, Clamp01(elapsed / travelTime));
        content->SetAnchoredPosition(position);
        co_await NextFrame();
        // The player drags the content.
        if (_scrollRect->IsDragging() || content->AnchoredPosition() != position)
            co_return;
    }
    content->SetAnchoredPosition(target);
}

}
