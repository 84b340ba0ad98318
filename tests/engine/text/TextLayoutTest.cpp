/*
 * Lays out short texts at font size 20 and compares lines, sizes, character counts, caret places
 * and paint commands with what is expected. The limits mostly come from measuring sample words
 * with the same style, so the breaks do not depend on the metrics of the installed font. Style
 * belongs to the fixture, which the test framework builds anew for each test, so a test may change
 * it freely; a layout has to be made after the change to show it. The later tests look at the
 * fonts themselves, at text appended to a finished layout and at the culling of unseen lines.
 */
#include "engine/text/TextLayout.h"

#include "engine/values/Text.h"
#include "support/EngineTest.h"

using namespace Engine;
using testing::ElementsAre;

namespace {

struct TextLayoutTest : EngineTest {
    TextStyle Style{.Size = 20};

    // The lines of a text in an area of this width, without the blanks and line feeds at their ends.
    std::vector<std::string> LinesOf(const std::string& text, float width) const {
        // The height is endless so that a missing line can come from wrapping alone and not from a
        // lack of room below.
        const TextLayout layout(text, Style, {width, TextLayout::Endless});
        std::vector<std::string> lines;
        for (const TextLayout::Line& line : layout.Lines()) {
            // First and End count code points, not bytes, so the text is cut in UTF-32 and turned
            // back afterwards. Cutting the UTF-8 string would split letters such as 猫, which takes
            // three bytes.
            lines.push_back(TrimEnd(
                ToUtf8(std::u32string_view(ToUtf32(text)).substr(line.First, line.End - line.First))));
            // The tolerance covers rounding, since the width is usually itself the measured width
            // of a text that must just fit.
            EXPECT_LE(line.Width, width + 0.1f);
        }
        return lines;
    }

    // Measures without an area, so no limit can break the text. It reads Style when it is called:
    // after a change of Style the same text may have another width.
    float WidthOf(const std::string& text) const { return TextLayout(text, Style).Size().x; }
};

TEST_F(TextLayoutTest, BreaksLinesBetweenWords) {
    const float width = WidthOf("one two");
    EXPECT_THAT(LinesOf("one two three", width), ElementsAre("one two", "three"));
    // Both blanks stay behind at the end of the first line. If the second one moved down, the next
    // line would begin with a blank.
    EXPECT_THAT(LinesOf("one two  three", width), ElementsAre("one two", "three"));
    // A line feed at the end opens one more, empty line, and an empty text has one line too, so a
    // caret has somewhere to stand.
    EXPECT_THAT(LinesOf("one\ntwo\n", width), ElementsAre("one", "two", ""));
    EXPECT_THAT(LinesOf("", width), ElementsAre(""));
    EXPECT_THAT(LinesOf("by-product", WidthOf("product")), ElementsAre("by-", "product"));
    // A word too wide for a line is cut between letters, here 8 letters into 3, 3 and 2. It first
    // moves to a line of its own: "a" stays alone although a letter might fit beside it.
    EXPECT_THAT(LinesOf("a mmmmmmmm", WidthOf("mmm")), ElementsAre("a", "mmm", "mmm", "mm"));
    EXPECT_EQ(TextLayout("mm", Style, {1, 100}).Lines().size(), 2)
        << "There is at least one letter to a line.";
    // Without wrapping, the text stays on one line although it is far wider than the 10 units it
    // is given.
    Style.Wraps = false;
    EXPECT_EQ(TextLayout("one two three", Style, {10, 10}).Lines().size(), 1);
}

// The full stop must not begin a line. Five letters would give "私は猫です", but the stop after it
// would then start the next line, so す moves down with it and the first line keeps four.
TEST_F(TextLayoutTest, LinesOfIdeographsEndAnywhereButBeforePunctuation) {
    const float letter = WidthOf("猫");
    EXPECT_THAT(
        LinesOf("私は猫です。名前は無い。", 5 * letter), ElementsAre("私は猫で", "す。名前は", "無い。"));
    // The opening bracket would fit as the fourth letter, but it must not end a line and goes down
    // with 犬. 𠮷 lies outside the basic plane and would be two units in UTF-16; here it counts as
    // one letter.
    EXPECT_THAT(LinesOf("猫𠮷猫「犬」", 4 * letter), ElementsAre("猫𠮷猫", "「犬」"));
    EXPECT_THAT(LinesOf("one\n猫猫 cat", 3 * letter), ElementsAre("one", "猫猫", "cat"));
    EXPECT_THAT(LinesOf("犬。", letter), ElementsAre("犬", "。")) << "There is no better place.";
}

TEST_F(TextLayoutTest, TagsAreObeyedOrShown) {
    // The lambda reaches Style through the fixture, so the calls after HasTags is set see the new
    // value.
    const auto countOf = [&](const char* text) { return TextLayout(text, Style).CharacterCount(); };
    EXPECT_EQ(countOf("<b>"), 3);
    Style.HasTags = true;
    // The tags themselves do not count, but the break does: two letters, one break and one letter
    // make 4.
    EXPECT_EQ(countOf("<b>ab</b><br><color=#FCD60D>c</color>"), 4);
    // What is not a complete, known tag with a usable value is shown as plain text, and its
    // characters count: 11 for the colour that is a word, 27 for the sprite that nobody has added.
    EXPECT_EQ(countOf("a<c"), 3);
    EXPECT_EQ(countOf("<i>"), 3);
    EXPECT_EQ(countOf("<color=red>"), 11);
    EXPECT_EQ(countOf("<sprite=\"None\" name=\"none\">"), 27);
    EXPECT_GT(WidthOf("<b>wide</b>"), WidthOf("wide"));
}

TEST_F(TextLayoutTest, ColoursAndSpritesArePainted) {
    // The picture is twice as wide as it is high. Scaled to the font size of 20, it becomes 40
    // wide, which the distance between two opposite corners shows below.
    const Ref<Sprite> star = Make<Sprite>(Make<Texture>(Engine::Image(20, 10)));
    Part<TextSprites>().Add("Custom/icons", "star", star);
    Style.HasTags = true;
    const TextLayout layout(
        "a<color=#FF0000>b<sprite=\"Custom/icons\" name=\"star\" tint=1></color>c", Style);
    DrawList list;
    layout.Paint(list, {100, 200}, Color::White.WithAlpha(0.5f));
    // The sprite comes first, then one run of glyphs for each colour. "a" and "c" share the white
    // run although "b" stands between them. The later lines index the commands, hence the
    // assertion that stops the test here.
    ASSERT_EQ(list.Commands().size(), 3);
    // With tint=1 the sprite takes the red of the text around it. The alpha of 0.5 given to Paint
    // applies to sprites and letters alike: 0.5 * 255 rounds to 128.
    EXPECT_EQ(list.Vertices()[0].Color, Color32(255, 0, 0, 128));
    EXPECT_EQ(list.Vertices()[2].Position.x - list.Vertices()[0].Position.x, 40) << "As high as the letters.";
    const auto& white = std::get<DrawList::GlyphRun>(list.Commands()[1].What);
    const auto& red = std::get<DrawList::GlyphRun>(list.Commands()[2].What);
    EXPECT_EQ(white.Count, 2);
    EXPECT_EQ(red.Color, Color32(255, 0, 0, 128));
    // Glyphs are placed on the base line, so the first one is offset from the given place by the
    // Base of its line.
    EXPECT_EQ(list.Glyphs()[0].Position, Vector2(100, 200 + layout.Lines()[0].Base));
}

TEST_F(TextLayoutTest, StandsWhereItIsAligned) {
    const Vector2 size = TextLayout("word", Style).Size();
    const Vector2 room(200, 100);
    for (const Alignment alignment : {Alignment::UpperLeft, Alignment::MiddleCenter, Alignment::LowerRight}) {
        Style.Alignment = alignment;
        const TextLayout layout("word", Style, room);
        // The fraction says how much of the free room lies to the left and below. Y grows upwards
        // from 0 at the top of the area, so Top is negative, and a fraction of 1 in y leaves it at
        // 0.
        const Vector2 fraction = FractionOf(alignment);
        EXPECT_FLOAT_EQ(layout.Lines()[0].Left, (room.x - size.x) * fraction.x);
        EXPECT_FLOAT_EQ(layout.Lines()[0].Top, -(room.y - size.y) * (1 - fraction.y));
    }
}

TEST_F(TextLayoutTest, EndsWithDotsWhereThereIsNoRoom) {
    Style.Overflow = TextOverflow::Ellipsis;
    const float height = TextLayout("a", Style).Size().y;
    // One and a half lines of height hold a single whole line. The rest of the text is dropped,
    // and the dots have to fit into the width of that line as well.
    const TextLayout layout("one two three four", Style, {WidthOf("one two"), height * 1.5f});
    EXPECT_EQ(layout.Lines().size(), 1);
    EXPECT_LE(layout.Size().x, WidthOf("one two") + 0.1f);
    // "one two" and the blank after it are 8 characters, so fewer must remain.
    EXPECT_LT(layout.CharacterCount(), 8);
    Style.Wraps = false;
    // Without wrapping it is the width that cuts the text, though there is height to spare.
    const TextLayout line("mmmmmmmmmm", Style, {WidthOf("mmmmm"), 100});
    EXPECT_LE(line.Size().x, WidthOf("mmmmm") + 0.1f);
    EXPECT_EQ(TextLayout("mmmmm", Style, {WidthOf("mmmmm"), 100}).CharacterCount(), 5) << "What fits stays.";
}

TEST_F(TextLayoutTest, TheCaretsPlaceAndIndexAgree) {
    const TextLayout layout("abc\nde", Style);
    // Index 3 stands before the line feed and 4 behind it, at the start of the second line; 6 is
    // the end of the text. The point is moved slightly right and up, so that it lies inside the
    // line and not on its edge.
    for (const std::size_t index : {0, 1, 2, 3, 4, 5, 6}) {
        const Vector2 place = layout.PlaceOf(index);
        EXPECT_EQ(layout.IndexAt(place + Vector2(0.1f, 1)), index);
    }
    EXPECT_EQ(layout.PlaceOf(4).x, 0);
    EXPECT_LT(layout.PlaceOf(4).y, layout.PlaceOf(3).y);
    // Points outside go to the nearest line and there to its nearest end: far above and to the
    // right is the end of "abc", far below the end of "de".
    EXPECT_EQ(layout.IndexAt({1000, 1000}), 3);
    EXPECT_EQ(layout.IndexAt({1000, -1000}), 6);
    EXPECT_EQ(TextLayout("", Style).PlaceOf(0).x, 0);
}

TEST_F(TextLayoutTest, MissingGlyphsComeFromOtherFonts) {
    const Ref<Font> font = Part<Fonts>().Default();
    EXPECT_EQ(font->GlyphOf(U'a').Face, font->Regular());
    EXPECT_EQ(font->GlyphOf(U'a', true).Face, font->Bold());
    const Font::Glyph thai = font->GlyphOf(U'ก');
    EXPECT_NE(thai.Face, font->Regular());
    EXPECT_GT(thai.Number, 0);
    // A private-use character that no font here has. It gets glyph 0, which fonts reserve for
    // missing characters, and does not throw.
    EXPECT_EQ(font->GlyphOf(U'\U000FFFFD').Number, 0);
    EXPECT_THROW(FontFace("/no/such/file"), IoError);
}

TEST_F(TextLayoutTest, GlyphsHavePictures) {
    const Ref<FontFace>& face = Part<Fonts>().Default()->Regular();
    const GlyphPicture picture = face->DrawGlyph(face->GlyphOf(U'H'), 100, 0);
    EXPECT_NEAR(picture.Height, 73, 3);
    // Top is measured upwards from the base line, so it equals the height when nothing hangs
    // below.
    EXPECT_EQ(picture.Top, picture.Height) << "It stands on the base line.";
    EXPECT_EQ(picture.Coverage.size(), static_cast<std::size_t>(picture.Width * picture.Height));
    EXPECT_EQ(*std::ranges::max_element(picture.Coverage), 255);
    // A blank has no pixels, and asking for its picture is still allowed.
    EXPECT_EQ(face->DrawGlyph(face->GlyphOf(U' '), 100, 0).Width, 0);
}

}

TEST_F(TextLayoutTest, AppendedTextIsLaidOutLikeTheWholeText) {
    const Vector2 room(WidthOf("one two three"), TextLayout::Endless);
    Style.HasTags = true;

    // Text can grow when it ends in a line feed and no tag is open. Otherwise the new text could
    // change the last line, or would need a style that began earlier. The "<" in "I <3 it" opens
    // no tag and does no harm.
    struct Case {
        std::string Text;
        std::string More;
        bool CanGrow;
    };

    for (const Case& given :
        {Case{"one two three four\n", "<b>five</b> six seven eight\nnine", true}, {"a\n\n", "\n", true},
            {"<color=#FF0000>a</color>\n", "b", true}, {"a", "b", false}, {"", "b", false},
            {"<b>a\n", "b", false}, {"<color=#FF0000>a\n", "b", false}, {"I <3 it\n", "<b>b</b>", true}}) {
        TextLayout grown(given.Text, Style, room);
        EXPECT_EQ(grown.Append(given.More, Style, room), given.CanGrow) << given.Text;
        if (!given.CanGrow)
            continue;
        // Laying out both parts at once is the measure: growing must give the same lines, sizes
        // and places as if the text had been whole from the start.
        const TextLayout whole(given.Text + given.More, Style, room);
        EXPECT_EQ(grown.Size(), whole.Size()) << given.Text;
        EXPECT_FLOAT_EQ(grown.Area().Width, whole.Area().Width) << given.Text;
        EXPECT_FLOAT_EQ(grown.Area().Height, whole.Area().Height) << given.Text;
        ASSERT_EQ(grown.Lines().size(), whole.Lines().size()) << given.Text;
        for (std::size_t i = 0; i < whole.Lines().size(); ++i) {
            EXPECT_EQ(grown.Lines()[i].First, whole.Lines()[i].First);
            EXPECT_FLOAT_EQ(grown.Lines()[i].Top, whole.Lines()[i].Top);
        }
        EXPECT_EQ(grown.PlaceOf(whole.CharacterCount()), whole.PlaceOf(whole.CharacterCount()));
    }
}

TEST_F(TextLayoutTest, LinesOutOfSightAreNotPainted) {
    std::string text;
    for (int i = 0; i < 100; ++i)
        text += "line\n";
    const TextLayout layout(text, Style);
    DrawList list;
    layout.Paint(list, {}, Color::White);
    // Four letters in each of 100 lines; the line feeds leave no glyphs.
    EXPECT_EQ(list.Glyphs().size(), 400);
    list.Clear();
    // At twice the size and moved up by 500, the clip from 0 to 100 covers y from -250 to -200 in
    // the text. These 50 units hold a few lines of four letters, so the limits leave room for
    // lines that are partly visible.
    list.SetPlacement(PlacementMatrix({0, 500, 0}, Quaternion(1, 0, 0, 0), Vector3(2)));
    list.SetClip(Rect(0, 0, 100, 100));
    layout.Paint(list, {}, Color::White);
    EXPECT_GT(list.Glyphs().size(), 4);
    EXPECT_LT(list.Glyphs().size(), 30);
}
