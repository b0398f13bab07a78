/*
 * Checks text from the markup string to the editable field. The TextBlocks tests need no scene:
 * Markup::Read splits a string into letters and styled runs, and TextBlock breaks, shapes and
 * scales them for the room in a TextFormat. The TextFields tests show a real input field, play
 * taps and keys, and compare its text, label and picture. Field builds that scene, so it has to
 * run before any input is played.
 */
#include "engine/text/Font.h"
#include "engine/text/TextBlock.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/TextInput.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

/// Returns the lines of a text, separated by "|".
std::string LinesOf(const TextBlock& block) {
    std::string lines;
    for (const TextBlock::Line& line : block.Lines()) {
        if (!lines.empty()) lines += "|";
        // Line ends are exclusive, and spaces or line breaks at the end belong to their line,
        // which is why expected lines look like "One two |". The indices count letters, not bytes,
        // so the text is cut first and encoded afterwards.
        lines += unicode::Encode(block.Source().letters.substr(line.firstLetter, line.endLetter - line.firstLetter));
    }
    return lines;
}

// Limits the width alone: the height is practically endless, and equal sizes rule out shrinking,
// so a text that is too wide has to break.
TextFormat Wide(float width) { return {.size = 40, .minSize = 40, .room = {width, 1e6f}}; }

// Breaks go after spaces and hyphens. A word wider than the room is cut between letters, and
// <nobr> keeps its words together.
TEST(TextBlocks, BreakLinesByLanguage) {
    const std::tuple<const char*, float, const char*> cases[] = {
        {"One two three", 150, "One two |three"},
        {"First\n\nthird", 1000, "First\n|\n|third"},
        {"Unbreakableword", 130, "Unbrea|kablew|ord"},
        {"well-known", 130, "well-|known"},
        {"<nobr>One two</nobr> three", 150, "One two |three"},
        {"合并防御塔，然后击败对手。", 205, "合并防御|塔，然后击|败对手。"}, // no line begins with a comma
        {"放进卡组。换下哪张牌？", 330, "放进卡组。|换下哪张牌？"}, // breaks after the full stop, not inside a word
        {"한국어 문장도", 160, "한국어 |문장도"},
    };
    for (const auto& [text, width, lines] : cases)
        EXPECT_EQ(LinesOf(TextBlock(Markup::Read(text), Wide(width))), lines);
}

// The first line ends early, before "gifts.", so that the last one holds several words. This has
// to work for text at the left and in the centre alike.
TEST(TextBlocks, LeaveNoWordAloneOnLastLine) {
    for (const float align : {0.0f, 0.5f}) {
        TextFormat format = Wide(470);
        format.align = align;
        EXPECT_EQ(LinesOf(TextBlock(Markup::Read("Trophies bring gifts. Have a look!"), format)),
                  "Trophies bring |gifts. Have a look!");
    }
}

TEST(TextBlocks, ShapeGlyphsByScript) {
    const auto glyphs = [](const char* text) { return TextBlock(Markup::Read(text), Wide(1000)).Glyphs(); };
    EXPECT_EQ(glyphs("क्ष").size(), 1u) << "three letters should form one glyph";
    const auto ki = glyphs("कि"); // the vowel is drawn before its consonant
    ASSERT_EQ(ki.size(), 2u);
    EXPECT_NE(ki[0].id, glyphs("क")[0].id);
    // The consonant has the same glyph as when it stands alone, but comes second.
    EXPECT_EQ(ki[1].id, glyphs("क")[0].id);
    // Glyph 0 is what a font gives for a letter that it lacks.
    for (const char* text : {"你好", "こんにちは", "안녕", "Привет", "Grüße"})
        for (const TextBlock::Glyph& glyph : glyphs(text)) EXPECT_NE(glyph.id, 0u) << text;

    Font::SetLanguage("ja");
    // The block is shaped while Japanese is set. The character is the same in both languages, so
    // just the glyph numbers can show the difference.
    const std::uint32_t japanese = glyphs("骨")[0].id;
    Font::SetLanguage("zh-Hans");
    EXPECT_NE(glyphs("骨")[0].id, japanese) << "each language should draw this character in its own way";
}

// Tag names ignore case. Unknown tags, bad values and closing tags without an opening one stay
// visible as typed. A sprite takes one letter, U+FFFC, the placeholder for an object within text.
TEST(TextBlocks, ReadTagsAndShowEverythingElse) {
    const std::tuple<const char*, const char*> visible[] = {
        {"<color=#fc0>5</color> <b>gold</b>", "5 gold"},
        {"<COLOR=\"red\">a</Color>", "a"},
        {"1 < 2 <3 <unknown>", "1 < 2 <3 <unknown>"},
        {"<color=nonsense>x</size>", "<color=nonsense>x</size>"},
        {"a<br>b<sprite=1>", "a\nb\uFFFC"},
    };
    for (const auto& [text, shown] : visible) EXPECT_EQ(unicode::Encode(Markup::Read(text).letters), shown);
    EXPECT_EQ(Markup::Read("<b>x</b>", false).letters, U"<b>x</b>");
    // The escaped </b> is plain text and must not close the bold tag around it.
    EXPECT_EQ(Markup::Read("<b>" + Markup::Escape("<i>x</b>") + "</b>").letters, U"<i>x</b>");

    // The tags overlap, as </b> comes before </i>. The four runs are a in bold, b in bold italic,
    // c in italic, all at half size, and d with the link.
    const Markup mixed = Markup::Read("<size=50%><b>a<i>b</b>c</i></size><link=https://x>d</link>");
    // Stops here on a wrong count, since the lines below index up to run 3.
    ASSERT_EQ(mixed.runs.size(), 4u);
    EXPECT_TRUE(mixed.runs[1].style.bold && mixed.runs[1].style.italic);
    EXPECT_TRUE(!mixed.runs[2].style.bold && mixed.runs[2].style.italic && mixed.runs[2].style.scale == 0.5f);
    EXPECT_EQ(mixed.links.at(mixed.runs[3].style.link), "https://x");
}

// The smallest scale is 28 / 40 = 0.7. TextWrap::Late shrinks a line as far as that before it
// wraps: 0.8 of the full width fits on one line, but 0.6 would need less than 0.7, so the text
// wraps and returns to full size. TextWrap::Words wraps first and shrinks when the lines are too
// high: 80 / (2 * 52) is about 0.77.
TEST(TextBlocks, ShrinkToFitWithinLimits) {
    const auto shaped = [](TextWrap wrap, glm::vec2 room) {
        return TextBlock(Markup::Read("Zurück zum Hauptmenü"), {.size = 40, .minSize = 28, .room = room, .wrap = wrap});
    };
    const float full = shaped(TextWrap::Never, {1e6f, 1e6f}).Size().x;
    const TextBlock late = shaped(TextWrap::Late, {full * 0.8f, 200});
    EXPECT_EQ(late.Lines().size(), 1u);
    EXPECT_NEAR(late.Scale(), 0.8f, 0.01f);
    const TextBlock tooLate = shaped(TextWrap::Late, {full * 0.6f, 200});
    EXPECT_EQ(tooLate.Lines().size(), 2u);
    EXPECT_EQ(tooLate.Scale(), 1);
    EXPECT_EQ(shaped(TextWrap::Words, {full * 0.8f, 200}).Lines().size(), 2u);
    EXPECT_LT(shaped(TextWrap::Words, {full * 0.8f, 80}).Scale(), 0.8f) << "two lines of 52 need more than 80";
    const TextBlock narrow = shaped(TextWrap::Late, {170, 200});
    EXPECT_EQ(LinesOf(narrow), "Zurück zum |Hauptmenü") << "a word gets smaller before it is cut";
    // Far too little room: the scale stops at the limit of 0.7 and the text sticks out.
    EXPECT_FLOAT_EQ(shaped(TextWrap::Never, {10, 10}).Scale(), 0.7f);
}

struct TextFields : UiTest {
    // Shows a fresh field with the given attributes, and an object beside it to tap when the field
    // should lose focus. The text of a submission lands in submitted.
    TextInput& Field(const char* attributes) {
        Show(fmt::format(
            R"(<object name="Field" layout="ui/InputField"> <TextInput {}/> </object> <object name="Else" anchor="top" size="100"> <Image/> </object>)",
            attributes));
        Get<TextInput>("Field").onSubmitted.Subscribe(&Get<TextInput>("Field"),
                                                      [this](const std::string& text) { submitted = text; });
        return Get<TextInput>("Field");
    }
    std::string submitted;
};

TEST_F(TextFields, TakeInputWhileFocused) {
    TextInput& field = Field(R"(maxLength="8")");
    game.Type("lost");
    EXPECT_EQ(field.Text(), "");
    game.Tap(CenterOf("Field"));
    game.Type("Jörg");
    // Left puts the caret before the g, so Backspace removes the r and what follows is typed
    // between ö and g.
    game.PressKey(Key::Left);
    game.PressKey(Key::Backspace);
    game.Type("<b>你");
    EXPECT_EQ(field.Text(), "Jö<b>你g");
    EXPECT_EQ(field.label->VisibleText(), field.Text()) << "tags are shown";
    // The field holds seven letters, so of these three just the 1 still fits.
    game.Type("123");
    EXPECT_EQ(field.Text(), "Jö<b>你1g") << "eight letters, however many bytes";
    // Enter submits the text and also ends the input, so the x below is ignored.
    game.PressKey(Key::Enter);
    EXPECT_EQ(submitted, field.Text());
    game.Type("x");
    EXPECT_EQ(field.Text(), "Jö<b>你1g");

    game.Tap(CenterOf("Field"));
    EXPECT_TRUE(field.IsActivated());
    game.Tap(CenterOf("Else"));
    EXPECT_FALSE(field.IsActivated());
}

TEST_F(TextFields, FirstTapSelectsProposedText) {
    TextInput& field = Field(R"(text="Anna25")");
    game.Tap(CenterOf("Field"));
    game.Type("Ben");
    EXPECT_EQ(field.Text(), "Ben");
    game.Tap(CenterOf("Else"));
    game.Tap(CenterOf("Field"));
    game.Type("x");
    // Checks the length alone, as the place of the x depends on where the tap put the caret.
    EXPECT_EQ(field.Text().size(), 4u) << "players want to correct what they typed, so it shouldn't be selected";
}

TEST_F(TextFields, LongTextStaysVisible) {
    TextInput& field = Field("");
    field.Activate();
    game.Type(std::string(200, 'w'));
    const RectTransform& text = field.label->Rect();
    // The label is moved to the left inside the field to keep the caret in view. Home brings it
    // back to an offset of 0.
    EXPECT_GE(text.OffsetMax().x, -8) << "the drawn label should reach the caret at the end of the field";
    game.PressKey(Key::Home);
    EXPECT_EQ(text.OffsetMin().x, 0);
}

TEST_F(TextFields, ShowKeyboardFocus) {
    TextInput& field = Field("");
    const Image& face = Get<Image>("Field");
    field.Activate(); // activated by the game, before any finger touched it
    EXPECT_EQ(face.GetPicture().Name(), "UI/input_focus");
    game.Tap(CenterOf("Field"));
    game.Tap(CenterOf("Else"));
    EXPECT_EQ(face.GetPicture().Name(), "UI/input");
}

// An integer takes a minus at its start and no dot, a decimal takes one dot and an email one @. A
// name loses its leading space and the angle brackets, but keeps the letter between them.
TEST_F(TextFields, RefuseInvalidCharacters) {
    const std::tuple<const char*, const char*, const char*> cases[] = {{"integer", "-1a2-3.5", "-1235"},
                                                                       {"decimal", "1.2.3", "1.23"},
                                                                       {"email", "a b@c@d", "ab@cd"},
                                                                       {"name", " A <b> B", "A b B"}};
    for (const auto& [kind, typed, text] : cases) {
        TextInput& field = Field(fmt::format(R"(kind="{}")", kind).c_str());
        field.Activate();
        game.Type(typed);
        EXPECT_EQ(field.Text(), text) << kind;
        // The next pass shows another object called Field, and a leftover one could be found in
        // its place.
        Destroy(screen);
    }
}

} // namespace
