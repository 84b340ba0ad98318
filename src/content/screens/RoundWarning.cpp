#include "content/screens/RoundWarning.h"

#include "activities/zones/CurrentRound.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

namespace {

class OnlyBusyPlayers final : public Component {
public:
    void OnCreated() override { Node().SetActive(ActivitySystem::IsPlayerBusy()); }
};

}

UiText& AddRoundWarning(SceneNode& parent) {
    UiText& warning = AddText(parent, "Warning", Localized("RoundWarning"), 26, Clay);
    warning.Node().Add<OnlyBusyPlayers>();
    return warning;
}

}
