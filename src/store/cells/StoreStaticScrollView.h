#pragma once

#include "engine/ui/ScrollArea.h"
#include "store/cells/StoreCellTemplates.h"
#include "ui/lists/StaticScrollView.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// The offers of the store side by side, in sections that the view can scroll to. The content and the sections
// must be anchored at their left edges.
class StoreStaticScrollView final : public UI::StaticScrollView<StoreCellView, StoreCellData> {
public:
    Engine::Handle<Engine::ScrollArea> _scrollRect;
    StoreCellTemplates _templates;
    // The sections by the ids of the offer groups.
    Utils::SerializedDictionary<std::string, Engine::Handle<Engine::Rectangle>> StoreGroups;

    // Activates these sections and deactivates all others.
    void EnableNeededGroups(const std::vector<std::string>& groups);

    // Scrolls to a section. A new call or a drag by the player ends a running scroll.
    void GoToGroup(const std::string& group, bool instant);

    void SnapToCurrencies(bool instant) { GoToGroup("currencies_group", instant); }

protected:
    // Returns none for an offer that has ended.
    Engine::Handle<StoreCellView> GetTemplate(const StoreCellData& data) override;

    void GenerateView() override;

private:
    void Add(const StoreCellData& data);
    Engine::Routine GoToAnchoredPosition(Engine::Vector2 target);

    Engine::RoutineHandle _glide;
};

}
