#include "things/thumbnails/ThumbnailGeneratorController.h"

#include "engine/core/Log.h"
#include "engine/device/Files.h"
#include "engine/values/Text.h"
#include "foundation/scene/DisabledScope.h"

#include <filesystem>

namespace Quenlow::Zimbary::Tech::ThumbnailGenerator {

using namespace Engine;

std::string ThumbnailGeneratorController::GetFileName(const AItem& item) {
    return DataFolder() + "/Game/Art/Thumbs/" + fmt::format("thumb-{:06}.png", item.Id());
}

void ThumbnailGeneratorController::OnStarted() {
    for (const auto& list : _listsItems)
        _completeList.insert(_completeList.end(), list->Items.begin(), list->Items.end());
    _selectedList = _completeList;
    ShowNames();

    _itemsDropdown->Changed().Subscribe(
        this, [this](int index) { OnItemChange(index, _selectedList).Forget(); });
    _searchInput->Changed().Subscribe(this, &ThumbnailGeneratorController::OnSearchInputChanged);
    _takeSnapshot->OnClick().Subscribe(this, [this] {
        if (const Ref<AItem> item = ChosenItem())
            TakeSnapshots({item}).Forget();
    });
    _takeAllSnapshots->OnClick().Subscribe(this, [this] { OnTakeAllSnapshots().Forget(); });
    _takeSnapshotsFromRange->OnClick().Subscribe(this, [this] { OnTakeSnapshotsFromRange().Forget(); });
    _resetPosition->OnClick().Subscribe(this, &ThumbnailGeneratorController::OnResetPosition);
    _autoUpdateToggle->Changed().Subscribe(this, [this](bool isOn) { _autoUpdate = isOn; });
    _autoUpdate = _autoUpdateToggle->Value();
    OnItemChange(_itemsDropdown->Value(), _selectedList).Forget();
}

void ThumbnailGeneratorController::OnFrame() {
    if (_autoUpdate && _panel->IsInteractable())
        OnResetPosition();
}

void ThumbnailGeneratorController::ShowNames() {
    std::vector<std::string> names;
    for (const Ref<AItem>& item : _selectedList)
        names.push_back(item->Name());
    _itemsDropdown->SetOptions(std::move(names));
}

Ref<ThumbnailGeneratorController::AItem> ThumbnailGeneratorController::ChosenItem() const {
    const auto index = static_cast<std::size_t>(_itemsDropdown->Value());
    return index < _selectedList.size() ? _selectedList[index] : nullptr;
}

Task<> ThumbnailGeneratorController::OnItemChange(int index, ItemList list) {
    if (static_cast<std::size_t>(index) < list.size())
        co_await _stage->Show(list[static_cast<std::size_t>(index)]);
}

void ThumbnailGeneratorController::OnTakeSnapshot(const AItem& item) {
    const std::string file = GetFileName(item);
    std::filesystem::create_directories(std::filesystem::path(file).parent_path());
    WriteFile(file, _targetTexture->ReadPixels().EncodePng());
}

Task<> ThumbnailGeneratorController::OnTakeAllSnapshots() {
    co_await TakeSnapshots(_selectedList);
}

Task<> ThumbnailGeneratorController::OnTakeSnapshotsFromRange() {
    const auto [from, to] = _itemRange;
    if (to < from)
        co_return;
    ItemList items;
    std::ranges::copy_if(_completeList, std::back_inserter(items),
        [&](const Ref<AItem>& item) { return item->Id() >= from && item->Id() <= to; });
    co_await TakeSnapshots(items);
}

// An item that fails or takes too long is skipped.
Task<> ThumbnailGeneratorController::TakeSnapshots(ItemList list) {
    constexpr double Timeout = 10;
    const Gameplay::Utils::DisabledScope disabled(*_panel);
    for (std::size_t i = 0; i < list.size() && !IsDestroyed(); ++i) {
        const Ref<AItem> item = list[i];
        Log::Info("Processing Item " + item->Name());
        try {
            const auto place = std::ranges::find(_selectedList, item);
            if (place != _selectedList.end())
                _itemsDropdown->SetValue(static_cast<int>(place - _selectedList.begin()), Notify::Nobody);
            co_await AttachToken(OnItemChange(static_cast<int>(i), list), CancelledAfter(Timeout));
            // The camera has to draw the item first.
            co_await Delay(0.1);
            OnTakeSnapshot(*item);
        } catch (const std::exception&) {
            Log::Error("Error]Processing Item " + item->Name());
        }
    }
}

void ThumbnailGeneratorController::OnResetPosition() {
    if (const Ref<AItem> item = ChosenItem())
        _stage->UpdateCamera(*item);
}

void ThumbnailGeneratorController::OnSearchInputChanged(const std::string& search) {
    const std::string wanted = ToLower(search);
    _selectedList.clear();
    std::ranges::copy_if(_completeList, std::back_inserter(_selectedList),
        [&](const Ref<AItem>& item) { return ToLower(item->Name()).find(wanted) != std::string::npos; });
    ShowNames();
}

}
