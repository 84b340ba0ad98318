#include "content/screens/MovingPictures.h"

#include "content/clips/Clips.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"
#include "engine/content/ContentStore.h"
#include "services/crossapp/CrossAppVideoBannerController.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::CrossApp;

namespace {

constexpr const char* MavrixVideo = "Videos/Mavrix";

void BuildMavrix(CrossAppConfig& app) {
    app._crossAppId = "mavrix";
    app._appUrlScheme = "zimbary";
    app._appPackage = "com.example.mavrix";
    app._appName = "Mavrix";
    app._videoAssetResourcePath = MavrixVideo;
    app._placeholderSprite = Make<Sprite>(Make<Texture>(Image(1, 1, Color32(78, 44, 104))));
}

}

CrossAppVideoController& AddMovingPicture(UiImage& picture) {
    auto& video = AddWidget<RawImage>(picture.Node(), "Video");
    video.Rectangle().Fill();
    video.SetTakesPointer(false);
    video.Node().SetActive(false);
    auto& controller = picture.Node().Add<CrossAppVideoController>();
    controller._placeholder = picture;
    controller._rawImage = video;
    controller._videoPlayer = picture.Node().Add<VideoPlayer>();
    return controller;
}

void AddGameBanner(SceneNode& screen) {
    Part<ContentStore>().Register(MavrixVideo, BuildMavrixClip);
    UiImage& plate = AddPlate(screen, "Game banner", Paper);
    plate.Rectangle().SetPivot({1, 0});
    plate.Rectangle().Place({1, 0}, {330, 254}, {-40, 70});
    auto& picture = AddWidget<UiImage>(plate.Node(), "Picture");
    picture.Rectangle().Fill(10, 72, 10, 10);
    picture.SetTakesPointer(false);

    auto& banner = plate.Node().Add<CrossAppVideoBannerController>();
    banner._videoController = AddMovingPicture(picture);
    banner._title = AddText(plate.Node(), "Title", "", 28, Ink, Alignment::MiddleLeft);
    banner._title->SetBold(true);
    banner._title->Rectangle().SetPlace({0, 0}, {1, 0}, {0, 37}, {-40, 60});
    banner._crossAppConfigs = {Ref(&AssetOf(BuildMavrix))};

    UiImage& button = AddPlate(plate.Node(), "Play", Clay);
    button.Rectangle().Place({1, 0}, {120, 50}, {-72, 37});
    AddText(button.Node(), "Text", Localized("BannerPlay"), 24, Paper, Alignment::MiddleCenter)
        .Rectangle()
        .Fill();
    banner._crossAppHighlightButton = button.Node().Add<Button>();

    UiImage& tag = AddPlate(plate.Node(), "Tag", Paper);
    tag.Rectangle().SetPivot({0, 0.5f});
    tag.Rectangle().Place({0, 1}, {80, 34}, {18, -34});
    auto& inside = tag.Node().Add<HorizontalLayout>();
    inside.SetPadding({14, 14, 0, 0});
    inside.SetExpands(false, true);
    tag.Node().Add<ContentFitter>().SetFits(true, false);
    AddText(tag.Node(), "Text", Localized("BannerTag"), 20, Faded, Alignment::MiddleCenter);
    tag.SetTakesPointer(false);
    banner._adsTag = tag.Node();

    screen.Add<CrossAppManager>()._crossAppButtons = {plate.Node()};
}

}
