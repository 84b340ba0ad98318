/*
 * Checks how the engine calls classes of the platform by name, with scripted classes in their
 * place. A class is registered with the bridge, opened by its name, and then called with lists of
 * values whose results are converted to the wanted type. Unknown names raise PluginError, while a
 * result of the wrong type raises CastError.
 */
#include "engine/device/PluginBridge.h"

#include "engine/device/ScriptedPlugin.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

using PluginBridgeTest = EngineTest;

TEST_F(PluginBridgeTest, CallsReachTheRegisteredClass) {
    const auto device = Make<ScriptedPlugin>();
    device->On("add", [](const PluginArguments& arguments) {
        return std::get<int>(arguments[0]) + std::get<int>(arguments[1]);
    });
    // An empty value stands for a call without a result, and reads as an empty text.
    device->On("nothing", [](const PluginArguments&) { return PluginValue(); });
    device->SetField("NAMES", std::vector<std::string>{"x86_64", "x86"});
    Part<PluginBridge>().Register("com.example.Device", device);

    const Ref<PluginClass> opened = Part<PluginBridge>().Open("com.example.Device");
    EXPECT_EQ(PluginValueAs<int>(opened->Call("add", {2, 3})), 5);
    EXPECT_EQ(PluginValueAs<std::string>(opened->Call("nothing", {})), "");
    EXPECT_THROW(PluginValueAs<std::string>(opened->Call("add", {2, 3})), CastError);
    EXPECT_EQ(PluginValueAs<std::vector<std::string>>(opened->StaticField("NAMES")).size(), 2u);

    EXPECT_THROW(Part<PluginBridge>().Open("com.example.Missing"), PluginError);
    EXPECT_THROW(opened->Call("missing", {}), PluginError);
    EXPECT_THROW(opened->StaticField("missing"), PluginError);
    // The class has no script for creating objects, so this fails like an unknown method.
    EXPECT_THROW(opened->Create({}), PluginError);
}

TEST_F(PluginBridgeTest, MapsOfTextsAreFilledEntryByEntry) {
    const auto& bridge = Part<PluginBridge>();
    // The map and string classes can be opened without being registered first.
    const Ref<PluginObject> map = bridge.Open("java.util.HashMap")->Create({});
    const Ref<PluginObject> key = bridge.Open("java.lang.String")->Create({"key"});
    // The first key is a string object and the second a plain text. Both must end up as texts in
    // the map, and an empty value as an empty text.
    map->Call("put", {key, "value"});
    map->Call("put", {"other", PluginValue()});
    auto& entries = dynamic_cast<PluginMap&>(*map).Entries;
    EXPECT_EQ(entries.Count(), 2u);
    EXPECT_EQ(entries["key"], "value");
    EXPECT_EQ(entries["other"], "");
}

}
