#pragma once

#include "engine/graphics/Texture.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "things/thumbnails/ItemStage.h"
#include "ui/buttons/TweenButton.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Tech::ThumbnailGenerator {

// A range of global item ids, both ends included.
struct ItemRange {
    int From = 0;
    int To = 0;
};

// A development panel that makes the items' icons: it shows the items on a stage and writes the camera's
// picture to PNG files.
class ThumbnailGeneratorController final : public Engine::Component {
public:
    using AItem = Gameplay::ItemSystem::AItem;
    using ItemList = Gameplay::ItemSystem::ItemList;

    Engine::Handle<ItemStage> _stage;
    std::vector<Engine::Handle<Gameplay::ItemSystem::ListOfItems>> _listsItems;
    // The render target of the stage's camera, in the size of the icons.
    Engine::Ref<Engine::RenderTexture> _targetTexture;
    // Contains all controls. They are disabled while the stage is needed for pictures.
    Engine::Handle<Engine::CanvasGroup> _panel;
    Engine::Handle<Tools::TweenButton> _takeSnapshot;
    Engine::Handle<Tools::TweenButton> _takeAllSnapshots;
    Engine::Handle<Tools::TweenButton> _takeSnapshotsFromRange;
    Engine::Handle<Tools::TweenButton> _resetPosition;
    ItemRange _itemRange;
    // While it is on, the camera's place is reset in every frame.
    Engine::Handle<Engine::Toggle> _autoUpdateToggle;
    // The selected items by their assets' names.
    Engine::Handle<Engine::DropDown> _itemsDropdown;
    // Filters the list by a part of the items' names.
    Engine::Handle<Engine::TextField> _searchInput;

    // The path to which the item's icon is written.
    static std::string GetFileName(const AItem& item);

    void OnStarted() override;
    void OnFrame() override;

private:
    Engine::Task<> OnItemChange(int index, ItemList list);
    void OnTakeSnapshot(const AItem& item);
    Engine::Task<> OnTakeAllSnapshots();
    Engine::Task<> OnTakeSnapshotsFromRange();
    Engine::Task<> TakeSnapshots(ItemList list);
    void OnResetPosition();
    void OnSearchInputChanged(const std::string& search);
    void ShowNames();
    // The item chosen in the drop-down, or none.
    Engine::Ref<AItem> ChosenItem() const;

    ItemList _completeList;
    ItemList _selectedList;
    bool _autoUpdate = false;
};

}
