#pragma once

#include "engine/graphics/Texture.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "things/thumbnails/ItemStage.h"
#include "ui/buttons/TweenButton.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Tech::ThumbnailGenerator {

// Global ids of items, both ends included.
struct ItemRange {
    int From = 0;
    int To = 0;
};

// A panel for whoever makes the items' icons: shows one after the other on a stage, and writes what the
// camera sees to PNG files.
class ThumbnailGeneratorController final : public Engine::Component {
public:
    using AItem = Gameplay::ItemSystem::AItem;
    using ItemList = Gameplay::ItemSystem::ItemList;

    Engine::Handle<ItemStage> _stage;
    std::vector<Engine::Handle<Gameplay::ItemSystem::ListOfItems>> _listsItems;
    // What the stage's camera draws into; as large as the icons.
    Engine::Ref<Engine::RenderTexture> _targetTexture;
    Engine::Handle<Tools::TweenButton> _takeSnapshot;
    Engine::Handle<Tools::TweenButton> _takeAllSnapshots;
    Engine::Handle<Tools::TweenButton> _takeSnapshotsFromRange;
    Engine::Handle<Tools::TweenButton> _resetPosition;
    ItemRange _itemRange;
    // While it is on, the camera is put in its place in every frame.
    Engine::Handle<Engine::Toggle> _autoUpdateToggle;
    // The items of the list, by their assets' names.
    Engine::Handle<Engine::DropDown> _itemsDropdown;
    // Keeps those whose names contain the text.
    Engine::Handle<Engine::TextField> _searchInput;

    // Where the item's icon is written.
    static std::string GetFileName(const AItem& item);

    void OnStarted() override;
    void OnFrame() override;

private:
    Engine::Task<> OnItemChange(int index, ItemList list);
    void OnTakeSnapshot(const AItem& item);
    Engine::Task<> OnTakeAllSnapshots();
    Engine::Task<> OnTakeSnapshotsFromRange();
    Engine::Task<> TakeInTurn(ItemList list, Engine::Handle<Tools::TweenButton> button);
    void OnResetPosition();
    void OnSearchInputChanged(const std::string& search);
    void ShowNames();
    // What the drop-down shows, or none.
    Engine::Ref<AItem> Chosen() const;

    ItemList _completeList;
    ItemList _selectedList;
    bool _autoUpdate = false;
};

}
