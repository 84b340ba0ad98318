#include "ui/popups/DelayedAcceptanceScreenParams.h"
#include "ui/popups/GenericPopup.h"
#include "ui/popups/ScreenManagerExtensions.h"
#include "ui/popups/WaitingPopup.h"
#include "ui/screenflow/ScreenFlowTest.h"
#include "ui/screenflow/UIScreenFlowTrigger.h"

using namespace Engine;
using namespace Quenlow::ScreenFlow;
using namespace Quenlow::Zimbary::Gameplay;
using Quenlow::Zimbary::Tools::TweenButton;
using testing::ElementsAre;
using testing::HasSubstr;
using UI::GenericPopup;
using Utils::Extensions::ScreenManagerExtensions;

namespace {

TweenButton& AddButton(SceneNode& parent, const std::string& name, float x) {
    auto& image = AddWidget<UiImage>(parent, name);
    image.Rectangle().Place({0.5f, 0.5f}, {200, 80}, {x, 0});
    return image.Node().Add<TweenButton>();
}

void BuildGenericPopup(SceneNode& root) {
    root.SetName("P");
    auto& popup = root.Add<GenericPopup>();
    popup._title = MakeText(root, "Title", "");
    popup._body = MakeText(root, "Body", "");
    popup._continueButton = AddButton(root, "Continue", -300);
    popup._cancelButton = AddButton(root, "Cancel", 0);
    popup._closeButton = AddButton(root, "Close", 300);
    popup._buttonText = MakeText(popup._continueButton->Node(), "Text", "");
    popup._cancelButtonText = MakeText(popup._cancelButton->Node(), "Text", "");
}

void BuildWaitingPopup(SceneNode& root) {
    root.SetName("Q");
    root.Add<WaitingPopup::WaitingPopup>();
}

// The screen A is shown. P is the popup for messages, Q the waiting popup.
class GamePopupsTest : public ScreenFlowTest {
protected:
    GamePopupsTest() {
        Part<ContentStore>().Register("P", BuildGenericPopup);
        Part<ContentStore>().Register("Q", BuildWaitingPopup);
        A->AllowStackablePopups = true;
        Show(A);
        TakeTrace();
    }

    GenericPopup& ShowMessage(const GenericPopup::Args& args) {
        Show(P, args);
        return Element<GenericPopup>(Manager.CurrentPopupInstance());
    }

    static Callback<void()> EventRecorder(const std::string& event) {
        return [event] { ElementScript::Get().Record(event); };
    }
};

class ButtonCommand final : public UIScreenFlowTrigger {
public:
    Handle<Quenlow::ScreenFlow::ScreenManager> _manager;

    Handle<Quenlow::ScreenFlow::ScreenManager> ScreenManager() const override { return _manager; }
};

}

TEST_F(GamePopupsTest, AMessageHasTheButtonsOfItsArguments) {
    GenericPopup& full = ShowMessage({"Title", "Body", {"Yes", EventRecorder("yes")},
        GenericPopup::Args::ButtonInfo("No", EventRecorder("no")), EventRecorder("close")});
    EXPECT_EQ(full._title->Text(), "Title");
    EXPECT_EQ(full._body->Text(), "Body");
    EXPECT_EQ(full._buttonText->Text(), "Yes");
    EXPECT_EQ(full._cancelButtonText->Text(), "No");
    TakeTrace();
    Click(*full._continueButton);
    Click(*full._cancelButton);
    Click(*full._closeButton);
    EXPECT_EQ(TakeTrace(), "yes no close");
    EXPECT_EQ(Manager.PopupStackCount(), 1) << "No button closes it by itself.";

    GenericPopup& plain = ShowMessage({"Title", "Body", {"Yes", {}}});
    EXPECT_FALSE(plain._cancelButton->Node().IsActive() || plain._closeButton->Node().IsActive());
    TakeTrace();
    Click(*plain._continueButton);
    EXPECT_EQ(TakeTrace(), "");
}

TEST_F(GamePopupsTest, AMessageWithoutItsArgumentsDoesNotOpen) {
    const auto shown = Manager.Show(P, std::string("Hello"));
    Settle();
    EXPECT_FALSE(shown.Get());
    EXPECT_EQ(Manager.PopupStackCount(), 0);
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre(HasSubstr("CastError")));
}

TEST_F(GamePopupsTest, AControlledPopupIsClosedByItsHandle) {
    // The commands to open and to close the popup wait until the manager is free.
    Manager.SendTrigger(B);
    const auto opening = ScreenManagerExtensions::ShowControlledPopup(Manager, Q);
    Settle();
    const Ref<IDisposable> popup = Await(opening);
    EXPECT_EQ(Manager.CurrentPopupConfig(), Q);
    Manager.SendTrigger(R);
    popup->Dispose();
    Settle();
    EXPECT_EQ(Manager.PopupStackCount(), 1);
    popup->Dispose();
    Settle();
    EXPECT_EQ(Manager.CurrentPopupConfig(), R) << "Only the first call finds the popup.";
}

TEST_F(GamePopupsTest, OpeningAControlledPopupCompletesEvenIfItCannotOpen) {
    A->AllowPopups = false;
    const Ref<IDisposable> none = Await(ScreenManagerExtensions::ShowControlledPopup(Manager, Q));
    none->Dispose();
    EXPECT_FALSE(Manager.IsTransiting());
}

TEST_F(GamePopupsTest, OnlyAScreensFirstAnswerCounts) {
    const TaskSource<bool> answer;
    const ScreenArguments args = Make<Utils::ScreenParams::DelayedAcceptanceScreenParams>(answer);
    const auto& params = args.As<Utils::ScreenParams::DelayedAcceptanceScreenParams>();
    params.AcceptEndOfActivity().TrySetResult(true);
    params.AcceptEndOfActivity().TrySetResult(false);
    EXPECT_TRUE(answer.Task().Get());
}

TEST_F(GamePopupsTest, ButtonsSendTheirCommands) {
    Button& button = MakeButton(Root.Node(), "Command", "Go");
    auto& command = button.Node().Add<ButtonCommand>();
    Turn();
    Click(button);
    EXPECT_FALSE(Manager.IsTransiting()) << "There is no manager to command.";

    command._manager = Manager;
    const auto click = [&](ScreenFlowTriggerMode mode, const Trigger& entity = nullptr) {
        // New screens are added in front of the button.
        button.Node().SetSiblingIndex(Root.Node().ChildCount());
        command.Mode = mode;
        command.UiEntity = entity;
        Click(button);
        Settle();
    };
    click(ScreenFlowTriggerMode::Trigger, B);
    EXPECT_EQ(Manager.CurrentScreenConfig(), B);
    click(ScreenFlowTriggerMode::Trigger, R);
    EXPECT_EQ(Manager.CurrentPopupConfig(), R);
    click(ScreenFlowTriggerMode::ClosePopup);
    EXPECT_EQ(Manager.PopupStackCount(), 0);
    click(ScreenFlowTriggerMode::MoveBack);
    EXPECT_EQ(Manager.CurrentScreenConfig(), A);

    command.Mode = ScreenFlowTriggerMode{7};
    EXPECT_THROW(command.ProcessTrigger(), ArgumentOutOfRangeError);
}
