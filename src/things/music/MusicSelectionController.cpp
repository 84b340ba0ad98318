#include "things/music/MusicSelectionController.h"

#include "session/features/EntityFeature.h"

namespace Quenlow::Zimbary::Gameplay::UI::Music {

using Utils::ServiceLocator;

MusicSelectionController::MusicSelectionController(MusicSelectionScreenView& view, Args args)
    : _view(view)
    , _args(std::move(args))
    , _screenManager(ServiceLocator::Get<ScreenFlow::ScreenManager>())
    , _connectionController(ServiceLocator::Get<Connection::ConnectionController>())
    , _model(*view._tagFilter, _args.SelectedAudioItem)
    , _currentAudioId(_args.SelectedAudioItem) {
    view.ItemSelected().Subscribe(this, &MusicSelectionController::ItemSelected);
    view.CloseScreen().Subscribe(this, &MusicSelectionController::Close);
    view._currentMusicCell->OnClick().Subscribe(this, &MusicSelectionController::StopCurrentMusic);
    view.Initialize(_model.Items());
    ShowCurrent();
}

void MusicSelectionController::Dispose() {
    if (!_view)
        return;
    _view->ItemSelected().Unsubscribe(this, &MusicSelectionController::ItemSelected);
    _view->CloseScreen().Unsubscribe(this, &MusicSelectionController::Close);
    if (_view->_currentMusicCell)
        _view->_currentMusicCell->OnClick().Unsubscribe(this, &MusicSelectionController::StopCurrentMusic);
}

void MusicSelectionController::ItemSelected(const Cell& cell) {
    Play(cell->IsSelected ? Silence : cell->Item->Id());
}

void MusicSelectionController::StopCurrentMusic() {
    Play(Silence);
}

void MusicSelectionController::Play(int track) {
    const auto& connection = _connectionController->Connection();
    if (track == _currentAudioId || !connection)
        return;
    connection->Entity->SendAudioSourceUpdate(_args.AudioPlayer, track, "");
    _currentAudioId = track;
    _model.SelectItem(_model.TryGetItem(track));
    ShowCurrent();
    _view->RefreshItemList();
}

void MusicSelectionController::ShowCurrent() {
    if (const Cell& current = _model.SelectedItem())
        _view->_currentMusicCell->Show(*current->Item);
    else
        _view->_currentMusicCell->Hide();
}

void MusicSelectionController::Close() {
    _screenManager->MoveBack();
    if (_args.CloseCallback)
        _args.CloseCallback();
}

}
