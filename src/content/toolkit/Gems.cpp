#include "content/toolkit/Gems.h"

#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/ui/UiText.h"
#include "store/screens/StoreButton.h"
#include "store/wallet/WalletView.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Store::ContentPassStore::StoreButton;
using Quenlow::Zimbary::Gameplay::UI::CurrencyIconReference;
using Quenlow::Zimbary::Gameplay::UI::WalletView;
using Quenlow::Zimbary::Gameplay::WalletSystem::Currency;

namespace {

constexpr int Side = 192;
// Supersampling: each pixel is the mean of Points × Points samples.
constexpr int Points = 4;

struct Facet {
    std::vector<Vector2> Corners; // in clockwise order
    Color32 Color;
};

// A cut gem seen from the side. Coordinates go from -1 to 1.
const std::vector<Facet>& Facets() {
    static const std::vector<Facet> facets = [] {
        const Vector2 left(-0.92f, 0.2f);
        const Vector2 innerLeft(-0.4f, 0.2f);
        const Vector2 innerRight(0.4f, 0.2f);
        const Vector2 right(0.92f, 0.2f);
        const Vector2 topLeft(-0.56f, 0.72f);
        const Vector2 top(0, 0.72f);
        const Vector2 topRight(0.56f, 0.72f);
        const Vector2 tip(0, -0.84f);
        return std::vector<Facet>{{{left, topLeft, innerLeft}, {92, 204, 206}},
            {{topLeft, top, innerLeft}, {170, 238, 228}}, {{top, innerRight, innerLeft}, {124, 220, 216}},
            {{top, topRight, innerRight}, {206, 250, 240}}, {{topRight, right, innerRight}, {82, 188, 196}},
            {{left, innerLeft, tip}, {44, 150, 170}}, {{innerLeft, innerRight, tip}, {74, 186, 196}},
            {{innerRight, right, tip}, {34, 124, 150}}};
    }();
    return facets;
}

bool Contains(const Facet& facet, const Vector2& point) {
    Vector2 from = facet.Corners.back();
    for (const Vector2& to : facet.Corners) {
        const Vector2 side = to - from;
        const Vector2 way = point - from;
        if (side.x * way.y - side.y * way.x > 0)
            return false;
        from = to;
    }
    return true;
}

Color ColorAt(const Vector2& point) {
    const auto facet =
        std::ranges::find_if(Facets(), [&](const Facet& candidate) { return Contains(candidate, point); });
    return facet == Facets().end() ? Color::Clear : Color(facet->Color);
}

Image DrawGemImage() {
    Image image(Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            Vector4 sum;
            for (int point = 0; point < Points * Points; ++point) {
                const Vector2 place = Vector2(x, y) + (Vector2(point % Points, point / Points) + 0.5f) /
                                                          static_cast<float>(Points);
                const Color color = ColorAt(Vector2(1, -1) * (place / (Side / 2.0f) - 1.0f));
                sum += Vector4(Vector3(color.R, color.G, color.B) * color.A, color.A);
            }
            if (sum.w > 0)
                image.At(x, y) =
                    Color(sum.x / sum.w, sum.y / sum.w, sum.z / sum.w, sum.w / (Points * Points));
        }
    }
    return image;
}

struct Gem {
    const Ref<Texture> Picture = Make<Texture>(DrawGemImage());
    const Ref<Sprite> AsSprite = Make<Sprite>(Picture);
};

}

Ref<Texture> DrawGem() {
    return Part<Gem>().Picture;
}

void BuildCurrencyIcons(CurrencyIconReference& icons) {
    icons._icons.Set(Currency::HardCurrency, Part<Gem>().AsSprite);
}

void RegisterGemInTexts() {
    Part<TextSprites>().Add("CustomSprites/font_sprite-custom", "font_sprite-hc", Part<Gem>().AsSprite);
}

UiImage& AddWallet(SceneNode& parent) {
    UiImage& plate = AddPlate(parent, "Wallet", Paper);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(190, 72));
    auto& gem = AddWidget<UiImage>(plate, "Gem");
    gem.SetSprite(AssetOf(BuildCurrencyIcons).GetOrDefault(Currency::HardCurrency));
    gem.Rectangle().Place({0, 0.5f}, Vector2(52), {42, 0});
    gem.SetTakesPointer(false);
    UiText& count = AddText(plate.Node(), "Count", "0", 34, Ink, Alignment::MiddleCenter);
    count.SetBold(true);
    count.Rectangle().Fill(68, 0, 16, 0);
    plate.Node().Add<WalletView>()._hardCurrency = count;
    auto& more = plate.Node().Add<StoreButton>();
    more._button = MakeTweenButton(plate.Node());
    more._origin =
        Quenlow::Zimbary::Gameplay::Store::ContentPassStore::StoreScreenData::StoreScreenOrigin::Wallet;
    return plate;
}

}
