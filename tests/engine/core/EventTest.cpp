/*
 * Checks how callbacks compare, in what order an event calls its handlers, and how long a
 * subscription lasts. Listeners write what they hear into a list owned by the fixture, which the
 * tests compare after raising the event. A subscription does not keep its object alive, whereas a
 * callback held outside an event does. The last tests change an event from within destructors and
 * from several threads.
 */
#include "support/EngineTest.h"

#include <map>

using namespace Engine;
using testing::ElementsAre;

namespace {

struct Listener : Counted {
    explicit Listener(std::vector<int>* heard)
        : Heard(heard) {}

    void Hear(int value) { Heard->push_back(value); }

    int Double(int value) const { return 2 * value; }

    std::vector<int>* Heard;
};

}

class EventTest : public EngineTest {
protected:
    std::vector<int> _heard;
};

TEST_F(EventTest, CallbacksToTheSameFunctionOfAnObjectAreEqual) {
    const Ref<Listener> a = Make<Listener>(&_heard);
    const Ref<Listener> b = Make<Listener>(&_heard);
    using Handler = Callback<void(int)>;
    EXPECT_EQ(Handler(a.Get(), &Listener::Hear), Handler(a.Get(), &Listener::Hear));
    EXPECT_FALSE(Handler(a.Get(), &Listener::Hear) == Handler(b.Get(), &Listener::Hear));
    const auto lambda = [](int) {};
    const Handler first = lambda;
    const Handler copy = first;
    EXPECT_EQ(first, copy);
    // Equality comes from the copied callback and not from the lambda: two callbacks made
    // separately from one lambda differ.
    EXPECT_FALSE(first == Handler(lambda));
    std::unordered_map<Handler, int> keys = {{Handler(a.Get(), &Listener::Hear), 1}};
    EXPECT_EQ(keys.at(Handler(a.Get(), &Listener::Hear)), 1);
    EXPECT_THROW(Handler()(1), MissingReferenceError);
}

TEST_F(EventTest, RaisesTheListAsItStoodWhenTheRaiseBegan) {
    Event<void(int)> event;
    const Ref<Listener> listener = Make<Listener>(&_heard);
    Callback<void(int)> once;
    // During the first raise this handler removes itself and adds a second subscription of the
    // listener. Neither changes the running raise, so the listener hears 1 once. The second raise
    // finds the listener twice and gives 2, 2.
    once = event.Subscribe([&](int value) {
        _heard.push_back(-value);
        event.Unsubscribe(once);
        event.Subscribe(listener.Get(), &Listener::Hear);
    });
    event.Subscribe(listener.Get(), &Listener::Hear);
    event.Raise(1);
    EXPECT_THAT(_heard, ElementsAre(-1, 1));
    event.Raise(2);
    EXPECT_THAT(_heard, ElementsAre(-1, 1, 2, 2));
    // One call removes one of the two equal subscriptions, so 3 is heard once.
    event.Unsubscribe(listener.Get(), &Listener::Hear);
    event.Raise(3);
    EXPECT_THAT(_heard, ElementsAre(-1, 1, 2, 2, 3));
    once = nullptr;
}

TEST_F(EventTest, ASubscriptionEndsWithItsObjectAHandedOverCallbackDoesNot) {
    Event<void(int)> event;
    Callback<void(int)> handedOver;
    {
        const Ref<Listener> listener = Make<Listener>(&_heard);
        event.Subscribe(listener.Get(), &Listener::Hear);
        event.Subscribe(listener.Get(), [this](int value) { _heard.push_back(10 * value); });
        event.Raise(1);
    }
    event.Raise(2);
    EXPECT_THAT(_heard, ElementsAre(1, 10));
    EXPECT_TRUE(event.IsEmpty());
    // The reference returned by Make ends with this statement, so from here on the callback alone
    // keeps the listener alive.
    handedOver = {Make<Listener>(&_heard).Get(), &Listener::Hear};
    handedOver(3);
    EXPECT_THAT(_heard, ElementsAre(1, 10, 3));
}

TEST_F(EventTest, AFailureLeavesTheRaiseAndResultsComeInOrder) {
    Event<int(int)> event;
    const Ref<Listener> listener = Make<Listener>(&_heard);
    event.Subscribe(listener.Get(), &Listener::Double);
    event.Subscribe([](int value) { return value + 1; });
    EXPECT_THAT(event.Raise(5), ElementsAre(10, 6));
    event.Subscribe([](int) -> int { throw FormatError("no"); });
    // The comma expression records the value and then returns 0. Nothing may be recorded, because
    // the handler before it throws and ends the raise.
    event.Subscribe([this](int value) { return _heard.push_back(value), 0; });
    EXPECT_THROW(event.Raise(5), FormatError);
    EXPECT_TRUE(_heard.empty());
}

namespace {

// Unsubscribes in its destructor, which makes another reference to the object.
template <class Event>
struct Leaver : Counted {
    explicit Leaver(Event& event)
        : Heard(event) {
        Heard.Subscribe(this, &Leaver::Hear);
    }

    ~Leaver() { Heard.Unsubscribe(this, &Leaver::Hear); }

    void Hear() {}

    // A plain reference, so the event must outlive the code that uses it. LetHandlersLeave
    // declares the event first for that reason.
    Event& Heard;
};

template <class Event>
void LetHandlersLeave() {
    Event event;
    const Ref<Counted> stays = Make<Leaver<Event>>(event);
    {
        // Owns the three subscriptions made in the loop, whose lambdas each hold a further Leaver.
        // When it goes at the closing brace, those subscriptions end with it.
        const Ref<Counted> owner = Make<Leaver<Event>>(event);
        for (int i = 0; i < 3; ++i)
            event.Subscribe(owner.Get(), [held = Make<Leaver<Event>>(event)] {});
    }
    // This subscription removes the lambdas above, and destroys what they hold.
    event.Subscribe([held = Make<Leaver<Event>>(event)] {});
    event.Raise();
}

}

TEST_F(EventTest, ObjectsHeldByHandlersMayUnsubscribeInTheirDestructors) {
    LetHandlersLeave<Event<void()>>();
    LetHandlersLeave<SharedEvent<void()>>();
}

TEST_F(EventTest, ASharedEventMayBeChangedAndRaisedByManyThreads) {
    SharedEvent<void(int)> event;
    std::atomic<int> sum = 0;
    event.Subscribe([&](int value) { sum += value; });
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t) {
        threads.emplace_back([&] {
            for (int i = 0; i < 500; ++i) {
                // Adds nothing to the sum. It makes the list of handlers change while other
                // threads are raising the event.
                const auto mine = event.Subscribe([](int) {});
                event.Raise(1);
                event.Unsubscribe(mine);
            }
        });
    }
    for (std::thread& thread : threads)
        thread.join();
    // Four threads raise the event 500 times with the value 1, and the summing handler stays
    // subscribed throughout: 4 * 500 = 2000.
    EXPECT_EQ(sum, 2000);
}
