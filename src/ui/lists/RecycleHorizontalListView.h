/*
 * Sets up the shared recycling list for columns: the constructor passes the base its horizontal
 * settings, and the overrides hand over the paddings and the refresh distance from the public
 * fields.
 */
#pragma once

#include "ui/lists/ARecycleListView.h"

namespace Vostra::VXCore::Utils::UiUtils::RecycleHorizontalListView {

using ViwedCellHelper = ViewedCellHelper;

// A recycling list of columns, from the left to the right.
class RecycleHorizontalListView final : public ARecycleListView {
public:
    using IRecycleHorizontalListViewDelegate = IRecycleListViewDelegate;

    float _leftPadding = 0;
    float _rightPadding = 0;
    float _leftOffsetForRefreshing = 0.1f;

    RecycleHorizontalListView()
        : ARecycleListView({0, "Horizontal", "Left", false}) {}

private:
    float PaddingBefore() const override { return _leftPadding; }

    float PaddingAfter() const override { return _rightPadding; }

    float RefreshPull() const override { return _leftOffsetForRefreshing; }

    // Adds the padding: a length of 300 with a left padding of 20 gives 320.
    float LengthOfShortContent(float length) const override { return length + _leftPadding; }
};

}
