#pragma once

#include "ui/lists/ASwipeFilter.h"

namespace Vostra::VXCore::Utils::UiUtils::MultipleNestedScrollHelper {

// The filter for an element that is a scroll area itself. It cannot scroll while the outer scroll area gets
// the drag.
class FilterSwipeAtUiElement final : public ASwipeFilter {
public:
    void OnCreated() override { _thisScrollRect = Get<Engine::ScrollArea>(); }

private:
    void OnPassedOn() override {
        _initialHorizontal = _thisScrollRect->IsHorizontal();
        _initialVertical = _thisScrollRect->IsVertical();
        _thisScrollRect->SetHorizontal(false);
        _thisScrollRect->SetVertical(false);
    }

    void OnEnded() override {
        _thisScrollRect->SetHorizontal(_initialHorizontal);
        _thisScrollRect->SetVertical(_initialVertical);
    }

    Engine::Handle<Engine::ScrollArea> _thisScrollRect;
    bool _initialHorizontal = false;
    bool _initialVertical = false;
};

}
