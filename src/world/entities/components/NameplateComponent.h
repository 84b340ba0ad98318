#pragma once

#include "engine/core/Log.h"
#include "foundation/values/ObservableValue.h"
#include "world/entities/AEntityComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Components {

// Whether the name over a player's head is shown. It is hidden while a HideScope exists.
class NameplateComponent final : public NoMessageComponent {
public:
    // Hides the name for as long as it exists.
    class [[nodiscard]] HideScope {
    public:
        HideScope(HideScope&&) noexcept = default;

        HideScope& operator=(HideScope&& other) noexcept {
            std::swap(_nameplate, other._nameplate);
            return *this;
        }

        ~HideScope() {
            // A destructor must not throw, so the failure of a subscriber is logged.
            if (_nameplate)
                Engine::Log::Guard([this] { _nameplate->CountHiding(-1); });
        }

    private:
        friend class NameplateComponent;

        explicit HideScope(NameplateComponent& nameplate)
            : _nameplate(&nameplate) {}

        Engine::Ref<NameplateComponent> _nameplate;
    };

    HideScope Hide() {
        CountHiding(1);
        return HideScope(*this);
    }

    bool IsVisible() const { return _isVisible.Value(); }

    Engine::EventPort<void(const bool&)>& VisibilityChanged() { return _isVisible.Changed(); }

private:
    void CountHiding(int change) {
        _hidingCount += change;
        _isVisible.SetValue(_hidingCount == 0);
    }

    int _hidingCount = 0;
    Utils::ObservableValue<bool> _isVisible{true};
};

}
