#pragma once

#include "engine/ui/UiText.h"
#include "store/cells/BaseItemCellView.h"
#include "store/cells/ItemCellData.h"
#include "ui/lists/DynamicScrollView.h"
#include "world/items/AudioItem.h"

// The cells of the music screen.
namespace Quenlow::Zimbary::Gameplay::UI::Music {

using TrackCell = Engine::Ref<ItemSystem::ItemCellData>;

// A track to choose.
class MusicCellView final : public BaseItemCellView<MusicCellView, ItemSystem::ItemCellData> {
public:
    Engine::Handle<Engine::UiText> _title;

    void Init(const TrackCell& item) override {
        BaseItemCellView::Init(item);
        _title->SetText(item->Item->NameLocalizationKey().Localize());
    }
};

class MusicDynamicScrollView final : public DynamicScrollView<MusicCellView, TrackCell> {};

// Shows the current track. A tap stops it.
class CurrentMusicCellView final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _title;
    Engine::Handle<Tools::TweenButton> _button;

    Engine::EventPort<void()>& OnClick() { return _button->OnClick(); }

    void Show(const ItemSystem::AItem& track) {
        _title->SetText(track.NameLocalizationKey().Localize());
        Node().SetActive(true);
    }

    void Hide() { Node().SetActive(false); }
};

}
