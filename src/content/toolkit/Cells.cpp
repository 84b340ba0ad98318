#include "content/toolkit/Cells.h"

#include "content/toolkit/Look.h"
#include "content/toolkit/Pictures.h"
#include "engine/core/Runtime.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::ItemSystem::ItemCellData;
using Quenlow::Zimbary::Gameplay::UI::CooldownView;
using Quenlow::Zimbary::Gameplay::UI::ItemCellAnimationView;
using Quenlow::Zimbary::Tools::TweenButton;
using ContentPassState = ItemCellData::ContentPassState;

namespace {

// Height of the item's name: two lines.
constexpr float NameHeight = 62;

// A padlock picture. Its colour tells how to unlock the item: clay for the store, ink for a pass.
template <Color32 Body>
struct Padlock {
    const Ref<Sprite> Picture =
        ToSprite(DrawIcon(std::array<RoundedRectangle, 5>{{{{0, 0}, {0.96f, 0.96f}, 0.96f, Paper},
            {{0, 0.16f}, {0.34f, 0.42f}, 0.34f, Body}, {{0, 0.16f}, {0.2f, 0.28f}, 0.2f, Paper},
            {{0, -0.2f}, {0.46f, 0.36f}, 0.1f, Body}, {{0, -0.18f}, {0.08f, 0.13f}, 0.08f, Paper}}}));
};

FadeTween& AddLock(SceneNode& cell, const Vector2& corner, std::string name, Ref<Sprite> picture) {
    auto& lock = AddWidget<UiImage>(cell, std::move(name));
    lock.Rectangle().Place(corner, Vector2(44), (Vector2(0.5f) - corner) * 50.0f);
    lock.SetSprite(std::move(picture));
    lock.SetColor(Color::White.WithAlpha(0));
    lock.SetTakesPointer(false);
    auto& appearing = lock.Node().Add<FadeTween>();
    appearing._from = 0;
    appearing._to = 1;
    appearing._duration = 0.15f;
    return appearing;
}

// Keeps the item's name below its picture, or centred in the cell until the picture is loaded.
class PictureName final : public Component {
public:
    Handle<UiImage> _picture;

    void OnCreated() override { Place(); }

    void OnFrame() override {
        if (_hasPicture != (_picture->Sprite() != nullptr))
            Place();
    }

private:
    void Place() {
        _hasPicture = _picture->Sprite() != nullptr;
        Get<UiText>()->Rectangle().SetPlace({0, 0}, {1, _hasPicture ? 0.0f : 1.0f},
            {0, _hasPicture ? NameHeight / 2 + 4 : 0}, {-20, _hasPicture ? NameHeight : -16});
    }

    bool _hasPicture = false;
};

void ShowName(ItemCellView& cell, const Ref<ItemCellData>& data) {
    cell.Node().FindDescendant("Name")->Get<UiText>()->SetText(data->Item->NameLocalizationKey().Localize());
}

}

void BuildItemCell(SceneNode& root) {
    root.SetName("Item");
    StyleAsPlate(root.Add<UiImage>(), Paper);
    auto& thumbnail = AddThumbnail(root);
    thumbnail._thumbnailImage->Rectangle().Fill(10, NameHeight + 8, 10, 8);
    UiText& name = AddText(root, "Name", "", 25, Ink, Alignment::MiddleCenter);
    name.Node().Add<PictureName>()._picture = thumbnail._thumbnailImage;

    auto& cell = root.Add<ItemCellView>();
    cell._button = MakeTweenButton(root);
    SetSelectionColors(*cell._button, Paper, {240, 190, 160});
    cell._thumbnail = thumbnail;
    cell._animationView = AddPadlock(root, {1, 1});
}

ItemCellAnimationView& AddPadlock(SceneNode& cell, const Vector2& corner) {
    auto& view = cell.Add<ItemCellAnimationView>();
    auto& signs = view._stateAnimations;
    signs.Set(ContentPassState::Locked, AddLock(cell, corner, "PassLock", Part<Padlock<Ink>>().Picture));
    signs.Set(
        ContentPassState::LockedPack, AddLock(cell, corner, "StoreLock", Part<Padlock<Clay>>().Picture));
    return view;
}

ItemScrollView& AddItemList(ScrollArea& window, int columns, const Vector2& cellSize) {
    auto& list = AddGrid<ItemScrollView, ItemCellView>(window, BuildItemCell, columns, cellSize);
    list.OnCreateItem().Subscribe(ShowName);
    return list;
}

CooldownView& AddCooldown(SceneNode& column, std::string textKey) {
    auto& row = AddWidget<HorizontalLayout>(column, "Cooldown");
    row.SetSpacing(12);
    row.SetChildAlignment(Alignment::MiddleCenter);
    SetLocalizedText(AddText(row.Node(), "Text", "", 26, Faded), std::move(textKey));
    auto& cooldown = row.Node().Add<CooldownView>();
    cooldown._text = AddText(row.Node(), "Time", "", 26, Clay);
    cooldown._text->SetBold(true);
    return cooldown;
}

}
