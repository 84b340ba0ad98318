/*
 * Sets up the shared recycling list for rows: the constructor passes the base its vertical
 * settings, and the overrides hand over the paddings and the refresh distance. ClearList can be
 * called from outside.
 */
#pragma once

#include "ui/lists/ARecycleListView.h"

namespace Vostra::VXCore::Utils::UiUtils::RecycleVerticalListView {

using IRecycleVerticalListViewDelegate = IRecycleListViewDelegate;

// A recycling list of rows, from the top down.
class RecycleVerticalListView final : public ARecycleListView {
public:
    float _topPadding = 0;
    float _bottomPadding = 0;
    float _topOffsetForRefreshing = 0.1f;

    RecycleVerticalListView()
        : ARecycleListView({1, "Vertical", "Top", true}) {}

    using ARecycleListView::ClearList;

private:
    float PaddingBefore() const override { return _topPadding; }

    float PaddingAfter() const override { return _bottomPadding; }

    float RefreshPull() const override { return _topOffsetForRefreshing; }

    // Subtracts the padding: a length of 300 with a top padding of 20 gives 280.
    float LengthOfShortContent(float length) const override { return length - _topPadding; }
};

}
