#include "content/ads/AdTestMenu.h"

#include "content/toolkit/Look.h"
#include "engine/ui/Widgets.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

struct Choice {
    AdBehaviour Behaviour;
    const char* Text;
};

constexpr Choice Choices[] = {
    {AdBehaviour::Usual, "does the usual"},
    {AdBehaviour::DoesNotLoad, "doesn't load"},
    {AdBehaviour::NeverAnswers, "never answers"},
    {AdBehaviour::CannotBeShown, "can't be shown"},
    {AdBehaviour::RewardComesLate, "rewards 2 s after the close"},
    {AdBehaviour::NeverRewards, "doesn't reward"},
};

class AdTestMenu final : public Component {
public:
    Handle<UiText> _report;
    Handle<TweenButton> _cross;
    // The buttons, in the order of Choices.
    std::vector<Handle<TweenButton>> _choices;
    Handle<AdNetwork> _network;

    void OnCreated() override {
        _cross->OnClick().Subscribe(this, [this] { Destroy(Node()); });
        for (std::size_t i = 0; i < _choices.size(); ++i)
            _choices[i]->OnClick().Subscribe(
                this, [this, i] { _network->SetNextBehaviour(Choices[i].Behaviour); });
    }

    void OnFrame() override {
        _report->SetText(_network->Report());
        for (std::size_t i = 0; i < _choices.size(); ++i)
            _choices[i]->SetSelected(_network->NextBehaviour() == Choices[i].Behaviour);
    }
};

void BuildTestMenu(SceneNode& root) {
    root.SetName("Ad test menu");
    AddCanvas(root, AdOrder);
    root.Add<CanvasRaycaster>();
    root.Add<GameCover>();
    auto& ground = AddWidget<UiImage>(root, "Ground");
    ground.Rectangle().Fill();
    ground.SetColor(Paper);
    auto& menu = root.Add<AdTestMenu>();
    UiText& title = AddText(root, "Title", "Ads on this machine", 60);
    title.SetBold(true);
    title.Rectangle().Fill(100, 0, 200, 80);
    menu._report = AddText(root, "Report", "", 32, Faded);
    menu._report->Rectangle().Fill(100, 60, 960, 200);

    auto& list = AddWidget<VerticalLayout>(root, "Choices");
    list.Rectangle().SetPlace({0.5f, 0}, {1, 1}, {-10, -70}, {-180, -260});
    list.SetSpacing(18);
    list.SetExpands(true, false);
    AddText(list.Node(), "Title", "The next ad…", 32, Faded);
    for (const Choice& choice : Choices) {
        UiImage& plate = AddPlate(list.Node(), choice.Text, Leaf);
        plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(400, 84));
        AddText(plate.Node(), "Text", choice.Text, 32, Paper, Alignment::MiddleCenter).Rectangle().Fill();
        auto& button = plate.Node().Add<TweenButton>();
        SetSelectionColors(button, Leaf, Clay);
        menu._choices.emplace_back(button);
    }
    menu._cross = AddSilentCloseButton(root, "Close test menu");
}

}

void OpenTestMenu(AdNetwork& network) {
    if (!FindAny<AdTestMenu>())
        OpenOverGame(BuildTestMenu).Require<AdTestMenu>()._network = network;
}

}
