#include "ui/popups/PopupShade.h"

#include "engine/core/Runtime.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;

namespace {

// Those that are on, the latest last.
struct Shades {
    std::vector<PopupShade*> On;

    void DarkenLatest(bool isDark) const {
        if (!On.empty())
            On.back()->Node().Require<Graphic>().SetEnabled(isDark);
    }
};

}

void PopupShade::OnEnabled() {
    auto& shades = Part<Shades>();
    shades.DarkenLatest(false);
    shades.On.push_back(this);
    shades.DarkenLatest(true);
}

void PopupShade::OnDisabled() {
    auto& shades = Part<Shades>();
    std::erase(shades.On, this);
    shades.DarkenLatest(true);
}

}
