/*
 * Pins down when an observable value notifies its subscribers and with which arguments. An
 * Observer subscribes to both events and records them, so a test compares the two lists after
 * calling SetValue(). Subscribers are called in the order in which they subscribed, which several
 * of the expectations depend on.
 */
#include "foundation/values/ObservableValue.h"

#include "support/EngineTest.h"

#include <limits>

using Quenlow::Zimbary::Gameplay::Utils::ObservableValue;
using testing::ElementsAre;
using testing::Pair;

// Records the notifications of an observable value.
template <class T>
struct Observer {
    // The subscriptions keep a pointer to this observer, so it must stay in place for as long as
    // the value may change.
    explicit Observer(ObservableValue<T>& value) {
        value.Changed().Subscribe([this](const T& current) { Seen.push_back(current); });
        value.ChangedWithPrevious().Subscribe(
            [this](const T& previous, const T& current) { Pairs.emplace_back(previous, current); });
    }

    std::vector<T> Seen;
    std::vector<std::pair<T, T>> Pairs;
};

TEST(ObservableValueTest, OnlyADifferentValueIsReported) {
    ObservableValue<int> number(1);
    const Observer observer(number);
    number.SetValue(1);
    number.SetValue(2);
    number.SetValue(2);
    EXPECT_THAT(observer.Seen, ElementsAre(2));
    EXPECT_THAT(observer.Pairs, ElementsAre(Pair(1, 2)));

    ObservableValue<float> fraction;
    const Observer fractions(fraction);
    // NaN differs from the initial 0, but a second NaN counts as equal to the first, although ==
    // would say otherwise.
    fraction.SetValue(std::numeric_limits<float>::quiet_NaN());
    fraction.SetValue(std::numeric_limits<float>::quiet_NaN());
    EXPECT_EQ(fractions.Seen.size(), 1u);

    using List = std::shared_ptr<std::vector<int>>;
    const auto list = std::make_shared<std::vector<int>>(1);
    ObservableValue<List> lists(list);
    const Observer changes(lists);
    // Shared pointers are compared by address: changing the list in place goes unnoticed, while an
    // equal list at another address is reported.
    list->push_back(5);
    lists.SetValue(list);
    EXPECT_TRUE(changes.Seen.empty());
    lists.SetValue(std::make_shared<std::vector<int>>(*list));
    EXPECT_EQ(changes.Seen.size(), 1u);
}

TEST(ObservableValueTest, ASubscriberMaySetTheValueAgain) {
    ObservableValue<int> number;
    number.Changed().Subscribe([&](int current) {
        if (current == 1)
            number.SetValue(2);
    });
    const Observer observer(number);
    number.SetValue(1);
    EXPECT_EQ(number.Value(), 2);
    // The nested change to 2 is reported in full before the observer hears of the outer 1. The
    // outer pair comes last and reads the value anew, hence (0, 2) and not (0, 1).
    EXPECT_THAT(observer.Seen, ElementsAre(2, 1));
    EXPECT_THAT(observer.Pairs, ElementsAre(Pair(1, 2), Pair(0, 2)));
}

TEST(ObservableValueTest, AFailingSubscriberEndsTheRaiseButNotTheChange) {
    ObservableValue<std::string> text;
    text.Changed().Subscribe([](const std::string&) { throw Engine::FormatError("no"); });
    const Observer observer(text);
    EXPECT_THROW(text.SetValue("new"), Engine::FormatError);
    // The value is stored before anyone is told, so it stays even though the exception leaves
    // SetValue().
    EXPECT_EQ(text.Value(), "new");
    EXPECT_TRUE(observer.Seen.empty());
    EXPECT_TRUE(observer.Pairs.empty());
}

TEST(ObservableValueTest, ACopyHasTheSubscribersOfTheOriginal) {
    ObservableValue<int> original(1);
    const Observer both(original);
    ObservableValue<int> copy = original;
    const Observer copyOnly(copy);
    // The list of subscribers is copied and not shared: "both" hears 2 and 3, but "copyOnly",
    // which joined after the copying, hears only 2.
    copy.SetValue(2);
    original.SetValue(3);
    EXPECT_THAT(both.Seen, ElementsAre(2, 3));
    EXPECT_THAT(copyOnly.Seen, ElementsAre(2));
}
