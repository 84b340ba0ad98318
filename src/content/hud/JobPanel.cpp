#include "content/hud/JobPanel.h"

#include "activities/jobs/ActivityHudController.h"
#include "activities/visibility/ActivityVisibilityRule.h"
#include "activities/visibility/ElementVisibility.h"
#include "content/hud/Columns.h"
#include "content/sounds/Sounds.h"
#include "content/toolkit/Gems.h"
#include "content/toolkit/Look.h"
#include "foundation/services/ServiceLocator.h"
#include "player/players/PlayerService.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ActivitySystem::UI::ActivityHudController;
using Server::DataStructures::ActivityId;

namespace {

// Hides the panel's content until there is a local player, since the visibility rule needs his job.
class EmptyWithoutPlayer final : public Component {
public:
    Handle<SceneNode> _content;

    void OnEnabled() override {
        const auto players = Utils::ServiceLocator::Get<Player::PlayerService>();
        _content->SetActive(players->TryGetLocalPlayer() != nullptr);
    }
};

// Hides the notification of an earning, unless a minute has just been completed. Each time the HUD returns,
// its controller goes through the earnings of the whole shift again.
class OnlyWhenEarned final : public Component {
public:
    void OnEnabled() override {
        const auto player = Utils::ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
        if (!player || std::fmod(player->ActivityTracker()->TimeInCurrentActivity(), 60.0f) > 1)
            Node().SetActive(false);
    }
};

// Rings when the shift ends. Each time the HUD returns after that, its controller shows the end anew.
class EndBell final : public Component {
public:
    Handle<SceneNode> _end;

    void OnEnabled() override { _isOver = true; }

    void OnFrame() override {
        if (!std::exchange(_isOver, _end->IsActive()) && _isOver)
            Utils::ServiceLocator::Get<QLCore::AudioSystem::AudioService>()->PlayAudioEffect(
                AssetOf(BuildClosingBell));
    }

private:
    bool _isOver = true;
};

// Lets its object grow, rise slowly and shrink again.
class Rising final : public Tween {
protected:
    void Begin() override { _start = Get<Engine::Rectangle>()->AnchoredPosition(); }

    void Show(float progress) override {
        constexpr float Growing = 0.12f;
        constexpr float Shrinking = 0.88f;
        const float size = std::min(progress / Growing, (1 - progress) / (1 - Shrinking));
        Transform().SetLocalScale(Vector3(Ease(Easing::OutBack, Clamp01(size))));
        Get<Engine::Rectangle>()->SetAnchoredPosition(_start + Vector2(0, 26 * progress));
    }

private:
    Vector2 _start;
};

// Adds the notification of an earning, like "+10", which rises from below to the clock.
void AddEarning(SceneNode& clock, ActivityHudController& controller) {
    UiImage& plate = AddPlate(clock, "Earning", Leaf);
    plate.Rectangle().SetPivot({0.5f, 1});
    plate.Rectangle().Place({0.5f, 0}, {140, 58}, {0, -38});
    plate.SetTakesPointer(false);
    auto& gem = AddWidget<UiImage>(plate.Node(), "Gem");
    gem.SetSprite(AssetOf(BuildCurrencyIcons).GetOrDefault(WalletSystem::Currency::HardCurrency));
    gem.Rectangle().Place({0, 0.5f}, Vector2(44), {36, 0});
    controller._earningText = AddText(plate.Node(), "Text", "", 34, Paper, Alignment::MiddleCenter);
    controller._earningText->SetBold(true);
    controller._earningText->SetWraps(false);
    controller._earningText->Rectangle().Fill(56, 0, 10, 0);
    plate.Node().Add<OnlyWhenEarned>();
    auto& rising = plate.Node().Add<Rising>();
    rising._duration = 2.4f;
    rising._easing = Easing::Linear;
    rising._playsWhenEnabled = true;
    rising.Completed().Subscribe(&rising, [&plate] { plate.Node().SetActive(false); });
    controller._earningNotification = plate.Node();
    plate.Node().SetActive(false);
}

}

void AddJobPanel(SceneNode& hud) {
    // The clock stands higher than the wishes of the guests at the counter.
    SceneNode& panel = AddRectangle(ColumnOn(hud, ShiftColumn), "Shift").Node();
    panel.Add<LayoutElement>().SetPreferredSize(Vector2(190, 68));
    UiImage& plate = AddPlate(panel, "Clock", Paper);
    plate.Rectangle().Fill();
    plate.SetTakesPointer(false);
    panel.Add<EmptyWithoutPlayer>()._content = plate.Node();

    auto& controller = panel.Add<ActivityHudController>();
    controller._timer = AddText(plate.Node(), "Time", "", 40, Ink, Alignment::MiddleCenter);
    controller._timer->SetBold(true);
    controller._timer->Rectangle().Fill();
    AddEarning(plate.Node(), controller);
    UiImage& done = AddPlate(plate.Node(), "Done", Leaf);
    done.Rectangle().Fill();
    done.SetTakesPointer(false);
    UiText& text = AddText(done.Node(), "Text", "", 25, Paper, Alignment::MiddleCenter);
    text.Rectangle().Fill(12, 0, 12, 0);
    SetLocalizedText(text, "JobDone");
    controller._completedState = done.Node();
    plate.Node().Add<EndBell>()._end = done.Node();

    const auto rule = Make<VisibilityRules::ActivityVisibilityRule>();
    rule->_rules.Set(ActivityId::Bartender, true);
    panel.Add<VisibilityRules::ElementVisibility>()._resolvers = {rule};
}

}
