#include "things/houses/screens/TerrainSelectorScreen.h"

#include "things/houses/screens/TerrainSelectionController.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

using namespace Engine;
using ScreenFlow::ScreenArguments;

Routine TerrainSelectorScreen::Show(ScreenArguments) {
    _controller = Make<TerrainSelectionController>(*this);
    co_return;
}

Routine TerrainSelectorScreen::Hide(ScreenArguments) {
    DropController();
    co_return;
}

void TerrainSelectorScreen::DropController() {
    if (const auto controller = std::exchange(_controller, nullptr))
        controller->Dispose();
}

}
