#include "content/boot/Intro.h"

#include "boot/intro/EntryPointSceneLoader.h"
#include "content/toolkit/Look.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/screenflow/ScreenManager.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Intro;
using Quenlow::ScreenFlow::ScreenManager;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

constexpr int Side = 512;

// The share of a pixel that a shape covers if the pixel's middle lies this far outside its edge.
float Cover(float distance) {
    return Clamp01(0.5f - distance);
}

// A letter Q: a ring with a leaf for its tail.
Ref<Sprite> DrawLogo() {
    constexpr float Radius = 176;
    constexpr float Stroke = 34;
    const Vector2 leafStart(290, 290);
    const Vector2 leafWay(150, 150);
    Image image(Side, Side);
    for (int y = 0; y < Side; ++y) {
        for (int x = 0; x < Side; ++x) {
            const Vector2 place = Vector2(x, y) + 0.5f;
            const float ring =
                Cover(std::abs(glm::length(place - Vector2(Side / 2, Side / 2)) - Radius) - Stroke);
            // The leaf's width changes along its vein and is greatest in the middle.
            const float along = glm::dot(place - leafStart, leafWay) / glm::dot(leafWay, leafWay);
            const float width = 52 * std::sin(Clamp01(along) * std::numbers::pi_v<float>);
            const float leaf = Cover(glm::length(place - leafStart - leafWay * Clamp01(along)) - width);
            const Color32& color = leaf > 0.5f ? Leaf : Clay;
            image.At(x, y) =
                Color32(color.R, color.G, color.B, static_cast<std::uint8_t>(std::max(ring, leaf) * 255));
        }
    }
    return Make<Sprite>(Make<Texture>(std::move(image)));
}

void AddPaper(SceneNode& canvas) {
    auto& paper = AddWidget<UiImage>(canvas, "Paper");
    paper.Rectangle().Fill();
    paper.SetColor(Paper);
}

// Destroys its object when the first screen has appeared.
class UntilFirstScreen final : public Component {
public:
    void OnFrame() override {
        const auto screens = ServiceLocator::TryGet<ScreenManager>();
        if (screens && screens->CurrentScreenConfig() && !screens->IsTransiting())
            Destroy(Node());
    }
};

}

void BuildStartUpPaper(SceneNode& root) {
    AddCanvas(root, -1);
    AddPaper(root);
    root.Add<UntilFirstScreen>();
}

void BuildIntro(Scene& scene) {
    SceneNode& root = scene.Add("Intro");
    AddCanvas(root);
    AddPaper(root);
    auto& logo = AddWidget<UiImage>(root, "Logo");
    logo.SetSprite(DrawLogo());
    logo.Rectangle().Place({0.5f, 0.5f}, {Side, Side});

    auto& intro = root.Add<IntroController>();
    intro._quenLowLogoImage = logo;
    intro._totalFadeTime = 1;
    intro._forceFinishVideoTime = 3;
    auto& loader = root.Add<EntryPointSceneLoader>();
    loader._introVideoController = intro;
    loader._entryPoint = "EntryPoint";
}

}
