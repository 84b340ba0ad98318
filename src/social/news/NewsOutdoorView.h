#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiText.h"
#include "social/news/InfluencerNewsOutdoorController.h"
#include "social/news/OpenNewsClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::News {

// A board in the world that shows one card after the other. What there is to see of it begins switched off.
class NewsOutdoorView : public Engine::Component {
public:
    // For how long each card is shown, in seconds.
    int _duration = 30;
    // One for each face.
    std::vector<Engine::Handle<Engine::UiText>> _titleTextList;
    std::vector<Engine::Handle<Engine::UiText>> _descriptionTextList;
    std::vector<Engine::Handle<Engine::SpriteRenderer>> _panelSpriteRendererList;
    Engine::Handle<OpenNewsClickableEntity> _urlLauncher;
    std::vector<Engine::Handle<Engine::Renderer>> _3dModelRenderers;
    std::vector<Engine::Handle<Engine::Collider>> _panelColliders;
    std::vector<Engine::Handle<Engine::Canvas>> _panelCanvases;

    // None for a board that has no news.
    virtual Engine::Ref<INewsOutdoorController> NewsOutdoorController() const = 0;

    void OnStarted() override;

    void ChangeVisibility(bool isVisible) const;

    // Shows the cards in turn until it is cancelled.
    Engine::Task<> PageCycle(Engine::CancellationToken cancellation);

    // Does nothing if there is no such card.
    void ShowPage(int pageIndex);

    // Follows the link of the card on show.
    void OnButtonPressed();

protected:
    virtual Engine::Task<> LoadDataAndSetupAsync() = 0;

private:
    const std::vector<CardData>& Cards() const { return NewsOutdoorController()->Model()->Cards(); }

    // None while no card is on show.
    const CardData* CurrentPage() const;

    int _currentPageIndex = -1;
};

// A board with the game's news. Without the service of news it stays hidden.
class InfluencerNewsOutdoorView final : public NewsOutdoorView {
public:
    Engine::Ref<INewsOutdoorController> NewsOutdoorController() const override {
        return _currentModelProvider;
    }

    void OnCreated() override;
    void OnDestroyed() override;

protected:
    Engine::Task<> LoadDataAndSetupAsync() override;

private:
    void OnDataIsLoaded();

    Engine::Ref<InfluencerNewsOutdoorController> _currentModelProvider;
};

}
