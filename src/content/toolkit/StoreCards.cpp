#include "content/toolkit/StoreCards.h"

#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView;
using Quenlow::Zimbary::Gameplay::UI::Thumbnails::RawImageThumbnailController;

namespace {

constexpr float Margin = 18;
constexpr float LowestCard = 660;

// Lower edges and heights of the card's parts, from the bottom up: button, price before a discount,
// description, title and picture.
constexpr float ButtonHeight = 74;
constexpr float OldPriceBase = Margin + ButtonHeight + 4;
constexpr float OldPriceHeight = 38;
constexpr float DescriptionBase = OldPriceBase + OldPriceHeight;
constexpr float DescriptionHeight = 62;
constexpr float TitleBase = DescriptionBase + DescriptionHeight;
constexpr float TitleHeight = 50;
constexpr float PictureBase = TitleBase + TitleHeight + 8;

struct CardLook {
    float Width;
    Color32 Paper;
    Color32 Button;
    const char* PriceKey;
};

// Places a part across the whole card, with its lower edge at this height.
void PlaceLine(Component& part, float base, float height) {
    auto& rectangle = part.Node().Require<Rectangle>();
    rectangle.SetPivot({0.5f, 0});
    rectangle.SetPlace({0, 0}, {1, 0}, {0, base}, {-2 * Margin, height});
}

// Adds a short text on a plate that is as wide as the text.
UiText& AddLabel(SceneNode& parent, std::string name, const Color32& color, const Vector2& corner) {
    UiImage& plate = AddPlate(parent, std::move(name), color);
    plate.Rectangle().SetPivot(corner);
    plate.Rectangle().Place(corner, {100, 48}, (Vector2(1) - 2.0f * corner) * 4.0f);
    auto& layout = plate.Node().Add<HorizontalLayout>();
    layout.SetPadding({18, 18, 8, 8});
    plate.Node().Add<ContentFitter>();
    return AddText(plate.Node(), "Text", "", 25, Paper, Alignment::MiddleCenter);
}

// Adds the price before a discount, struck through.
void AddOldPrice(SceneNode& card, StoreCellView& cell) {
    auto& row = AddWidget<HorizontalLayout>(card, "Old price");
    row.Rectangle().SetPivot({0.5f, 0});
    row.Rectangle().Place({0.5f, 0}, {100, OldPriceHeight}, {0, OldPriceBase});
    row.Node().Add<ContentFitter>();
    cell._fullPrice = AddText(row.Node(), "Text", "", 28, Faded, Alignment::MiddleCenter);
    cell._fullPrice->SetHasTags(true);
    auto& line = AddWidget<UiImage>(row, "Line");
    line.SetColor(Color(Warning));
    line.Node().Add<LayoutElement>().SetIgnoresLayout(true);
    line.Rectangle().SetPlace({0, 0.5f}, {1, 0.5f}, {}, {12, 3});
    cell._fullPriceObject = row.Node();
    cell._fullPriceObject->SetActive(false);
}

// Keeps the picture square and as large as its frame allows.
class SquareFrame final : public UiComponent {
public:
    Handle<Engine::Rectangle> _picture;

    void OnRectangleChanged() override {
        const Vector2 room = Rectangle().Size();
        _picture->SetSizeDelta(Vector2(std::min(room.x, room.y)));
    }
};

void AddPicture(SceneNode& card, StoreCellView& cell) {
    UiImage& hollow = AddPlate(card, "Hollow", Hollow);
    hollow.Rectangle().Fill(Margin, PictureBase, Margin, Margin);
    auto& picture = AddWidget<RawImage>(hollow, "Picture");
    hollow.Node().Add<SquareFrame>()._picture = picture.Rectangle();
    picture.SetColor(Color::Clear);
    cell._thumbnail = picture.Node().Add<RawImageThumbnailController>();
    cell._thumbnail->_thumbnailImage = picture;

    cell._discountPercent = AddLabel(hollow.Node(), "Discount", Leaf, {0, 1});
    cell._discountObject = cell._discountPercent->Node().Parent();
    UiText& countdown = AddLabel(hollow.Node(), "Countdown", Ink, {1, 0});
    cell._expiryObject = countdown.Node().Parent();
    cell._expiryCountdown = cell._expiryObject->Add<TimerViewController>();
    cell._expiryCountdown->_timerText = countdown;
    cell._expiryCountdown->_prefixText = Localized("StoreEndsIn");
    cell._discountObject->SetActive(false);
    cell._expiryObject->SetActive(false);
}

void BuildCard(SceneNode& root, const CardLook& look) {
    root.SetName("Offer");
    StyleAsPlate(root.Add<UiImage>(), look.Paper);
    auto& size = root.Add<LayoutElement>();
    size.SetPreferredSize(Vector2(look.Width, LowestCard));
    auto& cell = root.Add<StoreCellView>();
    cell._priceKey = {look.PriceKey, ""};
    cell._cellButton = MakeTweenButton(root);
    AddPicture(root, cell);

    cell._title = AddText(root, "Title", "", 34, Ink, Alignment::MiddleCenter);
    cell._title->SetBold(true);
    PlaceLine(*cell._title, TitleBase, TitleHeight);
    cell._description = AddText(root, "Description", "", 25, Faded, Alignment::UpperCenter);
    PlaceLine(*cell._description, DescriptionBase, DescriptionHeight);
    AddOldPrice(root, cell);
    UiImage& button = AddPlate(root, "Price", look.Button);
    PlaceLine(button, Margin, ButtonHeight);
    cell._buttonPrice = AddText(button.Node(), "Text", "", 36, Paper, Alignment::MiddleCenter);
    cell._buttonPrice->SetBold(true);
    cell._buttonPrice->SetHasTags(true);
    cell._buttonPrice->Rectangle().Fill();
}

constexpr Color32 Sunny(255, 232, 190);

template <bool IsSpecial>
void BuildSmallCard(SceneNode& root) {
    BuildCard(root, {430, IsSpecial ? Sunny : Paper, Clay, "StoreCardPrice"});
}

template <bool IsSpecial>
void BuildLargeCard(SceneNode& root) {
    BuildCard(root, {600, IsSpecial ? Sunny : Paper, Clay, "StoreCardPrice"});
}

void BuildFreeCard(SceneNode& root) {
    BuildCard(root, {430, Paper, Leaf, "StoreCardFree"});
}

Handle<StoreCellView> Card(BuildFunction build) {
    return TemplateOf<StoreCellView>(build);
}

}

StoreCellTemplates StoreCards() {
    const StoreCellTemplates::Variants small{
        {StoreCellTemplates::DEFAULT_OFFER_TAG, Card(BuildSmallCard<false>)},
        {StoreCellTemplates::SPECIAL_OFFER_TAG, Card(BuildSmallCard<true>)}};
    return {
        {{StoreCellTemplates::SMALL_SIZE_OFFER_TAG, small}, {StoreCellTemplates::CURRENCY_OFFER_TAG, small},
            {StoreCellTemplates::LARGE_SIZE_OFFER_TAG,
                {{StoreCellTemplates::DEFAULT_OFFER_TAG, Card(BuildLargeCard<false>)},
                    {StoreCellTemplates::SPECIAL_OFFER_TAG, Card(BuildLargeCard<true>)}}},
            {StoreCellTemplates::FREE_OFFER_TAG,
                {{StoreCellTemplates::DEFAULT_OFFER_TAG, Card(BuildFreeCard)}}}}};
}

}
