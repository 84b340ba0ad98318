/*
 * Guards the loading of the news cards with a state: a load without data returns to NotLoaded, so
 * a later call can try again. Initialize must run before Load, which uses the model unchecked, and
 * keeps a model that already exists.
 */
#include "social/news/InfluencerNewsOutdoorController.h"

namespace Quenlow::Zimbary::Gameplay::News {

using namespace Engine;

void InfluencerNewsOutdoorController::Initialize() {
    if (!_model)
        _model = Make<InfluencerNewsOutdoorModel>();
}

Task<> InfluencerNewsOutdoorController::Load() {
    if (_state == NewsOutdoorControllerState::Loading)
        co_return;
    if (_state == NewsOutdoorControllerState::NotLoaded) {
        _state = NewsOutdoorControllerState::Loading;
        co_await _model->LoadNews(MAX_CARDS);
        _state =
            _model->NewsData() ? NewsOutdoorControllerState::Loaded : NewsOutdoorControllerState::NotLoaded;
    }
    _onDataUpdated.Raise();
}

void InfluencerNewsOutdoorController::Dispose() {
    if (_model)
        _model->Dispose();
    _state = NewsOutdoorControllerState::NotLoaded;
    _views.clear();
}

}
