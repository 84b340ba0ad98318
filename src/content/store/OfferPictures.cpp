#include "content/store/OfferPictures.h"

#include "content/toolkit/Gems.h"
#include "content/toolkit/Look.h"
#include "engine/content/ContentMakers.h"
#include "engine/content/ContentStore.h"
#include "foundation/services/ServiceLocator.h"
#include "store/catalogue/DynamicStoreService.h"
#include "world/items/ItemService.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::ItemSystem::ItemList;
using Quenlow::Zimbary::Gameplay::ItemSystem::ItemService;
using Quenlow::Zimbary::Gameplay::Store::DynamicStoreService;
using Quenlow::Zimbary::Gameplay::Store::StoreCellConfiguration;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

constexpr std::size_t MostIcons = 3;
constexpr int IconSide = 192;

// The items of an offer. A pass counts as the items that it unlocks.
ItemList ItemsOf(const std::string& offerId) {
    std::vector<int> ids;
    for (const auto& item :
        *ServiceLocator::Get<DynamicStoreService>()->GetOfferById(offerId)->Product.Content.Items)
        ids.push_back(item.Id);
    return ServiceLocator::Get<ItemService>()->GetReferencedItemsRecursive(ids);
}

// Draws an icon, cropped to a disc of paper, into the picture.
void Paste(Image& picture, const Image& original, int left, int top) {
    constexpr float Radius = IconSide / 2.0f - 4;
    const Image icon = original.Scaled(IconSide, IconSide);
    for (int y = 0; y < IconSide; ++y) {
        for (int x = 0; x < IconSide; ++x) {
            const float distance = glm::length(Vector2(x, y) + 0.5f - IconSide / 2.0f);
            const Color color(icon.At(x, y));
            picture.At(left + x, top + y) =
                Lerp(Color(Paper), color.WithAlpha(1), color.A).WithAlpha(Clamp01(Radius + 0.5f - distance));
        }
    }
}

// Arranges two icons side by side, or three as a triangle.
Image Arrange(const std::vector<Image>& icons) {
    constexpr int Half = IconSide / 2;
    Image picture(2 * IconSide, 2 * IconSide);
    if (icons.size() == 2) {
        Paste(picture, icons[0], 0, Half);
        Paste(picture, icons[1], IconSide, Half);
        return picture;
    }
    Paste(picture, icons[0], Half, 0);
    Paste(picture, icons[1], 0, IconSide);
    Paste(picture, icons[2], IconSide, IconSide);
    return picture;
}

Task<Ref<Object>> TakeOfferPicture(std::string offer) {
    const ItemList items = ItemsOf(offer);
    if (items.empty())
        co_return Ref<Object>(DrawGem());
    std::vector<Image> icons;
    for (const auto& item : items) {
        if (icons.size() == MostIcons)
            break;
        if (!item->Icon().RuntimeKey().IsValid())
            continue;
        const Ref<Sprite> icon = co_await Part<ContentStore>().Load<Sprite>(item->Icon().RuntimeKey()).Result;
        icons.push_back(icon->Texture()->Pixels());
    }
    if (icons.empty())
        icons.emplace_back(1, 1);
    if (icons.size() == 1)
        co_return Ref<Object>(Make<Texture>(icons.front()));
    co_return Ref<Object>(
        Make<Texture>(co_await RunOnWorker([icons = std::move(icons)] { return Arrange(icons); })));
}

constexpr const char* Kind = "offer";

}

void AddOfferPicture(StoreCellConfiguration& card) {
    Part<ContentMakers>().Add(Kind, TakeOfferPicture);
    card._addressableIcon = fmt::format("{}:{}", Kind, card.OfferId()).c_str();
}

}
