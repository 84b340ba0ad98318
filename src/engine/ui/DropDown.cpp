/*
 * Keeps the index of the chosen option, shows its text in the caption, and builds the list anew
 * each time it opens. Open lays a clear cover over the root canvas and puts the rows on it. A
 * click on the cover runs Close; one on a row runs Close and then SetValue, which raises Changed
 * if the value differs. The handle of the cover is also what tells whether the list is open.
 */
#include "engine/ui/DropDown.h"

#include "engine/core/Runtime.h"
#include "engine/ui/Widgets.h"

namespace Engine {

namespace {

// The list lies over all other canvases.
constexpr int ListOrder = 30000;
constexpr float MostRows = 8;
constexpr Color Row{0.22f, 0.25f, 0.33f};
constexpr Color ChosenRow{0.25f, 0.4f, 0.65f};

}

void DropDown::SetOptions(std::vector<std::string> options) {
    _options = std::move(options);
    // With 3 options, a value of 5 becomes 2. Without options it is 0, which ShowValue must not
    // use as an index. Changed isn't raised here.
    _value = std::clamp(_value, 0, std::max(static_cast<int>(_options.size()) - 1, 0));
    Close();
    ShowValue();
}

void DropDown::SetValue(int value, Notify notify) {
    value = std::clamp(value, 0, std::max(static_cast<int>(_options.size()) - 1, 0));
    if (_value == value)
        return;
    _value = value;
    ShowValue();
    if (notify == Notify::Listeners)
        _changed.Raise(value);
}

void DropDown::SetCaption(Handle<UiText> caption) {
    _caption = std::move(caption);
    ShowValue();
}

void DropDown::ShowValue() {
    if (_caption)
        _caption->SetText(_options.empty() ? "" : _options[static_cast<std::size_t>(_value)]);
}

void DropDown::Open() {
    const Canvas* const canvas = NearestCanvas();
    if (IsOpen() || _options.empty() || !canvas)
        return;
    Engine::Rectangle& screen = canvas->Root().Rectangle();
    auto& cover = AddWidget<UiImage>(screen.Node(), Name() + " list");
    cover.SetColor(Color::Clear);
    cover.Rectangle().Fill();
    auto& layer = cover.Node().Add<Canvas>();
    // The cover needs its own order to lie on top, and its own raycaster to get clicks.
    layer.SetOverridesSorting(true);
    layer.SetSortOrder(ListOrder);
    cover.Node().Add<CanvasRaycaster>();
    cover.Node().Add<Button>().Clicked().Subscribe(this, &DropDown::Close);
    _list = &cover.Node();

    const std::array<Vector3, 4> corners = Rectangle().WorldCorners();
    const Vector2 low(screen.ToLocal(corners[0]));
    const Vector2 high(screen.ToLocal(corners[2]));
    const float row = high.y - low.y;
    // If the root reaches from y = 0 to 600 and the control from 50 to 80, four rows of 30 don't
    // fit below, so they go above, up to 200. If neither side has room, the list goes below.
    const float height = row * std::min(static_cast<float>(_options.size()), MostRows);
    // The list lies below the control, or above it if there is only room there.
    const bool isBelow = low.y - height >= screen.Area().Y || high.y + height > screen.Area().Max().y;
    ScrollArea& rows = MakeScrollArea(cover.Node(), "Options");
    rows.SetLimit(ScrollLimit::Hard);
    rows.Rectangle().SetPivot({0, isBelow ? 1 : 0});
    rows.Rectangle().Place(screen.Pivot(), {high.x - low.x, height}, {low.x, isBelow ? low.y : high.y});
    for (std::size_t i = 0; i < _options.size(); ++i) {
        Button& option = MakeButton(rows.Content()->Node(), _options[i], _options[i]);
        option.Rectangle().SetSizeDelta({high.x - low.x, row});
        option.TargetGraphic()->SetColor(static_cast<int>(i) == _value ? ChosenRow : Row);
        const auto label = option.GetInChildren<UiText>();
        if (_caption) {
            label->SetStyle(_caption->Style());
            label->SetColor(_caption->Color());
            label->Rectangle().SetOffsets(
                _caption->Rectangle().OffsetMin(), _caption->Rectangle().OffsetMax());
        }
        // Closing first lets listeners of Changed find the list closed.
        option.Clicked().Subscribe(this, [this, i] {
            Close();
            SetValue(static_cast<int>(i));
        });
    }
    // Puts the chosen row near the middle: for value 10 of 20, (10 - 4) / 12 gives position 0.5.
    // The first rows clamp to 1, the top.
    const float rest = static_cast<float>(_options.size()) - MostRows;
    if (rest > 0)
        rows.SetVerticalPosition(1 - Clamp01((static_cast<float>(_value) - MostRows / 2) / rest));
}

void DropDown::Close() {
    Destroy(std::exchange(_list, nullptr));
}

// The list hangs below the root canvas, not this control, so it must be removed explicitly.
void DropDown::OnDisabled() {
    Close();
    Selectable::OnDisabled();
}

void DropDown::OnPointerClick(PointerEvent& event) {
    if (ReactsTo(event))
        Open();
}

}
