#include "ui/localization/LocalizeText.h"
#include "engine/scene/Scene.h"
#include "ui/LocalizedUiTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Localization;

class LocalizeTextTest : public LocalizedUiTest {};

TEST_F(LocalizeTextTest, TextElementsAreLocalizedWhenTheyStart) {
    auto& text = AddWidget<UiText>(MakeCanvas("Screen"), "Text");
    text.Node().Add<LocalizeUiText>()._localizationFields = {{text, {"greeting", ""}, {"Cy"}}};
    auto& sign = NewNode("Sign").Add<WorldText>();
    sign.Node().Add<LocalizeWorldText>()._localizationFields = {{sign, {"?", "Open {0}"}, {}}};
    Turn();
    EXPECT_EQ(text.Text(), "Hello Cy!");
    EXPECT_EQ(sign.Text(), "Open {0}");
}
