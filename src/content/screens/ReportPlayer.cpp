#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Fields.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"
#include "social/report/ReportPlayerView.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::ReportPlayer;
using Quenlow::Zimbary::Gameplay::UI::ListOfToggles;

namespace {

struct Reason {
    ReportPlayerReasons Reason;
    const char* Text;
};

constexpr Reason Reasons[] = {
    {ReportPlayerReasons::Bullying, "ReportBullying"},
    {ReportPlayerReasons::HateSpeech, "ReportHateSpeech"},
    {ReportPlayerReasons::InappropriateBehaviour, "ReportBehaviour"},
    {ReportPlayerReasons::InapropriateName, "ReportName"},
    {ReportPlayerReasons::Hack, "ReportHack"},
    {ReportPlayerReasons::ScamAndPhishing, "ReportScam"},
};

void BuildReportPlayer(SceneNode& root) {
    SceneNode& column = AddPopupColumn(root, 760, Localized("ReportTitle"));
    auto& view = root.Add<ReportPlayerView>();
    view._playerName = AddText(column, "Name", "", 30, Faded);
    view._playerNameKey = {"ReportPlayer", "{0}"};
    view._toggles = column.Add<ListOfToggles>();
    for (const Reason& reason : Reasons) {
        view._reasons.push_back(reason.Reason);
        view._toggles->_toggles.emplace_back(AddToggle(column, reason.Text, Localized(reason.Text)));
    }
    view._reportPhrase = AddTextField(column, "Explanation", Localized("ReportExplanation"));
    view._confirm = AddButton(column, "Confirm", Localized("ReportConfirm"), Clay);
    view._close = AddButton(column, "Close", Localized("Back"), Faded);
}

}

void ConfigureReportPlayer(AddressablePopupConfig& config) {
    config.SetName("ReportPlayer");
    config._asset->_assetReference = BuildReportPlayer;
}

}
