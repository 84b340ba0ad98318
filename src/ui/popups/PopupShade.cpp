/*
 * Keeps the active shades in the order in which they were enabled, and lets the last one darken
 * the screen. Enabling a shade takes over from the one before; disabling it hands back.
 */
#include "ui/popups/PopupShade.h"

#include "engine/core/Runtime.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;

namespace {

// The active shades, the latest last.
struct Shades {
    std::vector<PopupShade*> Active;

    void SetLatestEnabled(bool isEnabled) const {
        if (!Active.empty())
            Active.back()->Node().Require<Graphic>().SetEnabled(isEnabled);
    }
};

}

void PopupShade::OnEnabled() {
    auto& shades = Part<Shades>();
    // Must come before the push, after which the former latest shade is no longer the last entry.
    shades.SetLatestEnabled(false);
    shades.Active.push_back(this);
    shades.SetLatestEnabled(true);
}

void PopupShade::OnDisabled() {
    auto& shades = Part<Shades>();
    std::erase(shades.Active, this);
    // Of three shades, removing the third enables the second; removing the second just enables the
    // third again.
    shades.SetLatestEnabled(true);
}

}
