#include "things/music/MusicSelectionScreenView.h"

#include "things/music/MusicSelectionController.h"

namespace Quenlow::Zimbary::Gameplay::UI::Music {

using namespace Engine;
using ScreenFlow::ScreenArguments;

void MusicSelectionScreenView::OnCreated() {
    _scrollView->OnCreateItem().Subscribe(this, [this](MusicCellView& view, const Cell&) {
        view.OnSelect().Subscribe(this, &MusicSelectionScreenView::OnItemSelected);
    });
    _scrollView->OnRemoveItem().Subscribe(this, [this](MusicCellView& view, const Cell&) {
        view.OnSelect().Unsubscribe(this, &MusicSelectionScreenView::OnItemSelected);
    });
}

Routine MusicSelectionScreenView::Show(ScreenArguments args) {
    SetController(Make<MusicSelectionController>(*this, args.As<MusicSelectionController::Args>()));
    co_return;
}

}
