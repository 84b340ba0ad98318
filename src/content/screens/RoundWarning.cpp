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
    void OnCreated() override {
        const auto players = Utils::ServiceLocator::TryGet<Player::PlayerService>();
        const auto player = players ? players->TryGetLocalPlayer() : nullptr;
        Node().SetActive(
            ActivitySystem::IsPlayerOnRound() || (player && player->ActivityTracker()->IsInPaidShift()));
    }
};

}

UiText& AddRoundWarning(SceneNode& parent) {
    UiText& warning = AddText(parent, "Warning", Localized("RoundWarning"), 26, Clay);
    warning.Node().Add<OnlyBusyPlayers>();
    return warning;
}

}
