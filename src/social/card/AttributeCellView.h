#pragma once

#include "engine/ui/UiText.h"
#include "social/card/AttributeEntry.h"
#include "ui/buttons/TweenButton.h"
#include "ui/lists/DynamicScrollView.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// Shows a role or trait, with a button to add or remove it.
class AttributeCellView final : public Engine::UiComponent, public UI::IListingItem<AttributeEntry> {
public:
    Engine::Handle<Engine::UiText> _name;
    Engine::Handle<Tools::TweenButton> _addButton;
    Engine::Handle<Tools::TweenButton> _removeButton;

    // Raised by a click on either button.
    Engine::EventPort<void(AttributeCellView&)>& OnClick() { return _onClick; }

    const AttributeEntry& Entry() const { return _entry; }

    void Init(const AttributeEntry& entry) override {
        _entry = entry;
        _name->SetText(entry.Description);
        _addButton->Node().SetActive(entry.ActionButton == AttributeEntry::ActionType::Add);
        _removeButton->Node().SetActive(entry.ActionButton == AttributeEntry::ActionType::Remove);
    }

    void OnCreated() override {
        for (const auto& button : {_addButton, _removeButton})
            button->OnClick().Subscribe(this, [this] { _onClick.Raise(*this); });
    }

private:
    AttributeEntry _entry;
    Engine::Event<void(AttributeCellView&)> _onClick;
};

class AttributesDynamicScrollView final : public UI::DynamicScrollView<AttributeCellView, AttributeEntry> {};

}
