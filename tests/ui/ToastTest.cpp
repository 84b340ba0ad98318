#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "ui/LocalizedUiTest.h"
#include "ui/toasts/ToastService.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace Gameplay::ToastSystem;
using Localization::LocalizationKey;
using testing::ElementsAre;

namespace {

template <class View>
View& BuildView(SceneNode& root) {
    auto& background = root.Add<UiImage>();
    background.Rectangle().Place({0.5f, 0.5f}, {400, 100});
    auto& fade = root.Add<FadeTween>();
    fade._from = 0;
    fade._to = 1;
    auto& view = root.Add<View>();
    view._background = background;
    view._showAnimation = fade;
    view._icon = AddWidget<UiImage>(background, "Icon");
    view._messageText = AddWidget<UiText>(background, "Message");
    return view;
}

void BuildToast(SceneNode& root) {
    root.SetName("toast");
    BuildView<ToastView>(root);
}

void BuildInteractableToast(SceneNode& root) {
    root.SetName("button toast");
    auto& view = BuildView<InteractableToastView>(root);
    view._toastButton = root.Add<Tools::TweenButton>();
    view._radialTimerImage = AddWidget<UiImage>(*view._background, "Timer");
}

void BuildCanvas(SceneNode& root) {
    root.SetName("toasts");
    root.Add<Canvas>();
    root.Add<CanvasRaycaster>();
}

void BuildPlain(ToastViewConfig& config) {
    config._backgroundColor = {0, 0, 1};
    config._durationInSeconds = 2;
}

void BuildLong(ToastViewConfig& config) {
    config._inheritedConfig = AssetOf(BuildPlain);
    config._overrideDurationInSeconds = true;
    config._durationInSeconds = 4;
}

void BuildConfigs(DefaultToastConfigs& configs) {
    configs._toastConfigs = {{DefaultToastType::Default, AssetOf(BuildPlain)},
        {DefaultToastType::Interactable, AssetOf(BuildLong)}};
}

}

class ToastTest : public LocalizedUiTest {
protected:
    // The texts of the toasts on the screen.
    static std::vector<std::string> Shown() {
        std::vector<std::string> texts;
        for (const auto& view : FindAll<ToastView>())
            texts.push_back(view->_messageText->Text());
        return texts;
    }

    Ref<ToastService> Toasts = Make<ToastService>(AssetOf(BuildConfigs), TemplateOf<ToastView>(BuildToast),
        TemplateOf<InteractableToastView>(BuildInteractableToast), TemplateOf<Canvas>(BuildCanvas));
};

TEST_F(ToastTest, ToastsOverlapAndTheCanvasGoesWithTheLast) {
    EXPECT_FALSE(FindNode("toasts"));
    Toasts->ShowToast(DefaultToastType::Default, {"greeting", ""}, {"Ann"});
    Turn(1);
    Toasts->ShowToast(DefaultToastType::Default, AssetOf(BuildLong), {"?", "Later"});
    EXPECT_THAT(Shown(), ElementsAre("Hello Ann!", "Later"));
    EXPECT_EQ(FindAny<ToastView>()->_background->Color().WithAlpha(1), Color(0, 0, 1));
    EXPECT_FALSE(FindAny<ToastView>()->_icon->Node().IsActive());
    Turn(1);
    EXPECT_THAT(Shown(), ElementsAre("Hello Ann!", "Later")) << "the first toast still fades out";
    Turn(0.5);
    EXPECT_THAT(Shown(), ElementsAre("Later"));
    Turn(2.5);
    Turn(0.5);
    EXPECT_FALSE(FindNode("toasts"));
    EXPECT_EQ(Toasts->ToastCount(), 0);
    EXPECT_THROW(Toasts->ShowToast(DefaultToastType::Error, {"greeting", ""}), KeyNotFoundError);
}

TEST_F(ToastTest, TheButtonActsOnceAndClosesTheToast) {
    int actions = 0;
    Toasts->ShowToast(
        Make<InteractableToastIntent>(AssetOf(BuildLong), LocalizationKey("?", "Undo"), [&] { ++actions; }));
    Turn(1);
    const Handle<InteractableToastView> view = FindAny<InteractableToastView>();
    EXPECT_FLOAT_EQ(view->_radialTimerImage->FillAmount(), 0.75f);
    Click(*view->_toastButton);
    Click(*view->_toastButton);
    EXPECT_EQ(actions, 1);
    Turn(0.5);
    EXPECT_EQ(Toasts->ToastCount(), 0);

    // The view is used again. The countdown of its last toast must not go on.
    Toasts->ShowToast(
        DefaultToastType::Interactable, Make<ToastIntent>(AssetOf(BuildLong), LocalizationKey("?", "!")));
    EXPECT_EQ(FindAny<InteractableToastView>(), view);
    Turn(1);
    EXPECT_FLOAT_EQ(view->_radialTimerImage->FillAmount(), 0.75f);
    Click(*view->_toastButton);
    EXPECT_EQ(actions, 1);
    EXPECT_EQ(Toasts->ToastCount(), 1);
}

TEST_F(ToastTest, AMessageIsNeverSeenTwiceAndGoesOnceItNoLongerHolds) {
    Toasts->ShowToast(DefaultToastType::Default, {"greeting", ""}, {"Ann"});
    Turn(1.5);
    Toasts->ShowToast(DefaultToastType::Default, {"greeting", ""}, {"Ann"});
    Turn(0.1);
    EXPECT_THAT(Shown(), ElementsAre("Hello Ann!"));
    Turn(1.5);
    EXPECT_THAT(Shown(), ElementsAre("Hello Ann!")) << "Its time has begun anew.";
    Turn(1);
    Turn(1);
    EXPECT_EQ(Toasts->ToastCount(), 0);

    bool isOpen = true;
    for (const char* player : {"1", "2", "2"}) {
        const auto toast = Make<InteractableToastIntent>(
            AssetOf(BuildLong), LocalizationKey("?", "Join Bo?"), [] {}, [&] { return isOpen; });
        toast->Subject = player;
        Toasts->ShowToast(toast);
    }
    Turn(1);
    EXPECT_THAT(Shown(), ElementsAre("Join Bo?", "Join Bo?")) << "Two players have this name.";
    isOpen = false;
    Turn(0.1);
    Turn(0.5);
    EXPECT_EQ(Toasts->ToastCount(), 0);
}

TEST_F(ToastTest, AFailureInsideAToastLeavesNothingBehind) {
    Toasts->ShowToast(DefaultToastType::Default, Handle<ToastViewConfig>(), {"greeting", ""});
    EXPECT_EQ(Toasts->ToastCount(), 0);
    EXPECT_FALSE(FindNode("toasts"));
    EXPECT_EQ(Logged(LogLevel::Exception).size(), 1u);
    Toasts->ShowToast(DefaultToastType::Default, {"greeting", ""}, {"Bo"});
    Toasts->Dispose();
    Turn(3);
    Turn(3);
    EXPECT_EQ(Logged(LogLevel::Exception).size(), 1u);
}

TEST_F(ToastTest, ParametersAreAddedToThoseOfTheToast) {
    const ToastIntent intent({}, {"?", "{0} {1} {2}"}, {"a", "b"});
    EXPECT_EQ(intent.GetMessage({"b", "c"}), "a b c") << "Equal ones count once.";
    EXPECT_EQ(intent.Message(), "") << "The last one is missing.";
    EXPECT_EQ(ToastIntent({}, {"?", "{0}{1}"}, {"a", "a"}).Message(), "aa");
}
