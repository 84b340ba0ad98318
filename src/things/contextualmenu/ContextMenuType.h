#pragma once

namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu {

// The local player's property that a menu is for.
enum class ContextMenuType : int { House, Vehicle };

}
