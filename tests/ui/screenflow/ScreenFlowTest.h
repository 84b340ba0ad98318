#pragma once

#include "engine/content/ContentStore.h"
#include "support/UiTest.h"
#include "ui/screenflow/assetprovider/ResourcesAssetProvider.h"
#include "ui/screenflow/ResourcesPopupConfig.h"
#include "ui/screenflow/ResourcesScreenConfig.h"
#include "ui/screenflow/ScreenManager.h"

#include <set>

// Controls the elements of a test and records what they do. "A>" and "A." are the beginning and the end of
// A's Show, "<A" and ".A" those of its Hide, and "A-" means that the popup A goes to the background.
struct ElementScript {
    std::string Trace;
    std::set<std::string> FailingShows;
    std::set<std::string> FailingHides;
    int Frames = 2;

    static ElementScript& Get() { return Engine::Part<ElementScript>(); }

    void Record(const std::string& event) { Trace += (Trace.empty() ? "" : " ") + event; }
};

// An element whose Show and Hide take some frames.
template <class Base>
class TestElement : public Base {
public:
    // The arguments of the last Show, if they were a string.
    std::string _text;

    std::string Letter() const { return this->Node().Name().substr(0, 1); }

    Engine::Routine Show(Quenlow::ScreenFlow::ScreenArguments args) override {
        auto& script = ElementScript::Get();
        const std::string letter = Letter();
        if (const auto* text = args.TryAs<std::string>())
            _text = *text;
        script.Record(letter + ">");
        for (int i = 0; i < script.Frames; ++i)
            co_await Engine::NextFrame();
        if (script.FailingShows.contains(letter))
            throw Engine::InvalidOperationError(letter + " cannot be shown.");
        script.Record(letter + ".");
    }

    Engine::Routine Hide(Quenlow::ScreenFlow::ScreenArguments) override {
        auto& script = ElementScript::Get();
        const std::string letter = Letter();
        script.Record("<" + letter);
        for (int i = 0; i < script.Frames; ++i)
            co_await Engine::NextFrame();
        if (script.FailingHides.contains(letter))
            throw Engine::InvalidOperationError(letter + " cannot be hidden.");
        script.Record("." + letter);
    }
};

class TestScreen final : public TestElement<Quenlow::ScreenFlow::ScreenBase> {};

class TestPopup final : public TestElement<Quenlow::ScreenFlow::PopupBase> {
public:
    void OnGoToBackground(Quenlow::ScreenFlow::ScreenArguments) override {
        ElementScript::Get().Record(Letter() + "-");
    }
};

template <class Element, char Letter>
void BuildElement(Engine::SceneNode& root) {
    root.SetName(std::string(1, Letter));
    root.Add<Element>();
}

// A screen manager with the screens A, B and C and the popups P, Q and R. Each is a built-in resource and
// named by its letter. Tests change the configurations before the first frame.
class ScreenFlowTest : public UiTest {
protected:
    using Trigger = Engine::Handle<Quenlow::ScreenFlow::UIEntityBaseConfig>;

    ScreenFlowTest() {
        auto& content = Engine::Part<Engine::ContentStore>();
        content.Register("A", BuildElement<TestScreen, 'A'>);
        content.Register("B", BuildElement<TestScreen, 'B'>);
        content.Register("C", BuildElement<TestScreen, 'C'>);
        content.Register("P", BuildElement<TestPopup, 'P'>);
        content.Register("Q", BuildElement<TestPopup, 'Q'>);
        content.Register("R", BuildElement<TestPopup, 'R'>);
        for (auto* config : {&A, &B, &C}) {
            Configure(**config, std::string(1, static_cast<char>('A' + Config->Screens.size())));
            (*config)->AllowPopups = true;
            (*config)->CanMoveBackFromHere = true;
            (*config)->CanMoveBackToHere = true;
            Config->Screens.push_back(*config);
        }
        for (auto* config : {&P, &Q, &R}) {
            Configure(**config, std::string(1, static_cast<char>('P' + Config->Popups.size())));
            Config->Popups.push_back(*config);
        }
        Manager.Config = Config;
        Manager.RegisterToScreenChanged(
            [](const std::string& name) { ElementScript::Get().Record("changed:" + name); });
    }

    template <class T>
    void Configure(T& config, const std::string& name) {
        config.SetName(name);
        config.AssetLoadable->_loadingStrategy = Provider;
        config.AssetLoadable->_assetReference = name;
    }

    // Sends a trigger and waits until all transitions have ended.
    void Show(const Trigger& config, Quenlow::ScreenFlow::ScreenArguments args = {}) {
        Manager.SendTrigger(config, std::move(args));
        Settle();
    }

    void Settle() {
        Turn();
        TurnUntil([&] { return !Manager.IsTransiting() && !Manager.IsPreloading(); });
        Turn();
    }

    // Returns and clears the recorded trace.
    static std::string TakeTrace() { return std::exchange(ElementScript::Get().Trace, {}); }

    // Makes a callback that records its name and the element that it gets.
    static Quenlow::ScreenFlow::ScreenCallback CallbackRecorder(const std::string& name) {
        return [name](const Engine::Handle<Quenlow::ScreenFlow::ScreenBase>& element) {
            ElementScript::Get().Record(name + ":" + (element ? element->Name().substr(0, 1) : "none"));
        };
    }

    template <class T = TestScreen>
    static T& Element(const Engine::Handle<Quenlow::ScreenFlow::ScreenBase>& element) {
        return *element.As<T>();
    }

    Engine::Ref<Quenlow::ScreenFlow::AssetProvider::ResourcesAssetProvider> Provider =
        Engine::Make<Quenlow::ScreenFlow::AssetProvider::ResourcesAssetProvider>();
    Engine::Ref<Quenlow::ScreenFlow::ScreenManagerConfig> Config =
        Engine::Make<Quenlow::ScreenFlow::ScreenManagerConfig>();
    Engine::Ref<Quenlow::ScreenFlow::ResourcesScreenConfig> A =
        Engine::Make<Quenlow::ScreenFlow::ResourcesScreenConfig>();
    Engine::Ref<Quenlow::ScreenFlow::ResourcesScreenConfig> B =
        Engine::Make<Quenlow::ScreenFlow::ResourcesScreenConfig>();
    Engine::Ref<Quenlow::ScreenFlow::ResourcesScreenConfig> C =
        Engine::Make<Quenlow::ScreenFlow::ResourcesScreenConfig>();
    Engine::Ref<Quenlow::ScreenFlow::ResourcesPopupConfig> P =
        Engine::Make<Quenlow::ScreenFlow::ResourcesPopupConfig>();
    Engine::Ref<Quenlow::ScreenFlow::ResourcesPopupConfig> Q =
        Engine::Make<Quenlow::ScreenFlow::ResourcesPopupConfig>();
    Engine::Ref<Quenlow::ScreenFlow::ResourcesPopupConfig> R =
        Engine::Make<Quenlow::ScreenFlow::ResourcesPopupConfig>();
    Engine::Canvas& Root = Engine::MakeCanvas("Screens");
    Quenlow::ScreenFlow::ScreenManager& Manager = Root.Node().Add<Quenlow::ScreenFlow::ScreenManager>();
};
