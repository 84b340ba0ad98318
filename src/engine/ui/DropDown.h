#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UiText.h"

namespace Engine {

// Shows the chosen one of several options; a click opens the list of all.
class DropDown final : public Selectable, public IPointerClickHandler {
public:
    const std::vector<std::string>& Options() const { return _options; }

    // Keeps the value, unless there are too few options for it.
    void SetOptions(std::vector<std::string> options);

    // The index of the chosen option.
    int Value() const { return _value; }

    // The value is clamped to the number of options.
    void SetValue(int value, Notify notify = Notify::Listeners);

    // The text that shows the chosen option.
    const Handle<UiText>& Caption() const { return _caption; }

    void SetCaption(Handle<UiText> caption);

    EventPort<void(int)>& Changed() { return _changed; }

    // --- The list, which lies over everything else; a click beside it closes it ---

    bool IsOpen() const { return static_cast<bool>(_list); }

    void Open();
    void Close();

    void OnDisabled() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void ShowValue();

    std::vector<std::string> _options;
    int _value = 0;
    Handle<UiText> _caption;
    Handle<SceneNode> _list;
    Event<void(int)> _changed;
};

}
