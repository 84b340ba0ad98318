#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollArea.h"

#include <vector>

namespace Quenlow::Zimbary::Gameplay::UI {

// The part of DynamicScrollView that does not depend on the type of the items. It has a grid with an empty
// slot for each item, so that the content has its full size, and finds out which slots are visible.
class ADynamicScrollView : public Engine::UiComponent {
public:
    // The canvas along whose axes slots are compared with the viewport. If there is none, the nearest canvas
    // above is used.
    Engine::Handle<Engine::Canvas> _canvas;
    Engine::Handle<Engine::ScrollArea> _scrollRect;
    // The grid on the content of the scroll area.
    Engine::Handle<Engine::GridLayout> _gridLayout;
    // Whether cells are stretched over their slots.
    bool _canOverrideItemRectTransform = false;
    // The template of the slots. If there is none, slots are plain rectangles.
    Engine::Handle<Engine::Rectangle> _slotTemplate;
    // The number of slots that are created in one frame.
    int _maxSlotInstantiationsPerFrame = 10;
    // The number of cells beyond the viewport's edges that are also created, along x and y.
    Engine::Vector2 _itemBufferCount;

    // Takes effect once all slots are generated.
    void ScrollToBeginning() { RequestScroll(0); }

    // Takes effect once all slots are generated.
    void ScrollToEnd();

    // Removes the cells from all slots.
    virtual void DestroyAllItems() = 0;

    void OnStarted() override { Initialize(); }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

protected:
    void Initialize();
    // Creates or removes slots until there is one for each item. This takes several frames, and begins only
    // when the object is active.
    void GenerateSlots();
    void RequestScroll(int index);

    bool HasSlot(int index) const { return index < static_cast<int>(_slots.size()); }

    Engine::SceneNode& SlotAt(int index) const { return _slots[static_cast<std::size_t>(index)]->Node(); }

    // True from a change of the items until all slots are generated.
    bool _isGenerating = false;

private:
    virtual int ItemCount() const = 0;
    virtual Engine::Vector2 TemplateSize() const = 0;
    // Creates the cell in a slot, unless there is one.
    virtual void CreateItemAt(int index) = 0;
    // Removes the cell from a slot, if there is one.
    virtual void RemoveItemAt(int index) = 0;
    virtual void OnGenerated() = 0;

    Engine::Routine Generate();
    Engine::Routine ScrollOnceGenerated(int index);
    void AddSlots(int count);
    void RemoveSlots(int count);
    void SubscribeToScrolling();
    void UnsubscribeFromScrolling();
    void OnScrolled(const Engine::Vector2&);
    void UpdateVisibility();
    void ScrollToSlot(int index);

    std::vector<Engine::Handle<Engine::Rectangle>> _slots;
    bool _isInit = false;
    Engine::RoutineHandle _generateRoutine;
    Engine::RoutineHandle _scrollToRoutine;
    // The index to scroll to that was requested while the object was inactive, or -1.
    int _pendingScrollToIndex = -1;
};

}
