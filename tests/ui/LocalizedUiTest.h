#pragma once

#include "localization/TestTexts.h"
#include "support/UiTest.h"

// A test with a few texts of the game: the units of time, and a "greeting" with a placeholder.
class LocalizedUiTest : public UiTest {
protected:
    LocalizedUiTest() {
        TestTexts::Use(R"(
            <s name="TimeAbbreviationSeconds">s</s>
            <s name="TimeAbbreviationMinutes">m</s>
            <s name="TimeAbbreviationHours">hr</s>
            <s name="TimeAbbreviationDays">d</s>
            <s name="greeting">Hello {0}!</s>)");
    }
};
