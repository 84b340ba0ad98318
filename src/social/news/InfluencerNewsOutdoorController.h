#pragma once

#include "engine/core/Event.h"
#include "social/news/InfluencerNewsOutdoorModel.h"
#include "social/news/InteractableOutdoorController.h"

namespace Quenlow::Zimbary::Gameplay::News {

class InfluencerNewsOutdoorView;

enum class NewsOutdoorControllerState : int { NotLoaded, Loading, Loaded };

// The interface between a news board and its controller.
class INewsOutdoorController {
public:
    virtual ~INewsOutdoorController() = default;
    // May be none.
    virtual const Engine::Ref<InfluencerNewsOutdoorModel>& Model() const = 0;
    virtual void ProcessAction(const CardData& card) = 0;
};

// Loads the news cards once for all boards. The last board that is destroyed releases them.
class InfluencerNewsOutdoorController final : public InteractableOutdoorController,
                                              public INewsOutdoorController,
                                              public Engine::IDisposable {
public:
    static constexpr std::size_t MAX_CARDS = 4;

    // Raised when a load has ended. A call to Load raises it at once if the cards are loaded already.
    Engine::EventPort<void()>& OnDataUpdated() { return _onDataUpdated; }

    NewsOutdoorControllerState State() const { return _state; }

    const std::vector<Engine::Handle<InfluencerNewsOutdoorView>>& Views() const { return _views; }

    void Initialize();

    // Does nothing while another load is running.
    Engine::Task<> Load();

    void RegisterView(const Engine::Handle<InfluencerNewsOutdoorView>& view) { _views.push_back(view); }

    void UnregisterView(const Engine::Handle<InfluencerNewsOutdoorView>& view) { std::erase(_views, view); }

    const Engine::Ref<InfluencerNewsOutdoorModel>& Model() const override { return _model; }

    void ProcessAction(const CardData& card) override { InteractableOutdoorController::ProcessAction(card); }

    // A running load is cancelled silently.
    void Dispose() override;

private:
    Engine::Ref<InfluencerNewsOutdoorModel> _model;
    NewsOutdoorControllerState _state = NewsOutdoorControllerState::NotLoaded;
    std::vector<Engine::Handle<InfluencerNewsOutdoorView>> _views;
    Engine::Event<void()> _onDataUpdated;
};

}
