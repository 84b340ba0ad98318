#include "content/screens/Backdrop.h"

#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/ui/Widgets.h"
#include "engine/values/Random.h"

namespace Content {

using namespace Engine;

namespace {

constexpr int Width = 960;
constexpr int Height = 540;

constexpr Color SkyAbove(0.62f, 0.80f, 0.90f);
constexpr Color SkyBelow(0.99f, 0.91f, 0.79f);
constexpr Color Sun(1, 0.97f, 0.86f);
const Vector2 SunPlace(1.32f, 0.72f);
// The point of the picture, from 0 to 1, that keeps its relative position in the window when the picture is
// cropped. It is chosen so that the houses beside the card and the sun stay in view.
const Vector2 Focus(0.27f, 0.5f);
constexpr Color Snow(0.95f, 0.97f, 1);
constexpr Color Pane(0.98f, 0.95f, 0.82f);

// The detail that small pictures show, in pixels.
const Rect Detail(330, 105, 592, 333);

// A range of hills. Distances are in heights of the picture, from its lower left.
struct Hills {
    float Level;
    float Swing;
    float Waves;
    float Shift;
    Engine::Color Color;

    float HeightAt(float x) const {
        return Level + Swing * (std::sin(x * Waves + Shift) + 0.4f * std::sin(x * Waves * 2.3f + Shift));
    }
};

struct House {
    float X;
    float Width;
    float Height;
    Color Wall;
    Color Roof;
};

constexpr Hills Far{0.42f, 0.045f, 3.1f, 0.4f, {0.66f, 0.77f, 0.74f}};
constexpr Hills Middle{0.30f, 0.04f, 2.2f, 2.1f, {0.56f, 0.71f, 0.52f}};
constexpr Hills Near{0.13f, 0.05f, 1.7f, 4.0f, {0.42f, 0.60f, 0.42f}};

constexpr House Houses[] = {
    {0.78f, 0.075f, 0.10f, {0.93f, 0.77f, 0.59f}, {0.73f, 0.38f, 0.29f}},
    {0.88f, 0.085f, 0.07f, {0.69f, 0.78f, 0.81f}, {0.36f, 0.41f, 0.48f}},
    {1.00f, 0.070f, 0.13f, {0.94f, 0.86f, 0.69f}, {0.77f, 0.46f, 0.32f}},
    {1.10f, 0.080f, 0.08f, {0.87f, 0.64f, 0.57f}, {0.47f, 0.32f, 0.33f}},
    {1.22f, 0.090f, 0.09f, {0.77f, 0.83f, 0.71f}, {0.41f, 0.45f, 0.38f}},
    {1.34f, 0.070f, 0.11f, {0.91f, 0.81f, 0.75f}, {0.67f, 0.36f, 0.33f}},
};

// The share of a pixel that lies inside an edge at this signed distance.
float Cover(float distance) {
    return Clamp01(distance * Height + 0.5f);
}

void Blend(Color& below, const Color& color, float cover) {
    below = Lerp(below, color, cover);
}

void BlendHouse(Color& below, const House& house, const Vector2& place, bool isSnowy) {
    const float ground = Middle.HeightAt(house.X) - 0.02f;
    const float side = house.Width / 2 - std::abs(place.x - house.X);
    const float eaves = ground + house.Height;
    Blend(below, house.Wall, std::min({Cover(side), Cover(eaves - place.y), Cover(place.y - ground)}));
    const float slope = eaves + (side + 0.012f) * 0.8f;
    Blend(below, isSnowy ? Snow : house.Roof,
        std::min({Cover(side + 0.012f), Cover(slope - place.y), Cover(place.y - eaves)}));
}

// The windows are drawn after the light is applied, so they are bright in the dark.
void BlendWindows(Color& below, const House& house, const Vector2& place) {
    const float eaves = Middle.HeightAt(house.X) - 0.02f + house.Height;
    const Vector2 window =
        Vector2(std::abs(place.x - house.X) - house.Width * 0.22f, place.y - eaves + 0.035f);
    Blend(below, Pane, Cover(std::min(0.008f - std::abs(window.x), 0.012f - std::abs(window.y))));
}

Color ColorAt(const Vector2& place, const TownLook& look = {}) {
    const auto blendHills = [&](Color& below, const Hills& hills) {
        const Color white = Snow * Lerp(Color::White, hills.Color, 0.25f);
        Blend(below, look.IsSnowy ? white : hills.Color, Cover(hills.HeightAt(place.x) - place.y));
    };
    Color color = Lerp(SkyBelow, SkyAbove, Clamp01((place.y - 0.4f) / 0.6f));
    const float fromSun = glm::length(place - SunPlace);
    Blend(color, Sun, std::max(Cover(0.07f - fromSun), 0.5f * std::exp(-fromSun * 7)));
    blendHills(color, Far);
    for (const House& house : Houses)
        BlendHouse(color, house, place, look.IsSnowy);
    blendHills(color, Middle);
    blendHills(color, Near);
    color = color * look.Light;
    for (const House& house : Houses)
        BlendWindows(color, house, place);
    return color;
}

struct Town {
    const Ref<Texture> View = Make<Texture>(Draw());

    static Image Draw() {
        Image image(Width, Height);
        for (int y = 0; y < Height; ++y) {
            for (int x = 0; x < Width; ++x)
                image.At(x, Height - 1 - y) = ColorAt((Vector2(x, y) + 0.5f) / static_cast<float>(Height));
        }
        return image;
    }
};

// Scales the picture so that it covers the whole screen without being distorted. What is too much is cut off
// around Focus.
class Covering final : public UiComponent {
public:
    Handle<Engine::Rectangle> _picture;

    void OnEnabled() override { OnRectangleChanged(); }

    void OnRectangleChanged() override {
        const Vector2 window = Rectangle().Size();
        _picture->SetSizeDelta(Vector2(Width, Height) * std::max(window.x / Width, window.y / Height));
    }
};

UiImage& AddPart(SceneNode& parent, std::string name, const Rect& part) {
    auto& image = AddWidget<UiImage>(parent, std::move(name));
    image.SetSprite(Make<Sprite>(Part<Town>().View, part));
    return image;
}

}

void AddBackdrop(SceneNode& screen) {
    screen.Ensure<Rectangle>().Fill();
    UiImage& picture = AddPart(screen, "Backdrop", Rect(0, 0, Width, Height));
    picture.Rectangle().SetPivot(Focus);
    picture.Rectangle().Place(Focus, Vector2(Width, Height));
    screen.Add<Covering>()._picture = picture.Rectangle();
}

SceneNode& AddTownCard(SceneNode& screen, std::string title, std::string text) {
    AddBackdrop(screen);
    SceneNode& card = AddColumn(screen, std::move(title), std::move(text));
    card.Require<Rectangle>().SetPlace({0, 0.5f}, {0, 0.5f}, {90, 0}, {600, 400});
    card.Add<ContentFitter>().SetFits(false, true);
    return card;
}

UiImage& AddTownPicture(SceneNode& parent, std::string name) {
    return AddPart(parent, std::move(name), Detail);
}

Ref<Texture> DrawTown(const TownLook& look) {
    constexpr int Columns = 320;
    constexpr int Rows = 180;
    constexpr int Flakes = 260;
    Image image(Columns, Rows);
    for (int y = 0; y < Rows; ++y) {
        for (int x = 0; x < Columns; ++x) {
            const Vector2 part = (Vector2(x, y) + 0.5f) / Vector2(Columns, Rows);
            const Vector2 place = Detail.Min() + part * Detail.Size();
            image.At(x, Rows - 1 - y) = ColorAt(place / static_cast<float>(Height), look);
        }
    }
    Random random(5);
    for (int flake = 0; look.IsSnowy && flake < Flakes; ++flake) {
        Color32& pixel = image.At(random.Range(0, Columns), random.Range(0, Rows));
        pixel = Lerp(Color(pixel), Snow, 0.8f);
    }
    return Make<Texture>(std::move(image));
}

}
