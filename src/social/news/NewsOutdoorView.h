#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiText.h"
#include "social/news/InfluencerNewsOutdoorController.h"
#include "social/news/OpenNewsClickableEntity.h"

namespace Quenlow::Zimbary::Gameplay::News {

// A board in the world that shows news cards in turn. Its visible parts are authored as disabled.
class NewsOutdoorView : public Engine::Component {
public:
    // The time for which each card is shown, in seconds.
    int _duration = 30;
    // One element for each face of the board, as in the other lists below.
    std::vector<Engine::Handle<Engine::UiText>> _titleTextList;
    std::vector<Engine::Handle<Engine::UiText>> _descriptionTextList;
    std::vector<Engine::Handle<Engine::SpriteRenderer>> _panelSpriteRendererList;
    Engine::Handle<OpenNewsClickableEntity> _urlLauncher;
    std::vector<Engine::Handle<Engine::Renderer>> _3dModelRenderers;
    std::vector<Engine::Handle<Engine::Collider>> _panelColliders;
    std::vector<Engine::Handle<Engine::Canvas>> _panelCanvases;

    // None if the board has no news.
    virtual Engine::Ref<INewsOutdoorController> NewsOutdoorController() const = 0;

    void OnStarted() override;

    void ChangeVisibility(bool isVisible) const;

    // Shows the cards in turn until cancelled.
    Engine::Task<> PageCycle(Engine::CancellationToken cancellation);

    // Does nothing if the index is out of range.
    void ShowPage(int pageIndex);

    // Opens the link of the visible card.
    void OnButtonPressed();

protected:
    virtual Engine::Task<> LoadDataAndSetupAsync() = 0;

private:
    const std::vector<CardData>& Cards() const { return NewsOutdoorController()->Model()->Cards(); }

    // The visible card, or none.
    const CardData* CurrentPage() const;

    int _currentPageIndex = -1;
};

// A board with the game's news. It stays hidden if InfluencerNewsService is missing.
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
