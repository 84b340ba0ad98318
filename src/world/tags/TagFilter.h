#pragma once

#include "localization/LocalizationKey.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::TagSystem {

enum class TagFilterRuleType : int { Include, Exclude };

enum class TagFiltersLogic : int { AND, OR };

// One rule: has the tag, or has it not. What has no tags at all fails every rule.
struct TagFilterMatch {
    Engine::Ref<TagSystem::Tag> Tag;
    TagFilterRuleType Rule = TagFilterRuleType::Include;

    bool Match(const ITaggable& item) const;
};

// Decides what belongs to a list, and how the list is shown.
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

// Picks items by their tags.
class TagFilter final : public AScriptableItemFilter {
public:
    Localization::LocalizationKey Key;
    std::string Description;
    std::vector<TagFilterMatch> TagFilters;
    TagFiltersLogic Logic = TagFiltersLogic::AND;

    bool Match(const ItemSystem::AItem& item) const override {
        return Match(static_cast<const ITaggable&>(item));
    }

    // Without rules, AND takes everything and OR nothing.
    bool Match(const ITaggable& item) const;
};

}
