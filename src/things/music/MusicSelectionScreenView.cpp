#include "things/music/MusicSelectionScreenView.h"

#include "things/music/MusicSelectionController.h"

namespace Quenlow::Zimbary::Gameplay::UI::Music {

using namespace Engine;
using ScreenFlow::ScreenArguments;

void MusicSelectionScreenView::OnCreated() {
    _scrollView->SubscribeToCells(&MusicCellView::OnSelect, this, &MusicSelectionScreenView::OnItemSelected);
}

Routine MusicSelectionScreenView::Show(ScreenArguments args) {
    SetController(Make<MusicSelectionController>(*this, args.As<MusicSelectionController::Args>()));
    co_return;
}

}
