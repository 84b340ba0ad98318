/*
 * Checks what the engine reports about the device and how it opens web pages and finds resources.
 * The tests fetch the parts from the fixture, set them up by hand and read them back. The one
 * about the language changes the environment of the process and restores it at the end.
 */
#include "engine/device/DeviceInfo.h"

#include "engine/device/Resources.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

using DeviceTest = EngineTest;

TEST_F(DeviceTest, TheSafeAreaIsTheWholeScreenUnlessSet) {
    auto& device = Part<DeviceInfo>();
    device.SetScreenSize(1080, 2400);
    EXPECT_EQ(device.SafeArea(), (Rect{0, 0, 1080, 2400}));
    device.SetSafeArea(Rect{0, 80, 1080, 2200});
    EXPECT_EQ(device.SafeArea(), (Rect{0, 80, 1080, 2200}));
}

TEST_F(DeviceTest, TheLanguageAndCountryAreThoseOfTheMachine) {
    const char* before = std::getenv("LC_ALL");
    // A copy, because the pointer from getenv may become invalid once setenv changes the variable.
    const std::string kept = before ? before : "";
    // The encoding after the dot is left out of the result. The C locale names no language, and
    // English is reported for it.
    for (const auto& [locale, language, country] :
        {std::tuple("es_MX.UTF-8", "es", "MX"), {"pt", "pt", ""}, {"C.UTF-8", "en", ""}}) {
        setenv("LC_ALL", locale, 1);
        EXPECT_EQ(DeviceInfo().SystemLanguage(), language);
        EXPECT_EQ(DeviceInfo().SystemCountry(), country);
    }
    before ? setenv("LC_ALL", kept.c_str(), 1) : unsetenv("LC_ALL");
}

TEST_F(DeviceTest, OpensWebPagesAndNothingElse) {
    std::vector<std::string> opened;
    auto& links = Part<Links>();
    links.SetBrowser([&](const std::string& address) { opened.push_back(address); });
    // The characters $, & and the brackets mean something to a shell, so the address must reach
    // the browser unchanged.
    links.OpenWebPage("https://example.com/?a=b&c=$(d)");
    for (const char* address : {"file:///etc/passwd", "--help", "", "javascript:alert(1)"})
        EXPECT_THROW(links.OpenWebPage(address), ArgumentError) << address;
    EXPECT_EQ(opened, std::vector<std::string>{"https://example.com/?a=b&c=$(d)"});
}

TEST_F(DeviceTest, ResourcesAreFoundByName) {
    auto& resources = Part<Resources>();
    resources.Add("text", "some text");
    EXPECT_EQ(resources.Text("text"), "some text");
    // The nine characters of the text, without a zero at the end.
    EXPECT_EQ(resources.Data("text")->size(), 9u);
    EXPECT_EQ(resources.Text("missing"), std::nullopt);
    EXPECT_EQ(resources.Data("missing"), std::nullopt);
}

}
