#include "engine/ui/ControlSelection.h"

#include "engine/core/Clock.h"
#include "engine/device/DeviceInfo.h"
#include "engine/input/InputActionLoop.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/UiEvents.h"
#include "engine/values/Text.h"

namespace Engine {

namespace {

// Seconds until a direction that is held moves the selection a second time.
constexpr double FirstPause = 0.4;
// Seconds between all further moves.
constexpr double Pause = 0.12;
// How far a step moves the handle of a slider, as a fraction of its way.
constexpr float SliderStep = 0.1f;
// The frame lies over everything else.
constexpr int FrameOrder = 32000;
// What can be typed without a keyboard.
constexpr std::u32string_view Letters =
    U"abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789 -_.@";
constexpr Color32 Bright(255, 214, 92);
constexpr Color32 Taken(110, 240, 150);
constexpr Color32 Dark(30, 24, 34);

bool IsTyping() {
    return Part<Input>().IsTextWanted();
}

// Whether the control is a key that a text field gets.
bool IsForTyping(const InputControl& control) {
    return IsTyping() && control.Device().Layout() == "Keyboard";
}

// Whether a finger is on the screen. The stick and the buttons there act as those of a gamepad.
bool IsTouched() {
    return std::ranges::any_of(Part<Input>().FindAll("<Touchscreen>/touch*/press"), &InputControl::IsPressed);
}

// The one of the four directions that is nearest to this one.
Vector2 AlongAxis(const Vector2& direction) {
    return std::abs(direction.x) > std::abs(direction.y) ? Vector2(glm::sign(direction.x), 0)
                                                         : Vector2(0, glm::sign(direction.y));
}

// Types without a keyboard, at the end of the text. Up and down change the last letter to the next or
// previous one, right adds a letter, and left removes one.
void ChangeLetter(TextField& field, const Vector2& direction) {
    const std::u32string text = ToUtf32(field.Text());
    std::size_t letter = 0;
    field.OnKey({.Key = "end"});
    if (direction.x <= 0 && !text.empty()) {
        const std::size_t former = Letters.find(text.back());
        letter = (former + (direction.y > 0 ? 1 : Letters.size() - 1)) % Letters.size();
        field.OnKey({.Key = "backspace"});
    }
    if (direction.x >= 0)
        field.OnKey({.Text = ToUtf8(Letters.substr(letter, 1))});
}

// The weighted distance of a control in this direction, or in any direction for (0, 0). None if the control
// does not lie in this direction.
std::optional<float> DistanceOf(const Rect& control, const Rect& from, const Vector2& direction) {
    const Vector2 way = control.Center() - from.Center();
    const Vector2 gap = glm::max(glm::abs(way) - (from.Size() + control.Size()) * 0.5f, Vector2());
    const float aside = direction == Vector2() ? 0 : glm::dot(gap, Vector2(1) - glm::abs(direction));
    if (direction != Vector2() && glm::dot(way, direction) <= std::max(aside / 2, 1.0f))
        return {};
    // What lies closely beside the control, and not beyond its end, comes after what lies ahead.
    const bool isBeyond = glm::dot(way, direction) > glm::dot(from.Size(), glm::abs(direction)) / 2;
    const float detour = aside > 0 && !isBeyond ? Length(way) : 0;
    // A gap across the direction counts more than one along it. Of controls that are equally near, the one
    // whose middle is nearest comes first.
    return Length(gap) + 3 * aside + detour + 0.1f * Length(way);
}

const ShownControl* FindNearest(const std::vector<ShownControl>& controls, const Handle<SceneNode>& selected,
    const Rect& from, const Vector2& direction) {
    const Handle<ScrollArea> area = selected ? selected->GetInParents<ScrollArea>() : nullptr;
    const ShownControl* nearest = nullptr;
    float least = 0;
    for (const ShownControl& control : controls) {
        // What has been scrolled out of sight is reached from within its scroll area only.
        if (control.Node == selected || (control.HiddenIn && control.HiddenIn != area))
            continue;
        const std::optional<float> distance = DistanceOf(control.Place, from, direction);
        if (distance && (!nearest || *distance < least)) {
            nearest = &control;
            least = *distance;
        }
    }
    return nearest;
}

}

// A bright line between two dark ones, which can be seen on any ground.
class ControlSelection::Frame final : public Graphic {
public:
    // Puts the frame around a box on the screen.
    void Surround(const Rect& place, const Color32& color) {
        SetColor(color);
        _line = std::max(std::floor(Part<DeviceInfo>().ScreenSize().y / 360), 1.0f);
        Rectangle().Place({0, 0}, place.Size() + Vector2(6 * _line), place.Center());
    }

    void Paint(DrawList& list, const Engine::Color& color) override {
        PaintBorder(list, 0, 3 * _line, Dark);
        PaintBorder(list, _line, _line, Color32(color));
    }

private:
    void PaintBorder(DrawList& list, float inset, float width, const Color32& color) const {
        const Vector2 low = Rectangle().Area().Min() + Vector2(inset);
        const Vector2 high = Rectangle().Area().Max() - Vector2(inset);
        list.AddRectangle(Rect::Between(low, {high.x, low.y + width}), color);
        list.AddRectangle(Rect::Between({low.x, high.y - width}, high), color);
        list.AddRectangle(Rect::Between(low, {low.x + width, high.y}), color);
        list.AddRectangle(Rect::Between({high.x - width, low.y}, high), color);
    }

    float _line = 1;
};

ControlSelection::ControlSelection()
    // UiEvents is made first, so that it runs first in each frame: a text field gets the Enter key before
    // this class clicks a control with it.
    : _events(Part<UiEvents>())
    , _atInput(Part<Input>().Applied().Subscribe([this](const InputEvent& event) { OnInput(event); })) {}

ControlSelection::~ControlSelection() {
    Part<Input>().Applied().Unsubscribe(_atInput);
}

void ControlSelection::Follow(const InputActionMap& actions) {
    const auto subscribe = [&](const char* action, std::function<void(const InputActionContext&)> handler) {
        actions.FindAction(action, IfMissing::Throw)->Performed().Subscribe(std::move(handler));
    };
    subscribe("Navigate", [this](const InputActionContext& context) { OnNavigate(context); });
    subscribe("Submit", [this](const InputActionContext& context) { OnSubmit(context); });
    for (const char* const pointer : {"Point", "Click"})
        subscribe(pointer, [this](const InputActionContext&) { Hide(); });
}

void ControlSelection::SetFilter(Filter filter) {
    _filter = std::move(filter);
    Hide();
}

void ControlSelection::OnNavigate(const InputActionContext& context) {
    const Vector2 direction = AlongAxis(context.Vector);
    if (direction == Vector2()) {
        // Text that is typed by holding the key down must not reach a field that the key has selected.
        if (std::exchange(_held, nullptr))
            _due.emplace_back([this] { Focus(); });
        return;
    }
    const InputControl& control = *context.Control;
    if (IsForTyping(control))
        return;
    if (!MaySelect(control)) {
        // A text field that the selection has come across must not keep the player from walking.
        if (_events.Selected() == _selected)
            _events.Select(nullptr);
        Hide();
        return;
    }
    if (_held && _direction == direction)
        return;
    _held = &control;
    _direction = direction;
    _nextMove = Clock::RealTime() + FirstPause;
    Move(direction);
}

void ControlSelection::OnSubmit(const InputActionContext& context) {
    if (IsForTyping(*context.Control))
        return;
    if (!_selected && IsTyping())
        SelectFocused();
    if (_selected) {
        const bool isKey = context.Control->Device().Layout() == "Keyboard";
        _due.emplace_back([this, selected = _selected, isKey] {
            if (selected)
                Submit(*selected, isKey);
        });
        Part<InputActionLoop>().Consume();
    } else if (MaySelect(*context.Control)) {
        Move({});
    }
}

bool ControlSelection::MaySelect(const InputControl& control) const {
    return (!_filter || _filter(control)) && !IsTouched();
}

void ControlSelection::Submit(SceneNode& control, bool isKey) {
    // A popup may have covered the control since the last frame was drawn.
    const std::vector<ShownControl> controls = FindControls();
    if (std::ranges::find(controls, Handle(&control), &ShownControl::Node) == controls.end())
        return;
    const bool isTyped = !isKey && control.Get<TextField>();
    if (isTyped || control.Get<IHandleControl>())
        _hasHandle = !_hasHandle;
    if (isTyped)
        Focus();
    else if (!control.Get<IHandleControl>())
        Click(control);
}

void ControlSelection::OnInput(const InputEvent& event) {
    const bool isTab = event.Control && event.Control->Name() == "tab" && event.Control->IsPressed();
    if (!isTab || event.IsRepeat || IsTyping() || !MaySelect(*event.Control))
        return;
    const auto& input = Part<Input>();
    const bool isBackwards =
        input.At("<Keyboard>/leftShift").IsPressed() || input.At("<Keyboard>/rightShift").IsPressed();
    _due.emplace_back([this, isBackwards] { MoveOn(isBackwards); });
}

void ControlSelection::LeaveTextField(const KeyEvent& event) {
    if (!MaySelect(Part<Input>().At("<Keyboard>/" + event.Key)))
        return;
    if (event.Key == "tab") {
        MoveOn(event.HasShift);
    } else {
        Move({0, event.Key == "upArrow" ? 1 : -1});
        Focus();
    }
}

bool ControlSelection::TryMoveHandle(const Vector2& direction) const {
    if (!_selected)
        return false;
    if (const Handle<IHandleControl> control = _selected->Get<IHandleControl>(); control && _hasHandle) {
        control->MoveHandle(direction);
        return true;
    }
    if (const Handle<TextField> field = _selected->Get<TextField>(); field && _hasHandle) {
        ChangeLetter(*field, direction);
        return true;
    }
    const Handle<Slider> slider = _selected->Get<Slider>();
    if (!slider || direction.x == 0)
        return false;
    if (slider->IsInteractable())
        slider->SetNormalizedValue(Clamp01(slider->NormalizedValue() + direction.x * SliderStep));
    return true;
}

void ControlSelection::Move(const Vector2& direction) {
    if (TryMoveHandle(direction))
        return;
    const std::vector<ShownControl> controls = FindControls();
    const Handle<SceneNode> selected = IsTyping() ? _events.Selected() : _selected;
    const auto start = std::ranges::find(controls, selected, &ShownControl::Node);
    const Vector2 middle = Part<DeviceInfo>().ScreenSize() * 0.5f;
    // The selection begins where it ended, or in the middle of the screen.
    const ShownControl* const nearest =
        start == controls.end()
            ? FindNearest(controls, nullptr, _place.value_or(Rect::Between(middle, middle)), {})
            : FindNearest(controls, selected, start->Place, direction);
    if (nearest)
        Select(*nearest);
    else if (selected)
        ScrollBeside(*selected, direction);
}

void ControlSelection::MoveOn(bool isBackwards) {
    std::vector<ShownControl> controls = FindControls();
    if (IsTyping()) {
        std::vector<ShownControl> fields;
        std::ranges::copy_if(controls, std::back_inserter(fields), [](const ShownControl& control) {
            const Handle<TextField> field = control.Node->Get<TextField>();
            return field && field->IsInteractable();
        });
        // With a single text field, Tab goes to the next control of any kind; otherwise it could not leave
        // the field.
        if (fields.size() > 1)
            controls = std::move(fields);
    }
    if (controls.empty())
        return;
    const Handle<SceneNode> selected = IsTyping() ? _events.Selected() : _selected;
    if (isBackwards)
        std::ranges::reverse(controls);
    const auto found = std::ranges::find(controls, selected, &ShownControl::Node);
    const bool isLast = found == controls.end() || found + 1 == controls.end();
    const ShownControl& next = isLast ? controls.front() : *(found + 1);
    if (next.Node == selected)
        return;
    Select(next);
    Focus();
}

void ControlSelection::Select(const ShownControl& control) {
    _events.Select(nullptr);
    _selected = control.Node;
    _name = control.Node->Name();
    _hasHandle = false;
    _place = control.Place;
    BringIntoView(control);
}

void ControlSelection::SelectFocused() {
    const std::vector<ShownControl> controls = FindControls();
    const auto focused = std::ranges::find(controls, _events.Selected(), &ShownControl::Node);
    if (focused == controls.end())
        return;
    Select(*focused);
    Focus();
}

void ControlSelection::Focus() {
    const Handle<Selectable> control = _selected ? _selected->Get<Selectable>() : nullptr;
    if (control && control->IsInteractable())
        _events.Select(_selected);
}

void ControlSelection::Hide() {
    _selected = nullptr;
    _place.reset();
    _held = nullptr;
}

void ControlSelection::Process() {
    for (const auto& act : std::exchange(_due, {}))
        act();
    if (!_held)
        return;
    if (!MaySelect(*_held)) {
        Hide();
    } else if (Clock::RealTime() >= _nextMove) {
        _nextMove = Clock::RealTime() + Pause;
        Move(_direction);
    }
}

void ControlSelection::ShowFrame() {
    if (_place) {
        const std::vector<ShownControl> controls = FindControls();
        // A form may have moved the player on to another text field.
        auto shown =
            std::ranges::find(controls, IsTyping() ? _events.Selected() : _selected, &ShownControl::Node);
        // A control that was made anew, or was behind a popup, is selected again.
        if (shown == controls.end())
            shown = std::ranges::find_if(controls, [&](const ShownControl& control) {
                return control.Node->Name() == _name &&
                       Distance(control.Place.Center(), _place->Center()) < 1;
            });
        _selected = shown == controls.end() ? nullptr : shown->Node;
        _hasHandle = _hasHandle && _selected;
        if (_selected) {
            _name = _selected->Name();
            _place = shown->Place;
        }
    }
    if (!_frame && _selected) {
        auto& canvas = NewNode("Selection").Add<Canvas>();
        canvas.SetSortOrder(FrameOrder);
        _frame = AddWidget<Frame>(canvas, "Frame");
    }
    if (_frame)
        _frame->SetEnabled(static_cast<bool>(_selected));
    if (_selected)
        _frame->Surround(*_place, _hasHandle ? Taken : Bright);
}

}
