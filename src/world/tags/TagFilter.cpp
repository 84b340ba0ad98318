/*
 * Tests an item's tags against single rules and joins the results with AND or OR.
 */
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::TagSystem {

bool TagFilterMatch::Match(const ITaggable& item) const {
    // The two sides must agree: Include needs the tag present (true == true), Exclude needs it
    // absent (false == false). The first test keeps untagged items from passing an Exclude rule.
    return !item.Tags().empty() && item.ContainsTag(Tag->Id) == (Rule == TagFilterRuleType::Include);
}

bool TagFilter::Match(const ITaggable& item) const {
    const auto matches = [&](const TagFilterMatch& rule) { return rule.Match(item); };
    return Logic == TagFiltersLogic::AND ? std::ranges::all_of(TagFilters, matches)
                                         : std::ranges::any_of(TagFilters, matches);
}

}
