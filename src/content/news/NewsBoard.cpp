#include "content/news/NewsBoard.h"

#include "content/building/Shapes.h"
#include "content/building/Site.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "physics/BoxCollider.h"
#include "social/news/NewsOutdoorView.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::News::InfluencerNewsOutdoorView;
using Quenlow::Zimbary::Gameplay::News::OpenNewsClickableEntity;

namespace {

constexpr Color32 Frame(112, 78, 58);
constexpr Color32 Shingles(186, 96, 74);

constexpr float Width = 2.7f;
constexpr float Bottom = 0.6f;
constexpr float Top = 2.95f;
constexpr float Middle = (Bottom + Top) / 2;
constexpr float Surface = -0.07f;
constexpr float PictureWidth = 2.4f;
constexpr float PictureHeight = PictureWidth * 9 / 16;

// Scale from the canvas's units to those of the world.
constexpr float CanvasScale = 0.005f;

void AddPosts(SceneNode& board) {
    for (const float side : {-1.0f, 1.0f}) {
        AddBox(board, "Post", Frame, {{side * (Width / 2 + 0.07f), 1.6f, 0}, {0.14f, 3.2f, 0.14f}});
        AddBox(board, "Foot", Stone, {{side * (Width / 2 + 0.07f), 0.08f, 0}, {0.3f, 0.16f, 0.3f}});
    }
    for (const float side : {-1.0f, 1.0f})
        AddBox(board, "Roof", Shingles,
            {{0, 3.28f, side * 0.24f}, {Width + 0.7f, 0.07f, 0.62f}, {side * 32, 0, 0}});
    AddBox(board, "Ridge", Frame, {{0, 3.46f, 0}, {Width + 0.74f, 0.08f, 0.1f}});
    AddBox(board, "Planks", Wood, {{0, Middle, 0}, {Width, Top - Bottom, 0.08f}});
    // Lit from inside, so that its dark writing can be read at night, too.
    const auto light = Make<Material>(Part<BuiltInShaders>().Unlit());
    light->SetMainColor(Color(Paper));
    AddBox(board, "Paper", Paper, {{0, Middle, -0.045f}, {Width - 0.16f, Top - Bottom - 0.16f, 0.02f}})
        .Require<MeshRenderer>()
        .SetSharedMaterial(light);
}

SpriteRenderer& AddPicture(SceneNode& board) {
    SceneNode& node = board.AddChild("Picture");
    node.Transform().SetLocalPosition({0, Top - 0.17f - PictureHeight / 2, Surface});
    auto& picture = node.Add<SpriteRenderer>();
    picture.SetSize(Vector2(PictureWidth, PictureHeight));
    return picture;
}

// Adds the title and the text below the picture.
Canvas& AddWriting(SceneNode& board, InfluencerNewsOutdoorView& view) {
    SceneNode& node = AddRectangle(board, "Writing").Node();
    constexpr float Height = Top - Bottom - 0.3f - PictureHeight;
    node.Transform().SetLocalScale(Vector3(CanvasScale));
    node.Require<Rectangle>().SetSizeDelta(Vector2(PictureWidth, Height) / CanvasScale);
    node.Transform().SetLocalPosition({0, Bottom + 0.12f + Height / 2, Surface});
    auto& canvas = node.Add<Canvas>();
    canvas.SetRenderMode(RenderMode::World);
    UiText& title = AddText(node, "Title", "", 34, Clay);
    title.Rectangle().Fill(0, 66, 0, 0);
    UiText& text = AddText(node, "Text", "", 23, Ink);
    text.Rectangle().Fill(0, 0, 0, 44);
    view._titleTextList = {title};
    view._descriptionTextList = {text};
    return canvas;
}

}

void BuildNewsBoard(SceneNode& board) {
    auto& view = board.Add<InfluencerNewsOutdoorView>();
    AddPosts(board);
    AsThing(board);
    SpriteRenderer& picture = AddPicture(board);
    view._panelSpriteRendererList = {picture};
    view._panelCanvases = {AddWriting(board, view)};

    board.SetLayer(WallLayer);
    auto& solid = board.Add<BoxCollider>();
    solid.SetCenter({0, 1.7f, 0});
    solid.SetSize({Width + 0.3f, 3.4f, 0.3f});
    view._panelColliders = {solid};
    auto& launcher = board.Add<OpenNewsClickableEntity>();
    launcher._command = Ref(&AssetOf(BuildNewsCommand));
    view._urlLauncher = launcher;

    for (const auto& renderer : board.GetAllInChildren<Renderer>())
        view._3dModelRenderers.push_back(renderer);
    view.ChangeVisibility(false);
}

}
