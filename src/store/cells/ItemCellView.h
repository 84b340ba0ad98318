#pragma once

#include "store/cells/BaseItemCellView.h"
#include "store/cells/ItemCellData.h"
#include "ui/lists/DynamicScrollView.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem {

class ItemCellView final : public UI::BaseItemCellView<ItemCellView, ItemCellData> {};

class ItemScrollView final : public UI::DynamicScrollView<ItemCellView, Engine::Ref<ItemCellData>> {};

}
