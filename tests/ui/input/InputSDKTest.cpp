#include "ui/input/InputSDKRemappingListener.h"
#include "ui/LocalizedUiTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary;
using namespace InputSDK;
using Gameplay::Utils::ServiceLocator;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class InputSDKTest : public LocalizedUiTest {
protected:
    InputSDKTest() {
        Listener->ButtonRemapped().Subscribe(
            [this](InputSDKMappingProvider::InputEventIds id, const std::string& label) {
                Raised += fmt::format("{}:{} ", static_cast<int>(id), label);
            });
    }

    // The event that the listener raises and the message that it logs when the player remaps an action.
    std::string Remap(KeyMap::Identifier id, std::vector<int> keyCodes) {
        const KeyMap::Action action{
            .Id = std::move(id), .RemappedControls = {std::move(keyCodes), {}}, .AllowsRemapping = true};
        Listener->OnInputMapChanged(
            {.Groups = {{.Actions = {action}, .AllowsRemapping = true}}, .AllowsRemapping = true});
        return std::exchange(Raised, "") + Log::Recent().back().Message;
    }

    const Ref<InputSDKMappingProvider> Provider =
        Make<InputSDKMappingProvider>(*ServiceLocator::Get<Localization::LocalizationSystem>());
    const Ref<InputSDKRemappingListener> Listener =
        Make<InputSDKRemappingListener>(Provider->OnProvideInputMap());
    std::string Raised;
};

}

TEST_F(InputSDKTest, TheMapNamesEveryKey) {
    const KeyMap& map = Provider->OnProvideInputMap();
    std::vector<std::string> keys;
    for (const KeyMap::Group& group : map.Groups) {
        keys.push_back(group.Label);
        for (const KeyMap::Action& action : group.Actions)
            keys.push_back(
                fmt::format("{} {} {}", action.Id.UniqueId, action.Label, action.Controls.KeyCodes.at(0)));
    }
    EXPECT_THAT(keys, ElementsAre("Character Controls", "2 Move Forward 51", "3 Move Backward 47",
                          "4 Move Left 29", "5 Move Right 32", "6 Jump 62", "0 Handbrake 54", "1 Horn 36",
                          "9 Holdable Action 1/Fire 33", "10 Holdable Action 2 46", "11 Holdable Action 3 34",
                          "12 Destroy Holdable 69", "Menu Controls", "8 Go Back 111"));
}

TEST_F(InputSDKTest, ANewKeyIsReportedByItsFirstLetter) {
    struct Case {
        KeyMap::Identifier Id;
        std::vector<int> KeyCodes;
        const char* Expected;
    };

    const Case cases[] = {
        {{"", 2}, {62}, "2:S Found Input Action with id 2 remapped from key (51) to key (62)"},
        {{"", 5}, {216}, "5:Y Found Input Action with id 5 remapped from key (32) to key (216)"},
        {{"1.0.0", 8}, {29, 47}, "8:? Found Input Action with id 8 remapped from key (111) to key (29 + 47)"},
        {{"", 12}, {}, "12:? Found Input Action with id 12 remapped from key (69) to key ()"},
        {{"", 7}, {29}, "Input Action with id 7 and version UNKNOWN not found"},
        {{"0.9", 2}, {29}, "Input Action with id 2 and version 0.9 not found"},
    };
    for (const Case& one : cases)
        EXPECT_EQ(Remap(one.Id, one.KeyCodes), one.Expected);
}

TEST_F(InputSDKTest, TheGamesOwnMapForbidsChanges) {
    Listener->OnInputMapChanged(Provider->OnProvideInputMap());
    EXPECT_THAT(Raised, IsEmpty());
    EXPECT_EQ(Log::Recent().back().Message, "Received update on remapped controls.");
}
