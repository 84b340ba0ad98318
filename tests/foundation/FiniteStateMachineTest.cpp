#include "foundation/machine/ClassyFiniteStateMachine.h"

#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Vostra::VXCore::Utils::FiniteStateMachine;
using testing::ElementsAre;

enum class Lamp { Off, On, Broken, Gone };
enum class Push { Short, Long, Hammer, Lose };

class LampState final : public ClassyFiniteState {
public:
    LampState(std::string name, std::vector<std::string>& events)
        : _name(std::move(name))
        , _events(events) {}

    void OnEnter() override {
        _events.push_back("+" + _name);
        if (Entered)
            Entered();
    }

    void OnExit() override { _events.push_back("-" + _name); }

    Routine OnUpdate() override {
        for (;;) {
            _events.push_back(_name);
            if (Updated)
                Updated();
            co_await NextFrame();
        }
    }

    std::function<void()> Entered;
    std::function<void()> Updated;

private:
    std::string _name;
    std::vector<std::string>& _events;
};

class LampMachine final : public ClassyFiniteStateMachine<Lamp, Push> {
public:
    LampMachine(Lamp initial, States states, Handle<Component> runner)
        : ClassyFiniteStateMachine(std::move(states), std::move(runner)) {
        EnterNextState(initial);
    }

protected:
    std::map<StateTransition, Lamp> Transitions() const override {
        return {{{Lamp::Off, Push::Short}, Lamp::On}, {{Lamp::On, Push::Short}, Lamp::Off},
            {{Lamp::On, Push::Long}, Lamp::On}, {{Lamp::On, Push::Hammer}, Lamp::Off},
            {{Lamp::On, Push::Lose}, Lamp::Gone}};
    }

    std::map<Push, Lamp> AnyStateTransitions() const override { return {{Push::Hammer, Lamp::Broken}}; }
};

class FiniteStateMachineTest : public EngineTest {
protected:
    Ref<LampMachine> Build(Handle<Component> runner = nullptr, Lamp initial = Lamp::Off) {
        return Make<LampMachine>(initial,
            std::map<Lamp, Ref<ClassyFiniteState>>{{Lamp::Off, Off}, {Lamp::On, On}, {Lamp::Broken, Broken}},
            runner);
    }

    // The events since the last call.
    std::vector<std::string> Events() { return std::exchange(Happened, {}); }

    std::vector<std::string> Happened;
    Ref<LampState> Off = Make<LampState>("off", Happened);
    Ref<LampState> On = Make<LampState>("on", Happened);
    Ref<LampState> Broken = Make<LampState>("broken", Happened);
};

TEST_F(FiniteStateMachineTest, SignalsLeadThroughTheTables) {
    const Ref<LampMachine> lamp = Build();
    EXPECT_THAT(Events(), ElementsAre("+off"));
    EXPECT_FALSE(lamp->CanReachNextState(Push::Long));
    lamp->ProcessSignal(Push::Long);
    lamp->ProcessSignal(Push::Short);
    EXPECT_THAT(Events(), ElementsAre("-off", "+on"));
    lamp->ProcessSignal(Push::Long);
    EXPECT_THAT(Events(), ElementsAre("-on", "+on"));

    EXPECT_TRUE(lamp->CanReachNextState(Push::Lose));
    lamp->ProcessSignal(Push::Lose);
    EXPECT_EQ(lamp->CurrentState(), Lamp::On);
    lamp->ProcessSignal(Push::Hammer);
    EXPECT_EQ(lamp->CurrentState(), Lamp::Broken);
    EXPECT_THAT(Events(), ElementsAre("-on", "+broken"));
}

TEST_F(FiniteStateMachineTest, WithoutAFirstStateEverySignalIsIgnored) {
    const Ref<LampMachine> lamp = Build(nullptr, Lamp::Gone);
    EXPECT_FALSE(lamp->CanReachNextState(Push::Hammer));
    lamp->ProcessSignal(Push::Hammer);
    EXPECT_EQ(lamp->CurrentState(), std::nullopt);
}

TEST_F(FiniteStateMachineTest, AStateMaySendSignalsWhileItIsEntered) {
    const Ref<LampMachine> lamp = Build();
    On->Entered = [&] {
        EXPECT_EQ(lamp->CurrentState(), Lamp::On);
        lamp->ProcessSignal(Push::Hammer);
    };
    lamp->ProcessSignal(Push::Short);
    EXPECT_EQ(lamp->CurrentState(), Lamp::Broken);
    EXPECT_THAT(Events(), ElementsAre("+off", "-off", "+on", "-on", "+broken"));
}

TEST_F(FiniteStateMachineTest, OnlyTheCurrentStateIsUpdated) {
    class Runner : public Component {};

    Runner& runner = NewNode("Runner").Add<Runner>();
    const Ref<LampMachine> lamp = Build(runner);
    Turn();
    EXPECT_THAT(Events(), ElementsAre("+off", "off", "off"));

    // The machine leaves this state while it enters it.
    On->Entered = [&] { lamp->ProcessSignal(Push::Hammer); };
    lamp->ProcessSignal(Push::Short);
    EXPECT_THAT(Events(), ElementsAre("-off", "+on", "-on", "+broken", "broken"));
    Turn();
    EXPECT_THAT(Events(), ElementsAre("broken"));

    // The first step of its update makes the machine leave this state.
    bool isFirst = true;
    Broken->Updated = [&] {
        if (std::exchange(isFirst, false))
            lamp->ProcessSignal(Push::Hammer);
    };
    lamp->ProcessSignal(Push::Hammer);
    EXPECT_THAT(Events(), ElementsAre("-broken", "+broken", "broken", "-broken", "+broken", "broken"));
    Turn();
    EXPECT_THAT(Events(), ElementsAre("broken"));

    runner.Node().SetActive(false);
    lamp->ProcessSignal(Push::Hammer);
    runner.Node().SetActive(true);
    Turn();
    EXPECT_THAT(Events(), ElementsAre("-broken", "+broken"));

    DestroyNow(runner);
    lamp->ProcessSignal(Push::Hammer);
    Turn();
    EXPECT_THAT(Events(), ElementsAre("-broken", "+broken"));
}
