#include "ui/components/MultiImageViewer.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;

void MultiImageViewer::OnCreated() {
    SetHasPictures(false);
    if (_automatic) {
        _left->Node().SetActive(false);
        _right->Node().SetActive(false);
        return;
    }
    _left->OnClick().Subscribe(this, &MultiImageViewer::StepBack);
    _right->OnClick().Subscribe(this, &MultiImageViewer::StepForward);
}

void MultiImageViewer::RestartCycle() {
    StopRoutine(_cycle);
    if (_automatic && !_thumbs.empty() && IsOn())
        _cycle = StartRoutine(Cycle());
}

void MultiImageViewer::SetHasPictures(bool hasPictures) {
    _spinner->SetActive(!hasPictures);
    _holder->Node().SetActive(hasPictures);
}

void MultiImageViewer::SetThumbs(Thumbs thumbs) {
    _thumbs = std::move(thumbs);
    RestartCycle();
    SetHasPictures(!_thumbs.empty());
    if (_thumbs.empty())
        return;
    for (std::size_t i = 0; i < std::min(_thumbs.size(), _bullets.size()); ++i) {
        _bullets[i]->Node().SetActive(true);
        _bullets[i]->SetEmpty();
    }
    Show(0);
}

void MultiImageViewer::Step(int offset) {
    if (_thumbs.empty())
        return;
    if (const Handle<BulletImage> bullet = CurrentBullet())
        bullet->SetEmpty();
    Show((_currentIndex + _thumbs.size() + static_cast<std::size_t>(offset)) % _thumbs.size());
}

void MultiImageViewer::Show(std::size_t index) {
    _currentIndex = index;
    if (const Handle<BulletImage> bullet = CurrentBullet())
        bullet->SetFull();
    _holder->SetTexture(_thumbs[index]);
}

Handle<BulletImage> MultiImageViewer::CurrentBullet() const {
    return _currentIndex < _bullets.size() ? _bullets[_currentIndex] : nullptr;
}

Routine MultiImageViewer::Cycle() {
    while (true) {
        co_await Delay(_timeToCycle);
        StepForward();
    }
}

}
