#pragma once

#include "session/connection/ConnectionController.h"
#include "things/music/MusicScreenModel.h"
#include "things/music/MusicSelectionScreenView.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/entities/EntityId.h"

namespace Quenlow::Zimbary::Gameplay::UI::Music {

// Lets the player choose the music that his house or vehicle plays for everybody. Each choice is sent to the
// server at once, and the house or vehicle follows its answer.
class MusicSelectionController final : public Engine::Counted, public Engine::IDisposable {
public:
    static constexpr int Silence = -1;

    // The screen's argument.
    struct Args {
        // The entity that plays the music.
        Entities::EntityId AudioPlayer;
        int SelectedAudioItem = Silence;
        // Called when the player leaves by the screen's own button.
        Engine::Callback<void()> CloseCallback;
    };

    MusicSelectionController(MusicSelectionScreenView& view, Args args);

    void Dispose() override;

private:
    using Cell = MusicScreenModel::Cell;

    // Stops the current track, or plays another one.
    void ItemSelected(const Cell& cell);
    void StopCurrentMusic();
    void Close();

    void Play(int track);
    void ShowCurrent();

    const Engine::Handle<MusicSelectionScreenView> _view;
    const Args _args;
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    MusicScreenModel _model;
    int _currentAudioId;
};

}
