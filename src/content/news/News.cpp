/*
 * Supplies the news cards for the boards: their texts in four languages and their pictures, which
 * are drawn from small 3D scenes. The table Cards ties a picture's file name to the function that
 * builds its scene and to its wordings. WriteNews turns the table into JSON, while TakeNewsPicture
 * copies one scene, draws it in the studio, reads the pixels and removes the copy. All scenes
 * stand at the same place, so only one may exist at a time.
 */
#include "content/news/News.h"

#include "avatar/portraits/StudioLight.h"
#include "content/building/Roofs.h"
#include "content/building/Walls.h"
#include "content/toolkit/Studio.h"
#include "engine/core/Runtime.h"
#include "engine/scene/Scene.h"
#include "social/news/NewsData.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::News;

namespace {

// Twice the resolution at which the boards show the pictures.
constexpr Vector2Int PictureSize(640, 360);
// The studio stands far below the world, out of sight of all other cameras.
constexpr Vector3 StudioPlace(400, -2000, 0);

constexpr Color32 EveningSky(246, 214, 176);
constexpr Color32 ClearSky(186, 220, 232);
constexpr Color32 Sea(92, 152, 180);
constexpr Color32 Red(206, 82, 66);
constexpr Color32 Pink(236, 150, 156);
constexpr Color32 Waffle(216, 166, 104);
constexpr Color32 Coffee(84, 54, 40);

// Adds the camera, which shows about 5 × 2.8 units around a point at this height.
void AddStage(SceneNode& stage, const Color32& sky, float height = 1) {
    // The camera is sqrt(1.4² + 8²) = 8.12 away from the point it looks at. With
    // StudioFieldOfView, 20 degrees, that shows 2 * 8.12 * tan(10°) = 2.86 units of height and, at
    // 16:9, 5.1 of width.
    stage.Transform().SetLocalPosition(StudioPlace);
    Camera& camera = AddStudioCamera(stage, "Camera");
    // Nothing here puts the shapes on StudioLayer, so the camera has to see all layers. It would
    // then also see the world, which is why the stage stands so far from it.
    camera.SetLayers(LayerMask::All());
    camera.SetBackgroundColor(Color(sky));
    // TakeNewsPicture reads the picture back from this texture, so its size is the size of the
    // finished picture.
    camera.SetTargetTexture(Make<RenderTexture>(PictureSize.x, PictureSize.y));
    const Vector3 seen(0, height, 0);
    const Vector3 place(0, height + 1.4f, -8);
    camera.Transform().SetLocalPosition(place);
    // Looks from the raised camera down to the middle of the scene, about 10 degrees below the
    // horizontal.
    camera.Transform().SetLocalRotation(LookRotation(glm::normalize(seen - place)));
}

// Adds round hills at the horizon, one behind the other.
void AddHills(SceneNode& stage, const Color32& near, const Color32& far) {
    const Ref<Mesh>& ball = Part<Primitives>().Sphere();
    // The centres lie below the ground, so only the tops of the flattened balls show as hills. The
    // far ones stand at 7 and 6.5, behind the near one at 5.
    AddShape(stage, "Hill", ball, far, {{2.2f, -1.2f, 7}, {9, 5, 3}});
    AddShape(stage, "Hill", ball, far, {{-4.2f, -1.4f, 6.5f}, {8, 4.6f, 3}});
    AddShape(stage, "Hill", ball, near, {{-1.6f, -1.6f, 5}, {9, 4, 3}});
}

void AddMug(SceneNode& stage, const Vector3& place, const Color32& color, float turn) {
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    SceneNode& mug = stage.AddChild("Mug");
    mug.Transform().SetLocalPosition(place);
    mug.Transform().SetLocalEuler({0, turn, 0});
    AddShape(mug, "Saucer", disc, White, {{0, 0.03f, 0}, {1.7f, 0.06f, 1.7f}});
    AddShape(mug, "Mug", disc, color, {{0, 0.5f, 0}, {1.05f, 0.9f, 1.05f}});
    // The mug is a solid cylinder, so the drink has to stick out of it to be seen: its top is at
    // 0.515 + 0.44 = 0.955, the mug's at 0.5 + 0.45 = 0.95.
    AddShape(mug, "Drink", disc, Coffee, {{0, 0.515f, 0}, {0.9f, 0.88f, 0.9f}});
    // Two level bars and an upright one form the grip. The level ones begin at 0.47, inside the
    // mug's radius of 0.525, so no gap shows.
    for (const float up : {0.3f, 0.7f})
        AddBox(mug, "Grip", color, {{0.62f, up, 0}, {0.3f, 0.1f, 0.14f}});
    AddBox(mug, "Grip", color, {{0.77f, 0.5f, 0}, {0.1f, 0.5f, 0.14f}});
}

void BuildCafePicture(SceneNode& stage) {
    AddStage(stage, EveningSky, 0.6f);
    const Ref<Mesh>& disc = Part<Primitives>().Cylinder();
    AddShape(stage, "Sun", Part<Primitives>().Sphere(), {255, 240, 208}, {{-2, 1.3f, 8}, {1.5f, 1.5f, 0.1f}});
    AddHills(stage, {176, 170, 124}, {206, 178, 146});
    AddShape(stage, "Table", disc, Wood, {{0, -0.1f, 0.6f}, {7, 0.2f, 4.4f}});
    AddMug(stage, {-0.9f, 0, 0}, White, 150);
    AddMug(stage, {1.1f, 0, 0.7f}, Pink, 20);
    // The marshmallows float on the pink mug's drink, whose surface is at 0.955; they have to move
    // with that mug. Deriving the turn from x gives each another angle: 200, 250 and 210 degrees.
    for (const auto& [x, z] : {std::pair(1.0f, 0.6f), {1.25f, 0.8f}, {1.05f, 0.9f}})
        AddBox(stage, "Marshmallow", White, {{x, 0.98f, z}, Vector3(0.17f), {0, 200 * x, 0}});
    for (const float x : {-0.1f, 0.3f})
        AddShape(stage, "Biscuit", disc, Waffle, {{x, 0.04f, -0.9f}, {0.55f, 0.08f, 0.55f}, {0, 0, 12 * x}});
}

void BuildHousePicture(SceneNode& stage) {
    AddStage(stage, ClearSky, 1.05f);
    const Ref<Mesh>& ball = Part<Primitives>().Sphere();
    AddHills(stage, {126, 172, 118}, {158, 196, 160});
    AddShape(stage, "Lawn", Part<Primitives>().Cylinder(), Grass, {{0, -0.05f, 0}, {12, 0.1f, 8}});
    for (const Place& bush : {Place{{-1.9f, 0.2f, -0.2f}, Vector3(0.8f)},
             {{1.9f, 0.15f, -0.4f}, Vector3(0.6f)}, {{2.4f, 1, 1.2f}, {1.5f, 1.8f, 1.5f}}})
        AddShape(stage, "Bush", ball, Leaves, bush);

    SceneNode& house = stage.AddChild("House");
    house.Transform().SetLocalEuler({0, 24, 0});
    // The house is built in the measurements of real buildings and shrunk as a whole. Its front of
    // 4.8 becomes about 2 units, which fits the picture's width of about 5.
    house.Transform().SetLocalScale(Vector3(0.42f));
    Building building(house);
    const Site floor(building);
    constexpr Vector2 Half(2.4f, 1.9f);
    constexpr float Height = 2.5f;
    // Openings are measured along the wall from its starting corner. The door takes 0.7 to 1.8 and
    // the window 2.5 to 4 of the 4.8, so they don't overlap.
    const Rect door{0.7f, 0, 1.1f, 2.1f};
    const Rect window{2.5f, 0.9f, 1.5f, 1.2f};
    const Site front = floor.At({-Half.x, 0, -Half.y});
    AddWall(front, {2 * Half.x, Height, {door}, {window}});
    AddDoorFrame(front, door);
    front.Outside().Box({92, 132, 124}, {door.X, 0, 0.05f}, {door.X + door.Width, door.Height, 0.1f});
    AddWindow(front, window, {.Shutters = Color32(92, 132, 124), .HasFlowers = true});
    const Rect side{1.2f, 0.9f, 1.2f, 1.2f};
    // Each end wall starts at the corner from which its turn leads along the house: the left one
    // at the back, running forward, the right one at the front, running back. That keeps the
    // outside of both facing away from the house. There is no back wall, as the camera looks at
    // the front.
    for (const float end : {-1.0f, 1.0f}) {
        const Site wall = floor.At({end * Half.x, 0, end * -Half.y}, -90 * end);
        AddWall(wall, {2 * Half.y, Height, {}, {side}, Cream, true});
        AddWindow(wall, side, {.Shutters = Color32(92, 132, 124)});
    }
    AddGableRoof(floor.At({0, Height, 0}), {.Half = Half, .Rise = 1.7f, .Tiles = Red});
    AddChimney(floor.At({1.2f, Height + 0.7f, 0.6f}), 1.5f);
    building.Finish({1, 0.95f, 0.84f});
}

void BuildLighthousePicture(SceneNode& stage) {
    AddStage(stage, ClearSky, 1.15f);
    auto& shapes = Part<Primitives>();
    AddShape(stage, "Cloud", shapes.Sphere(), White, {{-2.4f, 2.2f, 7}, {2, 0.5f, 0.2f}});
    AddShape(stage, "Cloud", shapes.Sphere(), White, {{-1.6f, 2.4f, 7}, {1.2f, 0.6f, 0.2f}});
    AddShape(stage, "Sea", shapes.Cylinder(), Sea, {{0, -0.1f, 3}, {18, 0.1f, 14}});
    AddShape(stage, "Rock", shapes.Sphere(), Stone, {{1, -0.1f, 0}, {2.6f, 0.8f, 2}});
    AddShape(stage, "Grass", shapes.Sphere(), Grass, {{1, 0.05f, 0}, {2.1f, 0.7f, 1.6f}});
    // The rings are as high as their spacing, 0.34, and so stack without gaps. They narrow from
    // 0.74 to 0.5, white at both ends, and the top one ends at 2.03, where the gallery begins.
    for (int ring = 0; ring < 5; ++ring) {
        const float width = 0.74f - 0.06f * static_cast<float>(ring);
        AddShape(stage, "Tower", shapes.Cylinder(), ring % 2 == 0 ? White : Red,
            {{1, 0.5f + 0.34f * static_cast<float>(ring), 0}, {width, 0.34f, width}});
    }
    AddShape(stage, "Gallery", shapes.Cylinder(), Stone, {{1, 2.06f, 0}, {0.74f, 0.07f, 0.74f}});
    AddShape(stage, "Lamp", shapes.Cylinder(), {255, 226, 140}, {{1, 2.2f, 0}, {0.36f, 0.24f, 0.36f}});
    AddShape(stage, "Roof", shapes.Sphere(), Red, {{1, 2.32f, 0}, {0.5f, 0.34f, 0.5f}});
    // A flying letter.
    SceneNode& letter = stage.AddChild("Letter");
    // At z = -1 the letter is nearer to the camera than the tower at 0, so it hovers in front of
    // the scene.
    letter.Transform().SetLocalPosition({-1.1f, 1.15f, -1});
    letter.Transform().SetLocalEuler({8, 14, -10});
    AddBox(letter, "Paper", White, {{}, {1.5f, 0.95f, 0.05f}});
    // The sign mirrors both place and tilt. The strips meet near {0, -0.03}, where the seal covers
    // the joint, and rise to the upper corners like the flap of an envelope. They lie slightly in
    // front of the paper's surface at -0.025.
    for (const float end : {-1.0f, 1.0f})
        AddBox(
            letter, "Fold", Stone, {{end * 0.37f, 0.19f, -0.03f}, {0.84f, 0.025f, 0.01f}, {0, 0, end * 32}});
    // The turn of 90 degrees makes the flat side of the disc face the viewer.
    AddShape(
        letter, "Seal", shapes.Cylinder(), Red, {{0, -0.03f, -0.04f}, {0.24f, 0.04f, 0.24f}, {90, 0, 0}});
}

void AddIceCream(SceneNode& stage, const Vector3& place, float tilt, std::initializer_list<Color32> scoops) {
    auto& shapes = Part<Primitives>();
    SceneNode& ice = stage.AddChild("Ice cream");
    ice.Transform().SetLocalPosition(place);
    ice.Transform().SetLocalEuler({0, 0, tilt});
    constexpr int Rings = 12;
    // Stacks discs into a cone with its tip at the bottom, from a width of 0.1 to about 0.67. They
    // are 0.11 thick but only 0.092 apart, so they overlap.
    for (int ring = 0; ring < Rings; ++ring) {
        // The cast matters: dividing the integers would give 0 for each ring and collapse the cone
        // into one disc.
        const float part = static_cast<float>(ring) / Rings;
        const float width = 0.1f + 0.62f * part;
        AddShape(ice, "Cone", shapes.Cylinder(), Waffle, {{0, 1.1f * part, 0}, {width, 0.11f, width}});
    }
    float height = 1.3f;
    float size = 0.84f;
    // Scoops are stacked from the bottom in the order of the list, each 0.1 smaller than the one
    // below. After two of them the height is 1.3 + 2 * 0.48 = 2.26, which puts the cherry at 2.24.
    for (const Color32& scoop : scoops) {
        AddShape(ice, "Scoop", shapes.Sphere(), scoop, {{0, height, 0}, Vector3(size)});
        height += 0.48f;
        size -= 0.1f;
    }
    AddShape(ice, "Cherry", shapes.Sphere(), Red, {{0, height - 0.02f, 0}, Vector3(0.2f)});
}

void BuildIceCreamPicture(SceneNode& stage) {
    AddStage(stage, {250, 226, 214}, 1.15f);
    AddHills(stage, {164, 200, 168}, {196, 216, 196});
    const Color32 vanilla(252, 236, 196);
    const Color32 mint(176, 220, 194);
    // The outer cones lean away from the middle one by 10 degrees, like a fan.
    AddIceCream(stage, {-1.35f, 0.05f, 0.3f}, 10, {mint, vanilla});
    AddIceCream(stage, {0, -0.05f, -0.2f}, 0, {Pink, vanilla});
    AddIceCream(stage, {1.35f, 0.05f, 0.3f}, -10, {{150, 104, 78}, Pink});
}

struct Wording {
    const char* Title;
    const char* Text;
    const char* Page;
};

// The languages of the news, by the codes that the boards ask for. They never ask for Turkish: players read
// English then.
constexpr std::array Languages = {"en", "pt", "es", "in"};

// One news card. Picture is both the end of the address in the JSON and the name that comes with
// the drawn pixels, so the two agree. When a language is added, each card needs a wording for it:
// a missing one still compiles but leaves null pointers.
struct Card {
    const char* Picture;
    BuildFunction Build;
    // In the order of the languages.
    std::array<Wording, Languages.size()> Wordings;
};

// A card's position here is the index that TakeNewsPicture expects, and the cards appear on the
// boards' lists in this order.
constexpr std::array Cards{
    Card{"cafe.png", BuildCafePicture,
        {{{"The café needs you",
              "Put on an apron at its garden door. Guests are thirsty, and every minute pays.",
              "https://en.wikipedia.org/wiki/Coffee"},
            {"O café precisa de você",
                "Vista um avental na porta do jardim. A sede é grande, e cada minuto rende.",
                "https://pt.wikipedia.org/wiki/Caf%C3%A9"},
            {"El café te necesita",
                "Ponte un delantal en la puerta del jardín. Hay clientes con sed, y cada minuto ganas gemas.",
                "https://es.wikipedia.org/wiki/Caf%C3%A9"},
            {"Kafe butuh kamu",
                "Pakai celemek di pintu tamannya. Pelanggan sudah haus, dan setiap menit ada bayarannya.",
                "https://id.wikipedia.org/wiki/Kopi"}}}},
    Card{"house.png", BuildHousePicture,
        {{{"A house of your own",
              "Choose a plot in the street behind the square, move in, and paint the walls.",
              "https://en.wikipedia.org/wiki/Cottage"},
            {"Uma casa só sua", "Escolha um terreno na rua atrás da praça, mude-se e pinte as paredes.",
                "https://pt.wikipedia.org/wiki/Casa"},
            {"Una casa solo tuya",
                "Elige un terreno en la calle detrás de la plaza, múdate y pinta las paredes.",
                "https://es.wikipedia.org/wiki/Casa"},
            {"Rumahmu sendiri",
                "Pilih kavling di jalan belakang alun-alun, pindah ke sana, lalu cat dindingnya.",
                "https://id.wikipedia.org/wiki/Rumah"}}}},
    Card{"lighthouse.png", BuildLighthousePicture,
        {{{"Post for the lighthouse",
              "The postwoman has more letters than hands. Help her to every door in town.",
              "https://en.wikipedia.org/wiki/Lighthouse"},
            {"Cartas para o farol", "A carteira tem mais cartas do que mãos. Ajude-a a chegar a cada porta.",
                "https://pt.wikipedia.org/wiki/Farol"},
            {"Cartas para el faro",
                "En el correo hay más cartas que manos. Ayuda a llevarlas a cada puerta del pueblo.",
                "https://es.wikipedia.org/wiki/Faro"},
            {"Surat untuk mercusuar",
                "Surat tukang pos terlalu banyak untuk dua tangan. Bantu antarkan ke setiap pintu di kota.",
                "https://id.wikipedia.org/wiki/Mercusuar"}}}},
    Card{"ice-cream.png", BuildIceCreamPicture,
        {{{"Ice cream weather", "Take a cone, find a bench by the fountain, and see who comes along.",
              "https://en.wikipedia.org/wiki/Ice_cream"},
            {"Tempo de sorvete", "Pegue uma casquinha, ache um banco perto da fonte e veja quem aparece.",
                "https://pt.wikipedia.org/wiki/Sorvete"},
            {"Día de helado", "Toma un cono, busca un asiento junto a la fuente y mira quién llega.",
                "https://es.wikipedia.org/wiki/Helado"},
            {"Cuaca es krim", "Ambil es krim, cari bangku di dekat air mancur, dan lihat siapa yang datang.",
                "https://id.wikipedia.org/wiki/Es_krim"}}}},
};

}

// Writes one block per language, each with all cards. The prefix and the file name are joined
// without a separator, so the prefix has to end with its own slash: "news/" and "cafe.png" give
// "news/cafe.png".
std::string WriteNews(const std::string& pictures) {
    NewsData news{{}, 1};
    for (std::size_t language = 0; language < Languages.size(); ++language) {
        ContentData& content = news.contents.emplace_back(Languages[language]);
        for (const Card& card : Cards) {
            const Wording& words = card.Wordings[language];
            // The order differs from that of Wording: picture, page, title, text.
            content.cards.push_back({pictures + card.Picture, words.Page, words.Title, words.Text});
        }
    }
    return ToJson(news);
}

std::optional<NewsPicture> TakeNewsPicture(std::size_t card) {
    // An index past the end gives an empty result, so a caller can count up from 0 until nothing
    // comes back.
    if (card >= Cards.size())
        return {};
    SceneNode& stage = Copy(TemplateOf(Cards[card].Build));
    // The studio camera is off until it is used, so the search has to include inactive objects.
    // The light is looked for below the camera, where AddStudioCamera puts it.
    const Handle<Camera> camera = stage.GetInChildren<Camera>(Inactive::Included);
    Quenlow::Zimbary::Gameplay::Avatar::DrawInStudio(*camera, *camera->GetInChildren<Light>());
    // The pixels have to be read before the stage goes, since the camera is part of it.
    NewsPicture picture{Cards[card].Picture, camera->TargetTexture()->ReadPixels()};
    // Removed at once because the next stage will stand in the same place, and its camera, which
    // sees all layers, would show what is left of this one.
    DestroyNow(stage);
    return picture;
}

}
