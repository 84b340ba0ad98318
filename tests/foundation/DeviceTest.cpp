#include "engine/device/DeviceInfo.h"
#include "engine/device/ScriptedPlugin.h"
#include "engine/scene/Scene.h"
#include "foundation/device/AndroidUtils.h"
#include "foundation/device/ConnectivityUtils.h"
#include "foundation/device/DeviceInfoUtils.h"
#include "foundation/device/DeviceUtils.h"
#include "foundation/device/PluginAndroid.h"
#include "support/EngineTest.h"

namespace {

using namespace Quenlow::Zimbary::Gameplay::Utils;
using namespace Vostra::VXCore::Utils;
using testing::ElementsAre;
using testing::MatchesRegex;

class TestPlugin final : public Engine::Counted, public PluginUtils::PluginAndroid {
public:
    TestPlugin()
        : PluginAndroid("com.example", "Plugin") {}

    using PluginAndroid::CallAsyncStaticMethod;
    using PluginAndroid::CallAsyncStaticMethodWithStatusUpdate;
    using PluginAndroid::CallStaticMethod;
};

class PluginTest : public EngineTest {
protected:
    PluginTest() { Engine::Part<Engine::PluginBridge>().Register("com.example.Plugin", Java); }

    // A callback that records its text.
    PluginUtils::PluginCallback Note(const std::string& what) {
        return [this, what](const std::string& text) { Notes.push_back(what + " " + text); };
    }

    // Makes the Java side record the arguments of each call.
    void Expect(const std::string& method) {
        Java->On(method, [this](const Engine::PluginArguments& arguments) {
            Calls.push_back(arguments);
            return Engine::PluginValue();
        });
    }

    std::string TextArgument(std::size_t call, std::size_t index) {
        return std::get<std::string>(Calls.at(call).at(index));
    }

    const Engine::Ref<Engine::ScriptedPlugin> Java = Engine::Make<Engine::ScriptedPlugin>();
    std::vector<Engine::PluginArguments> Calls;
    std::vector<std::string> Notes;
};

TEST_F(PluginTest, CallsReturnResultsAndPassEvents) {
    Java->On("getCode", [](const auto&) { return std::string("code"); });
    Expect("LogEvent");
    const auto plugin = PluginUtils::PluginFactory<TestPlugin, TestPlugin>::Create();
    EXPECT_EQ(plugin->CallStaticMethod<std::string>("getCode"), "code");
    EXPECT_THROW(plugin->CallStaticMethod("unknown"), Engine::PluginError);

    plugin->CallStaticMethod("LogEvent", "level", {{"b", "1"}, {"a", ""}}, 3);
    EXPECT_EQ(TextArgument(0, 0), "level");
    const auto& map = std::get<Engine::Ref<Engine::PluginObject>>(Calls[0][1]);
    EXPECT_EQ(dynamic_cast<Engine::PluginMap&>(*map).Entries,
        (Engine::OrderedMap<std::string, std::string>{{"b", "1"}, {"a", ""}}));
    EXPECT_EQ(std::get<int>(Calls[0][2]), 3);
}

TEST_F(PluginTest, EachAsynchronousCallGetsItsOwnAnswer) {
    Expect("signIn");
    const auto plugin = Engine::Make<TestPlugin>();
    plugin->CallAsyncStaticMethod("signIn", Note("first"), Note("first failed"), {7});
    plugin->CallAsyncStaticMethodWithStatusUpdate(
        "signIn", Note("second"), Note("second failed"), Note("status"), {"text"});
    const std::string first = TextArgument(0, 0);
    const std::string second = TextArgument(1, 0);
    EXPECT_THAT(first, MatchesRegex("SignIn#[0-9A-F]{4,8}[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"));
    EXPECT_NE(first, second);
    EXPECT_EQ(Calls[0], (Engine::PluginArguments{first, "OnSuccess", "OnError", 7}));
    EXPECT_EQ(Calls[1], (Engine::PluginArguments{second, "OnSuccess", "OnError", "OnStatusUpdate", "text"}));

    // Their objects outlive the scene.
    Engine::Part<Engine::Scenes>().UnloadAll();
    Engine::SendMessageTo(second, "OnStatusUpdate", "50%");
    Engine::SendMessageTo(second, "OnSuccess", "done");
    Engine::SendMessageTo(first, "OnError", "refused");
    Turn();
    EXPECT_THAT(Notes, ElementsAre("status 50%", "second done", "first failed refused"));
    EXPECT_FALSE(Engine::FindNode(first));
    EXPECT_FALSE(Engine::FindNode(second));
}

TEST_F(PluginTest, TheDeviceIsAnX86Computer) {
    EXPECT_TRUE(AndroidUtils::IsAndroidPC());
    EXPECT_TRUE(AndroidUtils::IsAndroidX86Abi());
}

using ScreenTest = EngineTest;

TEST_F(ScreenTest, TheAspectIsTheFirstOneThatIsCloseEnough) {
    using enum DeviceUtils::ScreenAspect;
    auto& device = Engine::Part<Engine::DeviceInfo>();
    for (const auto& [width, height, aspect] : std::vector<std::tuple<int, int, DeviceUtils::ScreenAspect>>{
             {1920, 1080, iPhone},
             {2400, 1080, iPhoneX},
             {2000, 1000, ThreeOnTwo},
             {1024, 768, iPad},
             {1450, 1000, iPad},
             {1080, 1920, NineOnSixteen},
             {800, 1000, TwoOnThree},
         }) {
        device.SetScreenSize(width, height);
        EXPECT_EQ(DeviceUtils::GetAspectRatio(), aspect) << width << " x " << height;
    }
    device.SetScreenSize(1850, 1000);
    EXPECT_TRUE(DeviceUtils::AspectRationWiderThan2());
    device.SetScreenSize(1840, 1000);
    EXPECT_FALSE(DeviceUtils::AspectRationWiderThan2());
}

TEST_F(ScreenTest, ATabletIsRecognizedByItsSize) {
    using enum DeviceInfoUtils::DeviceInfoUtils::DeviceTypeEnum;
    auto& device = Engine::Part<Engine::DeviceInfo>();
    device.SetScreenSize(600, 800);
    device.SetScreenDensity(100);
    EXPECT_EQ(DeviceInfoUtils::DeviceInfoUtils::GetDeviceType(), Tablet);
    EXPECT_TRUE(DeviceUtils::IsTablet());
    device.SetScreenDensity(200);
    EXPECT_EQ(DeviceInfoUtils::DeviceInfoUtils::GetDeviceType(), Phone);
    // The size is only checked once.
    EXPECT_TRUE(DeviceUtils::IsTablet());
    EXPECT_FALSE(DeviceUtils::IsDesktop());
}

TEST_F(ScreenTest, WithoutADensityATabletIsRecognizedByItsShape) {
    auto& device = Engine::Part<Engine::DeviceInfo>();
    device.SetScreenDensity(0);
    device.SetScreenSize(1024, 768);
    EXPECT_EQ(DeviceInfoUtils::DeviceInfoUtils::GetDeviceType(),
        DeviceInfoUtils::DeviceInfoUtils::DeviceTypeEnum::Unknown);
    EXPECT_TRUE(DeviceUtils::IsTablet());
}

TEST_F(ScreenTest, ConnectivityFollowsTheDevice) {
    using enum ConnectivityUtils::ConnectionType;
    auto& device = Engine::Part<Engine::DeviceInfo>();
    for (const auto& [reachability, type] :
        std::vector<std::pair<Engine::Reachability, ConnectivityUtils::ConnectionType>>{
            {Engine::Reachability::NotReachable, Offline},
            {Engine::Reachability::CarrierNetwork, Cellular},
            {Engine::Reachability::LocalNetwork, Wifi},
        }) {
        device.SetInternetReachability(reachability);
        EXPECT_EQ(ConnectivityUtils::GetConnectivityStatus(), type);
    }
}

}
