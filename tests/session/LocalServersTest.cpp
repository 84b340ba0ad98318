#include "localserver/Nicknames.h"
#include "localserver/Profiles.h"
#include "support/TemporaryFolder.h"

namespace {

using namespace LocalServer;

TEST(LocalServersTest, ProfilesSurviveARestart) {
    const TemporaryFolder folder;
    const std::filesystem::path file = folder.Path() / "profiles.json";
    {
        Profiles profiles(file);
        Profile& ann = profiles.Of("ann");
        ann.Public.emplace().set_nickname("Änn#001");
        ann.Public->mutable_dna()->set_bodytype(0.5f);
        ann.Public->add_equippeditems(100'001);
        ann.Items = {{7, 2}};
        ann.Coins = 30;
        ann.HasAgreed = true;
        ann.Friends = {{"bob", Protocol::SENT_REQUEST}};
        profiles.Of("new");
        profiles.Save();
        profiles.Of("ann").Coins = 40;
    }
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);

    Profiles profiles(file);
    const Profile& ann = profiles.Of("ann");
    ASSERT_TRUE(ann.Public);
    EXPECT_EQ(profiles.FindByName("Änn#001"), "ann");
    EXPECT_EQ(ann.Public->dna().bodytype(), 0.5f);
    EXPECT_EQ(ann.Public->equippeditems(0), 100'001);
    EXPECT_EQ(ann.Items, (std::map<int, int>{{7, 2}}));
    EXPECT_EQ(ann.Coins, 40);
    EXPECT_TRUE(ann.HasAgreed);
    EXPECT_EQ(ann.Friends.at("bob"), Protocol::SENT_REQUEST);
    EXPECT_FALSE(profiles.Of("new").Public);
}

TEST(LocalServersTest, SomeNamesWillNotDo) {
    const std::pair<const char*, const char*> names[] = {{"Ann", ""}, {"Zoë Ó", ""},
        {"Zoé Müller-Lüdenheid", ""}, {"öé", "TOO_SHORT"}, {"a  ", "TOO_SHORT"},
        {"Annabel of the Seven Hills", "TOO_LONG"}, {"Ann#001", "INVALID_CHARACTERS"},
        {"Ann\n", "INVALID_CHARACTERS"}, {"BigIDIOT", "PROFANE"}};
    for (const auto& [name, refusal] : names)
        EXPECT_EQ(RefusalOfNickname(name), refusal) << name;
}

}
