/*
 * Checks how types and enumerators are turned into readable names, with sample types that cover
 * nesting, templates, unnamed namespaces and unusual enumerator values. Type names come from a
 * type_index or from an object, in a full form with dots between the scopes and in a short form
 * without scopes. Enumerators are found by value and by name, and can be listed.
 */
#include "engine/values/TypeName.h"

#include <gtest/gtest.h>
#include <map>
#include <memory>

namespace Sample::Gameplay {

struct Service {
    // A virtual member is what lets typeid see the actual class behind a reference to Service.
    virtual ~Service() = default;

    struct Arguments {};
    // The values are negative, far apart and not declared in ascending order, which the listing at
    // the end of the tests relies on.
    enum class State { Idle, Running = 5, Failed = -3, All = 1 << 20 };
};

template <class Key, class Value>
struct Cache : Service {
    struct Entry {};

    enum Kind : int { None, Small };
};

namespace {
struct Hidden {};
enum class Hue : std::uint8_t { Red, Green = 200, Last = 255 };
}

enum Unscoped : int { First, Second = 9 };

}

namespace Engine {
namespace {

using namespace Sample::Gameplay;

TEST(TypeNameTest, NamesAreReadable) {
    using Entry = Cache<std::string, Service::Arguments>::Entry;

    struct Case {
        std::type_index Type;
        const char* Full;
        const char* Short;
    };

    // The short form also drops the scopes inside template arguments. Neither form shows default
    // arguments, such as the comparison of a map, or the unnamed namespace around Hidden.
    const Case cases[] = {
        {typeid(Service), "Sample.Gameplay.Service", "Service"},
        {typeid(Service::Arguments), "Sample.Gameplay.Service.Arguments", "Arguments"},
        {typeid(Hidden), "Sample.Gameplay.Hidden", "Hidden"},
        {typeid(Entry), "Sample.Gameplay.Cache<std.string, Sample.Gameplay.Service.Arguments>.Entry",
            "Entry"},
        {typeid(std::map<std::string, std::unique_ptr<Service>>),
            "std.map<std.string, std.unique_ptr<Sample.Gameplay.Service>>",
            "map<string, unique_ptr<Service>>"},
        {typeid(int), "int", "int"},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(FullTypeName(c.Type), c.Full);
        EXPECT_EQ(ShortTypeName(c.Type), c.Short);
    }
}

TEST(TypeNameTest, AnObjectHasTheNameOfItsActualClass) {
    const std::unique_ptr<Service> service = std::make_unique<Cache<int, bool>>();
    EXPECT_EQ(FullTypeName(*service), "Sample.Gameplay.Cache<int, bool>");
    EXPECT_EQ(ShortTypeName(*service), "Cache<int, bool>");
}

TEST(TypeNameTest, EnumeratorsHaveTheirNames) {
    EXPECT_EQ(EnumeratorName(Service::State::Running), "Running");
    EXPECT_EQ(EnumeratorName(Service::State::Failed), "Failed");
    EXPECT_EQ(EnumeratorName(Service::State::All), "All");
    // A value without an enumerator is given as its number.
    EXPECT_EQ(EnumeratorName(static_cast<Service::State>(7)), "7");
    EXPECT_EQ(EnumeratorName(Hue::Red), "Red");
    EXPECT_EQ(EnumeratorName(Hue::Last), "Last");
    // The underlying type is a character type, so 65 must not come out as "A".
    EXPECT_EQ(EnumeratorName(static_cast<Hue>(65)), "65");
    EXPECT_EQ(EnumeratorName(Second), "Second");
    // The extra parentheses keep the macro from splitting its argument at the comma between int
    // and bool.
    EXPECT_EQ((EnumeratorName(Cache<int, bool>::Small)), "Small");

    EXPECT_EQ(FindEnumerator<Hue>("Green"), Hue::Green);
    EXPECT_EQ(FindEnumerator<Hue>("green"), std::nullopt);

    std::vector<std::string_view> names;
    for (const auto& enumerator : EnumeratorsOf<Service::State>())
        names.push_back(enumerator.Name);
    // The order is that of the values, -3, 0, 5 and 1048576, not that of the declaration.
    EXPECT_EQ(names, (std::vector<std::string_view>{"Failed", "Idle", "Running", "All"}));
}

}
}
