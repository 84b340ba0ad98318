#include "things/houses/screens/TerrainSelectorScreen.h"

#include "things/houses/screens/TerrainSelectionController.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

using namespace Engine;
using ScreenFlow::ScreenArguments;

Routine TerrainSelectorScreen::Show(ScreenArguments) {
    SetController(Make<TerrainSelectionController>(*this));
    co_return;
}

}
