#include "social/news/NewsOutdoorView.h"

#include "engine/core/Log.h"
#include "engine/tasks/Waits.h"
#include "foundation/services/ServiceLocator.h"
#include "social/news/InfluencerNewsService.h"

namespace Quenlow::Zimbary::Gameplay::News {

using namespace Engine;

void NewsOutdoorView::OnStarted() {
    _urlLauncher->OpenHouseConstructionMenu().Subscribe(this, &NewsOutdoorView::OnButtonPressed);
    LoadDataAndSetupAsync().Forget();
}

void NewsOutdoorView::ChangeVisibility(bool isVisible) const {
    for (const auto& renderer : _3dModelRenderers)
        renderer->SetEnabled(isVisible);
    for (const auto& collider : _panelColliders)
        collider->SetEnabled(isVisible);
    for (const auto& canvas : _panelCanvases)
        canvas->SetEnabled(isVisible);
}

Task<> NewsOutdoorView::PageCycle(CancellationToken cancellation) {
    _currentPageIndex = -1;
    while (true) {
        if (Cards().empty()) {
            co_await Delay(1, cancellation);
            continue;
        }
        ShowPage((_currentPageIndex + 1) % static_cast<int>(Cards().size()));
        co_await Delay(_duration, cancellation);
    }
}

void NewsOutdoorView::ShowPage(int pageIndex) {
    if (pageIndex >= static_cast<int>(Cards().size()))
        return;
    _currentPageIndex = pageIndex;
    const CardData& page = *CurrentPage();
    for (const auto& title : _titleTextList)
        title->SetText(page.title);
    for (const auto& description : _descriptionTextList)
        description->SetText(page.desc);
    const Ref<Sprite> picture = NewsOutdoorController()->Model()->GetSpriteByUrl(page.thumbUrl);
    for (const auto& panel : _panelSpriteRendererList)
        panel->SetSprite(picture);
}

void NewsOutdoorView::OnButtonPressed() {
    if (const CardData* page = CurrentPage())
        NewsOutdoorController()->ProcessAction(CardData(*page));
}

const CardData* NewsOutdoorView::CurrentPage() const {
    const auto index = static_cast<std::size_t>(_currentPageIndex);
    return _currentPageIndex >= 0 && index < Cards().size() ? &Cards()[index] : nullptr;
}

void InfluencerNewsOutdoorView::OnCreated() {
    if (const auto service = Utils::ServiceLocator::TryGet<InfluencerNewsService>()) {
        _currentModelProvider = service->InfluencerNewsOutdoorController();
        _currentModelProvider->Initialize();
    }
}

Task<> InfluencerNewsOutdoorView::LoadDataAndSetupAsync() {
    if (!_currentModelProvider)
        co_return;
    _currentModelProvider->RegisterView(this);
    _currentModelProvider->OnDataUpdated().Subscribe(this, &InfluencerNewsOutdoorView::OnDataIsLoaded);
    _currentModelProvider->Load().Forget();
    co_await NextFrame();
}

void InfluencerNewsOutdoorView::OnDataIsLoaded() {
    _currentModelProvider->OnDataUpdated().Unsubscribe(this, &InfluencerNewsOutdoorView::OnDataIsLoaded);
    if (!IsOn())
        return;
    if (_currentModelProvider->State() == NewsOutdoorControllerState::NotLoaded) {
        Log::Error("Error getting creators panel data");
        return;
    }
    ChangeVisibility(true);
    PageCycle(LifeToken()).Forget();
}

void InfluencerNewsOutdoorView::OnDestroyed() {
    if (!_currentModelProvider)
        return;
    _currentModelProvider->UnregisterView(this);
    if (_currentModelProvider->Views().empty())
        _currentModelProvider->Dispose();
}

}
