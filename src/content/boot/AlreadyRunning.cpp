#include "content/boot/AlreadyRunning.h"

#include "boot/language/LanguageResolver.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/Camera.h"
#include "foundation/services/ServiceLocator.h"
#include "localization/LocalizationSystem.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary;

void BuildAlreadyRunning(Scene& scene) {
    const auto texts = QLCore::Localization::LocalizationService::Instance();
    texts->TryInitializeLocalizationMap(Localization::HurlonLanguageResolver::FallbackSystemLanguage());
    Gameplay::Utils::ServiceLocator::Add(Make<Localization::LocalizationSystem>(texts));

    auto& camera = scene.Add("Camera").Add<Camera>();
    camera.SetClearMode(ClearMode::Color);
    camera.SetBackgroundColor(Paper);
    SceneNode& screen = scene.Add("Already running");
    AddCanvas(screen);
    screen.Add<CanvasRaycaster>();
    UiText& text = AddText(screen, "Text", "", 52, Ink, Alignment::MiddleCenter);
    text.Rectangle().Place({0.5f, 0.5f}, {1600, 200}, {0, 80});
    SetLocalizedText(text, "GameIsRunning");
    UiImage& plate = AddPlate(screen, "Close", Leaf);
    plate.Rectangle().Place({0.5f, 0.5f}, {400, 100}, {0, -80});
    UiText& label = AddText(plate.Node(), "Text", "", 36, Paper, Alignment::MiddleCenter);
    label.Rectangle().Fill();
    SetLocalizedText(label, "OkKey");
    plate.Node().Add<Button>().Clicked().Subscribe([] { Runtime::Current().Quit(); });
}

}
