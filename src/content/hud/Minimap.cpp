#include "content/hud/Minimap.h"

#include "content/Colors.h"
#include "content/houses/Street.h"
#include "content/hud/Columns.h"
#include "content/hud/MapPicture.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Pictures.h"
#include "content/toolkit/Signs.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/ui/Mask.h"
#include "hud/minimap/MinimapScreen.h"
#include "hud/minimap/MinimapWidgetView.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Minimap;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

// Sides of the map's picture and of the minimap, which shows a part of it, in canvas units.
constexpr float MapSide = 1020;
constexpr float WidgetSide = 280;
constexpr float FullScale = 1.5f;
// The side of a player's dot on the map.
constexpr float DotSize = 24;
constexpr int MostPlayers = 40;
constexpr int MostEnemies = 20;
constexpr int MostDeliverySpots = 12;
constexpr int MostQuests = 4;

// White icons with a dark rim, which stand out on any background and can be tinted.
struct Signs {
    static Ref<Sprite> Rimmed(std::initializer_list<RoundedRectangle> shape, float rim) {
        std::vector<RoundedRectangle> rimmed;
        for (RoundedRectangle part : shape) {
            part.HalfSize += rim;
            part.Radius += rim;
            part.Color = Ink;
            rimmed.push_back(part);
        }
        rimmed.insert(rimmed.end(), shape);
        return ToSprite(DrawIcon(rimmed));
    }

    const Ref<Sprite> Dot = Rimmed({{{0, 0}, Vector2(0.7f), 0.7f, White}}, 0.2f);
    const Ref<Sprite> Parcel = Rimmed({{{0, 0}, Vector2(0.6f), 0.12f, White}}, 0.18f);
    const Ref<Sprite> Arrow = ToSprite(DrawArrow(White, Ink));

    static constexpr Color32 White{255, 255, 255};
};

Vector2 ToMap(const Vector3& place) {
    return (Vector2(place.x, place.z) - MapArea.Center()) * (MapSide / MapArea.Width);
}

UiImage& AddSign(SceneNode& map, const char* name, const Ref<Sprite>& sprite, float size) {
    auto& sign = AddWidget<UiImage>(map, name);
    sign.Rectangle().Place({0.5f, 0.5f}, Vector2(size));
    sign.SetSprite(sprite);
    sign.SetTakesPointer(false);
    return sign;
}

// Adds a pool of hidden icons.
std::vector<Handle<UiImage>> AddSigns(
    SceneNode& map, const char* name, const Ref<Sprite>& sprite, float size, int count) {
    std::vector<Handle<UiImage>> signs;
    for (int i = 0; i < count; ++i) {
        signs.emplace_back(AddSign(map, name, sprite, size));
        signs.back()->Node().SetActive(false);
    }
    return signs;
}

// Makes the plate behind a name as long as the name, and hides it together with the name.
class NamePlate final : public Component {
public:
    // A plate of this height has semicircular ends. It is scaled down to the height of the letters.
    static constexpr float FullHeight = 48;
    static constexpr float Height = 26;
    static constexpr float Scale = Height / FullHeight;
    // The usual offset.
    static constexpr Vector2 Below{0, -(DotSize + Height) / 2 - 1};

    Handle<UiImage> _plate;

    float Width() const { return _plate->Rectangle().Size().x * Scale; }

    // From the middle of the player's dot to that of the name.
    const Vector2& Offset() const { return _offset; }

    void MoveTo(const Vector2& offset) {
        _offset = offset;
        for (Rectangle* const part : {&Get<UiText>()->Rectangle(), &_plate->Rectangle()})
            part->SetAnchoredPosition(offset);
    }

    void OnEnabled() override { _plate->SetEnabled(true); }

    void OnDisabled() override {
        if (_plate)
            _plate->SetEnabled(false);
    }

    void OnFrame() override {
        const float width = Get<UiText>()->MeasureLayout(0)->Preferred;
        _plate->Rectangle().SetSizeDelta({width > 0 ? (width + 16) / Scale : 0, FullHeight});
    }

private:
    Vector2 _offset = Below;
};

// Keeps the names of players who stand close together readable: a name that would cover another one, or a
// dot, moves to another side of its own dot.
class NamesApart final : public Component {
public:
    std::vector<Handle<RemotePlayerIconView>> _players;

    void OnFrame() override {
        std::vector<Rect> taken;
        for (const Handle<RemotePlayerIconView>& player : _players) {
            if (player->Node().IsActive())
                taken.push_back(Around(DotOf(*player), Vector2(DotSize)));
        }
        for (const Handle<RemotePlayerIconView>& player : _players) {
            if (player->_name->Node().IsActive())
                Place(*player->_name->Get<NamePlate>(), DotOf(*player), taken);
        }
    }

private:
    static Vector2 DotOf(const RemotePlayerIconView& player) {
        return Vector2(player._icon->Rectangle().LocalPosition());
    }

    static Rect Around(const Vector2& middle, const Vector2& size) {
        return Rect::Between(middle - size * 0.5f, middle + size * 0.5f);
    }

    static void Place(NamePlate& name, const Vector2& dot, std::vector<Rect>& taken) {
        const Vector2 size(name.Width(), NamePlate::Height);
        const Vector2 right((DotSize + size.x) / 2 + 1, 0);
        const Vector2 row(0, NamePlate::Height + 1);
        const Vector2 below = NamePlate::Below;
        const auto isFree = [&](const Vector2& offset) {
            const Rect place = Around(dot + offset, size);
            return std::ranges::none_of(taken, [&](const Rect& other) { return other.Overlaps(place); });
        };
        // A name stays where it is while it can, so that it doesn't jump to and fro.
        const std::array offsets{name.Offset(), below, -below, right, -right, below - row, row - below,
            below - row * 2.0f, row * 2.0f - below};
        const auto found = std::ranges::find_if(offsets, isFree);
        name.MoveTo(found == offsets.end() ? below : *found);
        taken.push_back(Around(dot + name.Offset(), size));
    }
};

Handle<RemotePlayerIconView> AddPlayer(SceneNode& map) {
    SceneNode& node = AddRectangle(map, "Player").Node();
    node.SetActive(false);
    auto& view = node.Add<RemotePlayerIconView>();
    view._icon = AddSign(node, "Dot", Part<Signs>().Dot, DotSize);
    UiImage& plate = AddPlate(view._icon->Node(), "Plate", Color32(62, 52, 64, 190));
    plate.Rectangle().Place({0.5f, 0.5f}, {0, NamePlate::FullHeight}, NamePlate::Below);
    plate.Transform().SetLocalScale(Vector3(NamePlate::Scale));
    plate.SetTakesPointer(false);
    view._name = AddText(view._icon->Node(), "Name", "", 20, Ink, Alignment::MiddleCenter);
    view._name->Node().Add<NamePlate>()._plate = plate;
    view._name->SetBold(true);
    view._name->SetWraps(false);
    view._name->Rectangle().Place({0.5f, 0.5f}, {240, NamePlate::Height}, NamePlate::Below);
    view._name->SetTakesPointer(false);
    return view;
}

MinimapView& AddMap(SceneNode& window) {
    // The map's screen begins with the player in the middle, and scrolls over all the land.
    constexpr float LandSide = MapSide * LandArea.Width / MapArea.Width;
    Rectangle& content = AddRectangle(window, "Map");
    content.Place({0.5f, 0.5f}, Vector2(LandSide));
    Rectangle& world = AddRectangle(content.Node(), "World");
    world.Place({0.5f, 0.5f}, Vector2(LandSide));
    SceneNode& map = world.Node();
    const MapPicture& pictures = Part<MapPicture>();
    for (const auto& [area, texture] :
        {std::pair(LandArea, pictures.Land()), {MapArea, pictures.Texture()}}) {
        auto& picture = AddWidget<RawImage>(map, "Picture");
        picture.Rectangle().Place({0.5f, 0.5f}, Vector2(MapSide * area.Width / MapArea.Width));
        picture.SetTexture(texture);
    }

    const Signs& signs = Part<Signs>();
    auto& view = content.Node().Add<MinimapView>();
    const Vector2 low = LandArea.Min(), high = LandArea.Max();
    view._worldCorners = {{low.x, high.y}, high, {high.x, low.y}};
    view._friendColor = PaletteColor("Friend");
    view._defaultColor = PaletteColor("Other");
    view._localColor = PaletteColor("Local");
    view._enemyColor = PaletteColor("Enemy");
    view._map = world;
    for (const Plot& plot : Plots) {
        UiImage& house = AddSign(map, "House", RimmedHouseSign(), 48);
        house.Rectangle().SetAnchoredPosition(ToMap(plot.Middle));
        house.Node().SetActive(false);
        view._houseIcons.emplace_back(house);
    }
    view._questIcons = AddSigns(map, "Quest", signs.Parcel, 34, MostQuests);
    for (const Handle<UiImage>& quest : view._questIcons) {
        quest->SetColor(Color32(240, 190, 90));
        AddText(quest->Node(), "Text", "!", 26, Ink, Alignment::MiddleCenter).Rectangle().Fill();
    }
    view._enemyIcons = AddSigns(map, "Enemy", signs.Dot, 24, MostEnemies);
    for (int i = 0; i < MostPlayers; ++i)
        view._remotePlayerIconPool.push_back(AddPlayer(map));
    content.Node().Add<NamesApart>()._players = view._remotePlayerIconPool;
    // Other players often stand at the doors, and must not hide them.
    for (const Handle<UiImage>& spot : AddSigns(map, "Delivery", signs.Parcel, 28, MostDeliverySpots)) {
        spot->SetColor(Color32(240, 190, 90));
        view._deliverySpots.emplace_back(spot->Node());
    }
    view._localPlayerIcon = AddSign(map, "Me", signs.Arrow, 40);
    return view;
}

// Adds the window for the map. Its mask makes it a layer of its own: the map changes in each frame, the rest
// of the HUD does not.
SceneNode& AddMapWindow(SceneNode& parent) {
    SceneNode& window = AddRectangle(parent, "Window").Node();
    window.Require<Rectangle>().Fill(10, 10, 10, 10);
    window.Add<Mask>();
    return window;
}

UiImage& AddSignDisc(SceneNode& parent, const char* name, const char* sign, const Vector2& corner,
    const Vector2& place, float size) {
    UiImage& disc = AddDisc(parent, name, Clay);
    disc.Rectangle().Place(corner, Vector2(size), place);
    AddText(disc.Node(), "Text", sign, size * 0.62f, Paper, Alignment::MiddleCenter).Rectangle().Fill();
    return disc;
}

TweenButton& AddRoundButton(SceneNode& parent, const char* name, const char* sign, const Vector2& corner,
    const Vector2& place, float size) {
    return MakeTweenButton(AddSignDisc(parent, name, sign, corner, place, size).Node());
}

// Adds the button that opens the large map: the whole minimap, with a sign in its lower right corner.
TweenButton& AddExpandButton(SceneNode& frame, const Vector2& place, float size) {
    SceneNode& area = AddTouchArea(frame, "Expand");
    AddSignDisc(area, "Disc", "+", {1, 0}, place, size);
    return MakeTweenButton(area);
}

void BuildMapScreen(SceneNode& root) {
    root.Ensure<Rectangle>().Fill();
    auto& ground = AddWidget<UiImage>(root, "Ground");
    ground.Rectangle().Fill();
    ground.SetColor(Color32(153, 195, 120));

    auto& screen = root.Add<MinimapScreen>();
    auto& window = AddWidget<UiImage>(root, "Window");
    window.Rectangle().Fill();
    window.SetColor(Color::Clear);
    window.Node().Add<Mask>();
    screen._scrollRect = window.Node().Add<ScrollArea>();
    SceneNode& anchor = AddRectangle(window.Node(), "Anchor").Node();
    anchor.Transform().SetLocalScale(Vector3(FullScale));
    screen._minimapAnchor = anchor.Transform();

    UiImage& plate = AddPlate(root, "Names", Paper);
    plate.Rectangle().Place({0, 1}, {420, 88}, {270, -92});
    auto& column = plate.Node().Add<VerticalLayout>();
    column.SetPadding({24, 24, 8, 8});
    column.SetChildAlignment(Alignment::MiddleLeft);
    column.SetExpands(true, false);
    screen._toggleName = AddToggle(plate.Node(), "Tick", Localized("MapNames"));
    screen._closeButton = AddRoundButton(root, "Close", "×", {1, 1}, {-92, -92}, 88);
}

}

void AddMinimap(SceneNode& hud) {
    SceneNode& widget = AddRectangle(ColumnOn(hud, MapColumn), "Minimap").Node();
    widget.Add<LayoutElement>().SetPreferredSize(Vector2(WidgetSide));
    UiImage& frame = AddPlate(widget, "Group", Paper);
    frame.Rectangle().Fill();
    auto& view = widget.Add<MinimapWidgetView>();
    view._group = frame.Node();
    view._minimapView = AddMap(AddMapWindow(frame.Node()));
    // Fingers need larger buttons, which have no room on the map itself.
    const bool isPhone = Part<DeviceInfo>().IsPhone();
    const float size = isPhone ? FingerSize : 52;
    const Vector2 place = isPhone ? Vector2(FingerSize / 2 + 12, FingerSize / 2) : Vector2(-8, 8);
    view._expandButton = AddExpandButton(frame.Node(), place, size);
    view._closeButton = AddRoundButton(frame.Node(), "Fold", "–", {1, 1}, {place.x, -place.y}, size);
    const float folded = std::max(size, 64.0f);
    view._mapButton = AddRoundButton(widget, "Unfold", "▣", {0, 1}, Vector2(folded, -folded) / 2.0f, folded);
}

void ConfigureMap(AddressableScreenConfig& config) {
    ConfigureSideScreen(config, "Map", BuildMapScreen);
}

}
