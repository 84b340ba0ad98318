#include "player/hand/hud/HotBarItemView.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

using namespace Engine;

void HotBarItemView::OnCreated() {
    _holdableButton->OnClick().Subscribe(this, &HotBarItemView::OnClick);
    _gestureButton->OnClick().Subscribe(this, &HotBarItemView::OnClick);
    ChangeData({});
}

void HotBarItemView::OnClick() {
    if (_data)
        _onHotBarAction.Raise(HotBarActionData(*_data));
}

void HotBarItemView::ChangeData(Data actionData) {
    ChangeSelection(false);
    const bool wasEmpty = !_data;
    _data = std::move(actionData);
    const auto shows = [this](HotBarActionType type) { return _data && _data->Type() == type; };
    _holdableButton->Node().SetActive(shows(HotBarActionType::HOLDABLE));
    _gestureButton->Node().SetActive(shows(HotBarActionType::GESTURE));
    if (!_data || wasEmpty)
        _favoriteAnimation->Node().SetActive(_data.has_value());
    if (_data && _data->Item())
        _thumbnail->LoadThumbnail(_data->Item()->Icon()).Forget();
    else
        _thumbnail->LoadBlankThumbnail(Color::Clear, false).Forget();
}

void HotBarItemView::ChangeSelection(bool selected) {
    _holdableButton->SetSelected(selected);
    _gestureButton->SetSelected(selected);
}

}
