#include "content/items/AudioItems.h"
#include "content/items/AvatarItems.h"
#include "content/items/Gestures.h"
#include "content/items/HoldableItems.h"
#include "content/items/HouseItems.h"
#include "content/items/Tags.h"
#include "content/items/VehicleItems.h"
#include "content/Settings.h"
#include "content/store/Offers.h"
#include "content/texts/Texts.h"
#include "content/Themes.h"
#include "support/EngineTest.h"
#include "world/entities/components/TransformComponent.h"
#include "world/entities/EntitySystemSettings.h"
#include "world/tags/TagId.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace TagSystem;
using testing::Contains;
using testing::IsEmpty;

class CatalogueTest : public EngineTest {};

TEST_F(CatalogueTest, TagsAreListedOnceInTheCategoriesThatRulesAskFor) {
    AssetOf(Content::BuildTags);
    EXPECT_THAT(Logged(LogLevel::Error), IsEmpty());
    EXPECT_EQ(TagListing::GetById(TagId::StorePack)->Category, TagCategory::StorePack);
    EXPECT_EQ(TagListing::GetById(TagId::ShowIfOwned)->Category, TagCategory::ShowIfOwned);
}

TEST_F(CatalogueTest, PositionMessagesAreNotLogged) {
    AssetOf(Content::BuildSettings);
    EXPECT_THAT(Configuration::Settings::Get<Entities::EntitySystemSettings>()->IgnoreProcessing,
        Contains(Entities::ComponentType::Of<Entities::Components::TransformComponent>()));
}

// An item with the id of another one silently takes its place, and one without a text has the same name in
// all languages.
TEST_F(CatalogueTest, EveryItemHasAnIdOfItsOwnAndAName) {
    AssetOf(Content::BuildTags);
    const auto& tables = *AssetOf(Content::BuildLocalizationSettings)._embeddedLocalizationData;
    const auto texts =
        QLCore::Localization::LocalizationMap::FromRawData(tables.FetchRawLocalization("main", "en"));
    std::map<int, std::string> names;
    for (const auto build : {Content::BuildAvatarItems, Content::BuildCustomWalkItems, Content::BuildOutfits,
             Content::BuildGestures, Content::BuildHoldableItems, Content::BuildHouseItems,
             Content::BuildVehicleItems, Content::BuildAudioItems, Content::BuildPasses,
             Content::BuildThemes}) {
        for (const auto& item : AssetOf(build).Items) {
            const std::string& name = item->NameLocalizationKey().Key();
            const auto [other, isNew] = names.try_emplace(item->Id(), name);
            EXPECT_TRUE(isNew) << name << " has the id of " << other->second;
            const bool isSoundEffect = build == Content::BuildAudioItems && name.empty();
            EXPECT_TRUE(isSoundEffect || texts.ContainsKey(name))
                << "No text names item " << item->Id() << ": " << name;
        }
    }
}
