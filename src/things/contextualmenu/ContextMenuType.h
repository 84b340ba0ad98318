#pragma once

namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu {

// What of the local player's a menu is for.
enum class ContextMenuType : int { House, Vehicle };

}
