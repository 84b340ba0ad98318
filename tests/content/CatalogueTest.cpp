#include "content/items/Tags.h"
#include "content/Settings.h"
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
