#include "content/preview/Thumbnails.h"

#include "audio/AudioService.h"
#include "audio/OxlundAudioListenerResolver.h"
#include "content/items/AvatarItems.h"
#include "content/items/Gestures.h"
#include "content/items/HoldableItems.h"
#include "content/items/HouseItems.h"
#include "content/items/Icons.h"
#include "content/items/ItemStage.h"
#include "content/items/VehicleItems.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "engine/graphics/Light.h"
#include "engine/ui/UiInputModule.h"
#include "engine/values/Text.h"
#include "things/thumbnails/ThumbnailGeneratorController.h"

namespace Content {

using namespace Engine;
using QLCore::AudioSystem::AudioService;
using Quenlow::Zimbary::Gameplay::Audio::OxlundAudioListenerResolver;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using Quenlow::Zimbary::Tech::ThumbnailGenerator::ItemRange;
using Quenlow::Zimbary::Tech::ThumbnailGenerator::ThumbnailGeneratorController;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

constexpr int IconSide = 256;
constexpr Vector2 Row(420, 72);

template <class T>
T& Size(T& widget) {
    widget.Node().template Ensure<LayoutElement>().SetPreferredSize(Row);
    return widget;
}

// Adds a field that sets one end of the range of items.
void AddEnd(SceneNode& panel, const char* name, ThumbnailGeneratorController& tool, int ItemRange::* end) {
    TextField& field = Size(AddTextField(panel, name, name));
    field.Changed().Subscribe(&tool,
        [&tool, end](const std::string& text) { tool._itemRange.*end = TryParse<int>(text).value_or(0); });
}

void AddPanel(SceneNode& screen, ThumbnailGeneratorController& tool) {
    UiImage& paper = AddPlate(screen, "Panel", Paper);
    paper.Rectangle().SetPivot({0, 0.5f});
    paper.Rectangle().Place({0, 0.5f}, {0, 0}, {60, 0});
    SceneNode& panel = paper.Node();
    tool._panel = panel.Add<CanvasGroup>();
    auto& column = panel.Add<VerticalLayout>();
    column.SetPadding({30, 30, 30, 30});
    column.SetSpacing(16);
    panel.Add<ContentFitter>();

    tool._searchInput = Size(AddTextField(panel, "Search", "Search"));
    tool._itemsDropdown = Size(MakeDropDown(panel, "Items", {}));
    StyleAsPlate(*tool._itemsDropdown->Get<UiImage>(), Ink);
    tool._autoUpdateToggle = Size(MakeToggle(panel, "Follow", "Frame every moment"));
    tool._autoUpdateToggle->GetInChildren<UiText>(Inactive::Included)->SetColor(Ink);
    const auto addButton = [&](const char* text) {
        return Handle<TweenButton>(Size(AddButton(panel, text, text, Leaf)));
    };
    tool._resetPosition = addButton("Frame");
    tool._takeSnapshot = addButton("Take this one");
    tool._takeAllSnapshots = addButton("Take all");
    AddEnd(panel, "From", tool, &ItemRange::From);
    AddEnd(panel, "To", tool, &ItemRange::To);
    tool._takeSnapshotsFromRange = addButton("Take from … to");
}

}

void BuildThumbnails(Scene& scene) {
    // The buttons need the audio service for their clicks.
    const auto audio = Make<AudioService>();
    audio->Init(Make<OxlundAudioListenerResolver>());
    ServiceLocator::Add(audio);
    SceneNode& root = scene.Add("Thumbnails");
    auto& tool = root.Add<ThumbnailGeneratorController>();
    tool._targetTexture = Make<RenderTexture>(IconSide, IconSide);
    tool._listsItems = {WithIcons(AssetOf(BuildAvatarItems)), WithIcons(AssetOf(BuildCustomWalkItems)),
        WithIcons(AssetOf(BuildGestures)), WithIcons(AssetOf(BuildHoldableItems)),
        WithIcons(AssetOf(BuildHouseItems)), WithIcons(AssetOf(BuildVehicleItems))};

    SceneNode& stage = root.AddChild("Stage");
    tool._stage = BuildItemStage(stage);
    tool._stage->_keepsClothes = true;
    const Handle<Camera> camera = tool._stage->_renderCam->Node().Get<Camera>();
    camera->SetTargetTexture(tool._targetTexture);
    camera->SetEnabled(true);
    stage.GetInChildren<Light>()->SetEnabled(true);

    SceneNode& screen = root.AddChild("Interface");
    screen.Add<UiInputModule>();
    AddCanvas(screen);
    screen.Add<CanvasRaycaster>();
    auto& back = AddWidget<UiImage>(screen, "Back");
    back.Rectangle().Fill();
    back.SetColor(Hollow);
    AddPanel(screen, tool);
    auto& icon = AddWidget<RawImage>(screen, "Icon");
    icon.Rectangle().Place({0.65f, 0.5f}, {768, 768}, {0, 0});
    icon.SetTexture(tool._targetTexture);
    auto& small = AddWidget<RawImage>(screen, "Small icon");
    small.Rectangle().Place({1, 0}, {96, 96}, {-100, 100});
    small.SetTexture(tool._targetTexture);
}

}
