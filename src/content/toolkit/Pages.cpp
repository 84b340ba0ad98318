#include "content/toolkit/Pages.h"

#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"

namespace Content {

using namespace Engine;

Quenlow::Zimbary::Tools::TweenButton& MakePage(SceneNode& root, std::string title) {
    root.Ensure<Rectangle>().Fill();
    auto& ground = AddWidget<UiImage>(root, "Ground");
    ground.Rectangle().Fill();
    ground.SetColor(Color(Hollow));
    UiText& heading = AddText(root, "Title", std::move(title), 64, Ink, Alignment::MiddleLeft);
    heading.SetBold(true);
    heading.Rectangle().SetPivot({0, 0.5f});
    heading.Rectangle().Place({0, 1}, {800, 90}, {PageMargin, -76});
    return AddCloseButton(root, {1, 1}, {-PageMargin - 36, -76});
}

SceneNode& AddPageSpinner(SceneNode& page) {
    UiImage& plate = AddPlate(page, "Spinner", Paper);
    plate.Rectangle().Place({0.5f, 0.5f}, {480, 260}, {0, -60});
    AddSpinner(plate.Node(), Localized("Waiting"));
    return plate.Node();
}

}
