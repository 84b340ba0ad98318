/*
 * Builds a page with three tabs. The array Tabs pairs each title with the function that fills its
 * panel, and BuildControlsPage makes a button and a panel from each entry. The TabsController
 * reports the index of the selected button, and the page activates the panel with the same index.
 * Within the panels, the controls act through subscriptions that hold handles to the texts and
 * images they change.
 */
#include "content/tour/Controls.h"

#include "content/toolkit/Look.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/buttons/ListOfToggles.h"
#include "ui/input/InputManager.h"
#include "ui/tabs/TabsController.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::InputSystem::InputManager;
using Quenlow::Zimbary::Gameplay::UI::ListOfToggles;
using Quenlow::Zimbary::Gameplay::UI::TweenToggle;
using Quenlow::Zimbary::Gameplay::UI::Tabs::TabButton;
using Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using Quenlow::Zimbary::Tools::TweenButton;

namespace {

constexpr Color32 Water(92, 152, 196);
constexpr std::array Lamps{"Kitchen", "Hall", "Garden"};

// The panel of a tab.
SceneNode& AddPanel(SceneNode& column, std::string name) {
    SceneNode& panel = AddRectangle(column, std::move(name)).Node();
    auto& layout = panel.Add<VerticalLayout>();
    layout.SetSpacing(20);
    layout.SetExpands(true, false);
    return panel;
}

void BuildSwitches(SceneNode& panel) {
    UiText& lit = AddText(panel, "Lit", "All lamps are off.", 28, Faded);
    auto& list = panel.Add<ListOfToggles>();
    for (const char* lamp : Lamps) {
        TweenButton& button = AddButton(panel, lamp, lamp, Faded);
        SetSelectionColors(button, Faded, Leaf);
        // The list reports a toggle by its index, which is then looked up in Lamps, so the toggles
        // must be added in the order of that array.
        list._toggles.emplace_back(button.Node().Add<TweenToggle>());
    }
    list.OnToggleSelected().Subscribe([text = Handle(lit)](int index, bool isOn) {
        // Index 1 switched on gives "Hall: on." An index beyond the array would throw in at()
        // instead of reading past its end.
        text->SetText(fmt::format("{}: {}.", Lamps.at(static_cast<std::size_t>(index)), isOn ? "on" : "off"));
    });
}

void BuildSlider(SceneNode& panel) {
    UiText& value = AddText(panel, "Value", "Half full", 28, Faded);
    UiImage& barrel = AddPlate(panel, "Barrel", Hollow);
    barrel.Node().Add<LayoutElement>().SetPreferredSize(Vector2(400, 160));
    UiImage& water = AddPlate(barrel.Node(), "Water", Water);
    // The second corner's height is the level, so 0.5 fills half of the barrel. This agrees with
    // the text "Half full" and with the slider's first value; change the three together.
    water.Rectangle().SetPlace({0, 0}, {1, 0.5f}, {}, {});
    Slider& slider = MakeSlider(panel, "Level");
    slider.Node().Ensure<LayoutElement>().SetPreferredSize(Vector2(400, 48));
    StyleAsPlate(*slider.Node().FindDescendant("Track")->Get<UiImage>(), Hollow);
    StyleAsPlate(*slider.FillRectangle()->Get<UiImage>(), Water);
    StyleAsPlate(*slider.HandleRectangle()->Get<UiImage>(), Ink);
    // Set without a notification and before the subscription, so that the text starts as "Half
    // full" and not as "50 % full".
    slider.SetValue(0.5f, Notify::Nobody);
    slider.Changed().Subscribe([water = Handle(water), text = Handle(value)](float level) {
        water->Rectangle().SetPlace({0, 0}, {1, level}, {}, {});
        // The text is rounded and the water is not: a level of 0.256 reads "26 % full".
        text->SetText(fmt::format("{:.0f} % full", level * 100));
    });
}

// Looks the manager up at each call, so the page can be built before the manager is registered. It
// has to be there once the field is selected.
InputManager& InputActions() {
    return *ServiceLocator::Get<InputManager>();
}

void BuildTextField(SceneNode& panel) {
    UiText& greeting = AddText(panel, "Greeting", "Who are you?", 28, Faded);
    TextField& name = MakeTextField(panel, "Name", "Your name");
    name.Node().Ensure<LayoutElement>().SetPreferredSize(Vector2(400, 72));
    StyleAsPlate(*name.Get<UiImage>(), Ink);
    // Otherwise the letters would also steer the player.
    name.Selected().Subscribe([](const std::string&) { InputActions().EnterTextInputMode(); });
    // Ends the mode that the selection began; otherwise it would outlast the typing.
    name.Deselected().Subscribe([](const std::string&) { InputActions().LeaveTextInputMode(); });
    name.Changed().Subscribe([text = Handle(greeting)](const std::string& value) {
        // An emptied field brings the question back instead of greeting nobody.
        text->SetText(value.empty() ? "Who are you?" : "Hello, " + value + "!");
    });
}

struct Tab {
    const char* Title;
    void (*Build)(SceneNode&);
};

// The order counts: it sets the places of the buttons, the indices of the panels, and which tab is
// open at first, namely the one at 0.
constexpr std::array Tabs{Tab{"Press", BuildSwitches}, Tab{"Drag", BuildSlider}, Tab{"Type", BuildTextField}};

void BuildControlsPage(SceneNode& root) {
    SceneNode& column = MakePage(root, "Controls", "Press, drag and type.");
    SceneNode& row = AddRectangle(column, "Tabs").Node();
    row.Add<LayoutElement>().SetPreferredSize(Vector2(400, 72));
    auto& layout = row.Add<HorizontalLayout>();
    layout.SetSpacing(12);
    layout.SetExpands(true, false);
    auto& tabs = row.Add<TabsController>();
    std::vector<Handle<SceneNode>> panels;
    for (const Tab& tab : Tabs) {
        TweenButton& button = AddButton(row, tab.Title, tab.Title, Faded);
        button.Node().Require<LayoutElement>().SetPreferredSize(Vector2(100, 72));
        SetSelectionColors(button, Faded, Clay);
        // The button and its panel are added in the same round of the loop, which keeps their
        // indices equal.
        tabs._tabButtonList.emplace_back(button.Node().Add<TabButton>());
        SceneNode& panel = AddPanel(column, std::string(tab.Title) + " panel");
        tab.Build(panel);
        panels.emplace_back(panel);
    }
    // The handles are copied into the lambda, because the vector ends with this function and the
    // page lives on.
    tabs.OnTabChanged().Subscribe([panels](int selected) {
        for (std::size_t i = 0; i < panels.size(); ++i)
            panels[i]->SetActive(static_cast<int>(i) == selected);
    });
    // Has to follow the subscription, through which the panels learn of a change. Until then none
    // of them has been switched off.
    tabs.ChangeTabSelected(0);
    AddBackButton(column);
}

}

void ConfigureControlsPage(AddressableScreenConfig& config) {
    ConfigurePage(config, "Controls", BuildControlsPage);
}

}
