#pragma once

#include "engine/ui/ScrollArea.h"
#include "store/cells/StoreCellTemplates.h"
#include "ui/lists/StaticScrollView.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// The offers of the store side by side, in sections to which it can glide. The content and the sections are
// placed by their left edges.
class StoreStaticScrollView final : public UI::StaticScrollView<StoreCellView, StoreCellData> {
public:
    Engine::Handle<Engine::ScrollArea> _scrollRect;
    StoreCellTemplates _templates;
    // The sections by the ids of the catalogue's groups.
    Utils::SerializedDictionary<std::string, Engine::Handle<Engine::Rectangle>> StoreGroups;

    // Only these sections are there from now on.
    void EnableNeededGroups(const std::vector<std::string>& groups);

    // Shows a section. The newest way wins: also that of the player's finger.
    void GoToGroup(const std::string& group, bool instant);

    void SnapToCurrencies(bool instant) { GoToGroup("currencies_group", instant); }

protected:
    // None for an offer that has ended.
    Engine::Handle<StoreCellView> GetTemplate(const StoreCellData& data) override;

    void GenerateView() override;

private:
    void Add(const StoreCellData& data);
    Engine::Routine GoToAnchoredPosition(Engine::Vector2 target);

    Engine::RoutineHandle _glide;
};

}
