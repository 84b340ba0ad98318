#pragma once

#include "localization/LocalizationKey.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::TagSystem {

enum class TagFilterRuleType : int { Include, Exclude };

enum class TagFiltersLogic : int { AND, OR };

// A rule that requires or excludes a tag. An item without any tags fails every rule.
struct TagFilterMatch {
    Engine::Ref<TagSystem::Tag> Tag;
    TagFilterRuleType Rule = TagFilterRuleType::Include;

    bool Match(const ITaggable& item) const;
};

// Decides which items belong to a list, and provides the list's name and icons.
template <class T>
class IFilter {
public:
    using Icons = AddressableExtras::AddressableAsset<Engine::Sprite>;

    virtual ~IFilter() = default;
    virtual const std::string& Name() const = 0;
    virtual const Icons& Icon() const = 0;
    virtual const Icons& CategoryIcon() const = 0;
    virtual bool Match(const T& data) const = 0;
};

class AScriptableItemFilter : public Engine::DataAsset, public IFilter<ItemSystem::AItem> {
public:
    std::string _name;
    Icons _icon;
    Icons _categoryIcon;

    const std::string& Name() const override { return _name; }

    const Icons& Icon() const override { return _icon; }

    const Icons& CategoryIcon() const override { return _categoryIcon; }
};

// Selects items by their tags.
class TagFilter final : public AScriptableItemFilter {
public:
    Localization::LocalizationKey Key;
    std::string Description;
    std::vector<TagFilterMatch> TagFilters;
    TagFiltersLogic Logic = TagFiltersLogic::AND;

    bool Match(const ItemSystem::AItem& item) const override {
        return Match(static_cast<const ITaggable&>(item));
    }

    // Without rules, AND matches every item and OR none.
    bool Match(const ITaggable& item) const;
};

}
