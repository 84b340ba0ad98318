/*
 * Builds two scrolling pages for many entries. On the list page, a RecycleVerticalListView asks
 * its delegate Town for the number of rows and lets it fill a cell for a given index. On the grid
 * page, Year hands the numbers of the days to its base DynamicScrollView, and DayCell turns such a
 * number into a date and a colour. In both, what a cell shows follows from its number alone, so
 * nothing has to be stored for the entries.
 */
#include "content/tour/Lists.h"

#include "content/toolkit/Look.h"
#include "engine/scene/Template.h"
#include "ui/lists/DynamicScrollView.h"
#include "ui/lists/RecycleVerticalListView.h"

#include <chrono>
#include <numeric>

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::UI::DynamicScrollView;
using Quenlow::Zimbary::Gameplay::UI::IListingItem;
using Vostra::VXCore::Utils::UiUtils::IRecycleListViewDelegate;
using Vostra::VXCore::Utils::UiUtils::RecycleVerticalListView::RecycleVerticalListView;

namespace {

// --- What both pages have in common ---

// Makes the page's column wider than usual, and lets it slide in from farther outside.
void Widen(SceneNode& column, float width) {
    // Needs a column that already has its Rectangle and MoveTween, so it is called after MakePage.
    column.Require<Rectangle>().SetSizeDelta({width, -120});
    // Starts 80 farther out than the width: at -840 for the list and at -1160 for the grid.
    column.Require<MoveTween>()._from = Vector3(-width - 80, 0, 0);
}

// --- The list ---

constexpr int People = 10000;
// The 23 first names, 17 last names, 7 trades and 5 coats have no common divisor. A full name
// therefore returns after 23 * 17 = 391 people, and a name with the same trade and coat after
// 13685, which is more than the town has. An array whose length shares a divisor with another
// would shorten this.
constexpr std::array FirstNames{"Ada", "Bruno", "Carla", "Dario", "Elin", "Faro", "Gitta", "Hugo", "Ines",
    "Jonas", "Kaya", "Levin", "Mira", "Nando", "Olga", "Piet", "Runa", "Silas", "Thea", "Umberto", "Vera",
    "Wim", "Yara"};
constexpr std::array LastNames{"Brook", "Ashby", "Fern", "Hollow", "Marsh", "Pebble", "Quill", "Reed",
    "Sorrel", "Thorn", "Vale", "Willow", "Finch", "Lark", "Moss", "Ember", "Clover"};
constexpr std::array Trades{"bakes bread", "mends clocks", "keeps bees", "drives the tram", "sells flowers",
    "paints signs", "tunes pianos"};
constexpr std::array Coats{Color32(214, 106, 74), Color32(96, 146, 106), Color32(92, 132, 168),
    Color32(206, 158, 72), Color32(146, 108, 156)};

// Wraps around at the end: index 12 of twelve values gives the first one again. The values must
// not be empty, since the remainder of a division by 0 is undefined.
template <class Values>
const auto& Pick(const Values& values, int index) {
    return values[static_cast<std::size_t>(index) % values.size()];
}

// The handles are filled once, by BuildPersonRow. Show then writes all five parts, so that a row
// used again keeps nothing of the person before.
class PersonRow final : public Component {
public:
    Handle<UiImage> _badge;
    Handle<UiText> _letter;
    Handle<UiText> _name;
    Handle<UiText> _trade;
    Handle<UiText> _number;

    // Index 30 gives Hugo (30 % 23 = 7) Lark (30 % 17 = 13), who keeps bees (30 % 7 = 2), in the
    // first coat and with the number 31.
    void Show(int index) {
        const std::string_view first = Pick(FirstNames, index);
        _badge->SetColor(Pick(Coats, index));
        // Takes one byte, so a first name must begin with an ASCII letter.
        _letter->SetText(std::string(first.substr(0, 1)));
        _name->SetText(fmt::format("{} {}", first, Pick(LastNames, index)));
        _trade->SetText(Pick(Trades, index));
        _number->SetText(std::to_string(index + 1));
    }
};

void BuildPersonRow(SceneNode& root) {
    root.SetName("Person");
    root.Add<Rectangle>().SetPlace({0, 1}, {1, 1}, {}, {0, 92});
    UiImage& plate = AddPlate(root, "Plate", Paper);
    plate.Rectangle().Fill();
    auto& row = root.Add<PersonRow>();
    row._badge = AddPlate(root, "Badge", Clay);
    row._badge->Rectangle().Place({0, 0.5f}, {60, 60}, {50, 0});
    row._letter = AddText(row._badge->Node(), "Letter", "", 30, Paper, Alignment::MiddleCenter);
    row._letter->Rectangle().Fill();
    row._name = AddText(root, "Name", "", 30, Ink, Alignment::LowerLeft);
    row._name->SetBold(true);
    // The name and the trade share the side margins of 100 and 120, which keep them clear of the
    // badge and the number. Change them in both.
    row._name->Rectangle().Fill(100, 44, 120, 0);
    row._trade = AddText(root, "Trade", "", 24, Faded);
    row._trade->Rectangle().Fill(100, 0, 120, 50);
    row._number = AddText(root, "Number", "", 24, Faded, Alignment::MiddleRight);
    row._number->Rectangle().Fill(0, 0, 28, 0);
}

// The hooks for removal are empty because a row holds nothing that must be released: the next call
// of PopulateEachCell overwrites it.
class Town final : public Component, public IRecycleListViewDelegate {
public:
    int GetNumOfCells() override { return People; }

    // BuildPersonRow also adds the PersonRow that PopulateEachCell expects on each cell.
    Handle<Rectangle> GetCellTemplate() override { return TemplateOf<Rectangle>(BuildPersonRow); }

    void OnBeforeRemoveCell(Rectangle&, int) override {}

    void OnBeforeDestroyViewableCell(Rectangle&, int) override {}

    void OnListCreated() override {}

    void PopulateEachCell(Rectangle& cell, int index, bool) override { cell.Get<PersonRow>()->Show(index); }

    float GetCellDistance() override { return 12; }
};

void BuildListPage(SceneNode& root) {
    SceneNode& column = MakePage(root, "The town", "Ten thousand people live here.");
    Widen(column, 760);
    ScrollArea& area = AddScrollArea(column);
    auto& list = area.Node().Add<RecycleVerticalListView>();
    list._contentRecTransform = area.Content();
    list._component = area.Node().Add<Town>();
    AddBackButton(column);
}

// --- The grid ---

constexpr int DaysInYear = 365;
constexpr int DaysInWeek = 7;
constexpr std::array MonthNames{
    "Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
// The colours of the first days of the months. The days between are blended.
constexpr std::array MonthColors{Color32(70, 112, 168), Color32(84, 164, 172), Color32(104, 168, 120),
    Color32(150, 180, 92), Color32(200, 184, 84), Color32(226, 170, 76), Color32(228, 142, 72),
    Color32(218, 110, 76), Color32(198, 86, 92), Color32(166, 82, 120), Color32(132, 88, 148),
    Color32(96, 96, 164)};

class DayCell final : public UiComponent, public IListingItem<int> {
public:
    Handle<UiImage> _plate;
    Handle<UiText> _day;
    Handle<UiText> _month;

    // The day counts from 0: 0 is the 1st of January and 364 the 31st of December. 2025 has no
    // leap day, which fits DaysInYear.
    void Init(const int& dayOfYear) override {
        using namespace std::chrono;
        const year_month_day date = sys_days(2025y / January / 1) + days(dayOfYear);
        const auto day = static_cast<int>(static_cast<unsigned>(date.day()));
        // Counts from 0 here, to serve as an index into the names and colours.
        const auto month = static_cast<int>(static_cast<unsigned>(date.month())) - 1;
        // The share of the next month's colour grows with the day: the 15th of February is 15/31,
        // or about 48 %, on the way to March. In December the index month + 1 is 12, which Pick
        // wraps to January, so the year ends in the colour it began with.
        _plate->SetColor(Lerp(Color(Pick(MonthColors, month)), Color(Pick(MonthColors, month + 1)),
            static_cast<float>(day) / 31));
        _day->SetText(std::to_string(day));
        _month->SetText(Pick(MonthNames, month));
    }
};

void BuildDayCell(SceneNode& root) {
    root.SetName("Day");
    auto& cell = root.Add<DayCell>();
    cell._plate = AddPlate(root, "Plate", Leaf);
    cell._plate->Rectangle().Fill();
    cell._day = AddText(root, "Day", "", 44, Paper, Alignment::MiddleCenter);
    cell._day->SetBold(true);
    cell._day->Rectangle().Fill(0, 24, 0, 0);
    cell._month = AddText(root, "Month", "", 22, Paper, Alignment::LowerCenter);
    cell._month->Rectangle().Fill(0, 14, 0, 0);
}

// Generates its cells in OnStarted and not in a constructor, because BuildGridPage sets the
// template, the grid and the scroll area after adding the component.
class Year final : public DynamicScrollView<DayCell, int> {
public:
    void OnStarted() override {
        std::vector<int> days(DaysInYear);
        std::iota(days.begin(), days.end(), 0);
        Generate(std::move(days));
    }
};

void BuildGridPage(SceneNode& root) {
    SceneNode& column = MakePage(root, "The year", "Each day has a colour of its own.");
    Widen(column, 1080);
    ScrollArea& area = AddScrollArea(column);
    auto& grid = area.Content()->Node().Add<GridLayout>();
    // 365 days in 7 columns make 53 rows, the last with a single day.
    grid.SetColumns(DaysInWeek);
    // Seven cells of 120 and six gaps of 12 are 912 wide, which stays below the column's 1080.
    // Larger cells may need a wider column.
    grid.SetCellSize({120, 120});
    grid.SetSpacing(12);
    grid.SetChildAlignment(Alignment::UpperCenter);
    area.Content()->Node().Add<ContentFitter>().SetFits(false, true);
    auto& year = area.Node().Add<Year>();
    year._scrollRect = area;
    year._gridLayout = grid;
    year._template = TemplateOf<DayCell>(BuildDayCell);
    year._canOverrideItemRectTransform = true;
    year._itemBufferCount = {0, 1};
    // Enough to fill the window at once.
    year._maxSlotInstantiationsPerFrame = 10 * DaysInWeek;
    AddBackButton(column);
}

}

void ConfigureListPage(AddressableScreenConfig& config) {
    ConfigurePage(config, "List", BuildListPage);
}

void ConfigureGridPage(AddressableScreenConfig& config) {
    ConfigurePage(config, "Grid", BuildGridPage);
}

}
