#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollArea.h"

#include <vector>

namespace Quenlow::Zimbary::Gameplay::UI {

// The half of DynamicScrollView that does not depend on what it shows: empty slots in a grid, one for each
// item, so that the content has its full size; and which of them are in sight.
class ADynamicScrollView : public Engine::UiComponent {
public:
    // In whose space slots are compared with the window; the first one above if there is none.
    Engine::Handle<Engine::Canvas> _canvas;
    Engine::Handle<Engine::ScrollArea> _scrollRect;
    // On the scroll area's content.
    Engine::Handle<Engine::GridLayout> _gridLayout;
    // Whether cells are stretched over their slots.
    bool _canOverrideItemRectTransform = false;
    // May be none for a plain rectangle.
    Engine::Handle<Engine::Rectangle> _slotTemplate;
    // New slots are spread over frames.
    int _maxSlotInstantiationsPerFrame = 10;
    // How many cells beyond the window's edges are kept filled, along x and y.
    Engine::Vector2 _itemBufferCount;

    // Scrolling waits until the list is generated.
    void ScrollToBeginning() { RequestScroll(0); }

    void ScrollToEnd();

    // Takes the cells out of all slots.
    virtual void DestroyAllItems() = 0;

    void OnStarted() override { Initialize(); }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

protected:
    void Initialize();
    // Brings the slots into line with the items, over some frames, or once the object is active.
    void GenerateSlots();
    void RequestScroll(int index);

    bool HasSlot(int index) const { return index < static_cast<int>(_slots.size()); }

    Engine::SceneNode& SlotAt(int index) const { return _slots[static_cast<std::size_t>(index)]->Node(); }

    // From the moment in which there are other items until all slots are there.
    bool _isGenerating = false;

private:
    virtual int ItemCount() const = 0;
    virtual Engine::Vector2 TemplateSize() const = 0;
    // Fills a slot, unless it is filled.
    virtual void CreateItemAt(int index) = 0;
    // Empties a slot, if it is filled.
    virtual void RemoveItemAt(int index) = 0;
    virtual void OnGenerated() = 0;

    Engine::Routine Generate();
    Engine::Routine ScrollOnceGenerated(int index);
    void AddSlots(int count);
    void RemoveSlots(int count);
    void Follow();
    void StopFollowing();
    void OnScrolled(const Engine::Vector2&);
    void UpdateVisibility();
    void ScrollToSlot(int index);
    Engine::Rectangle& Viewport() const;

    std::vector<Engine::Handle<Engine::Rectangle>> _slots;
    bool _isInit = false;
    Engine::RoutineHandle _generateRoutine;
    Engine::RoutineHandle _scrollToRoutine;
    // Asked for while the object was inactive; -1 for none.
    int _pendingScrollToIndex = -1;
};

}
