/*
 * Converts between UTF-8 and code points, and classifies characters for shaping and line breaking.
 * `Decode` replaces invalid input, so its result holds only valid code points, and `Upper` and
 * `Lower` work on that result before `Append` encodes it again. `CanBreakBetween` combines the
 * tests for spaces, marks and ideographs with its own lists of punctuation. Categories and scripts
 * come from HarfBuzz.
 */
#include "engine/text/Unicode.h"

#include <harfbuzz/hb.h>

namespace engine::unicode {

std::u32string Decode(std::string_view utf8) {
    std::u32string letters;
    letters.reserve(utf8.size());
    for (std::size_t i = 0; i < utf8.size();) {
        const unsigned char first = utf8[i++];
        // The first byte says how many others follow.
        int more = -1;
        if (first < 0x80) more = 0;
        else if (first >> 5 == 6) more = 1;
        else if (first >> 4 == 14) more = 2;
        else if (first >> 3 == 30) more = 3;
        // Keeps only the payload bits of the first byte: 5, 4 or 3 of them for 1, 2 or 3 further
        // bytes. For é (C3 A9), 3 is shifted by 6 and joined with 0x29, which gives 0xE9.
        char32_t letter = more > 0 ? first & (0x3f >> more) : first;
        bool broken = more < 0;
        for (int k = 0; k < more && !broken; ++k) {
            // A byte that doesn't continue the letter isn't consumed, so the outer loop reads it
            // as the start of the next one.
            broken = i >= utf8.size() || (utf8[i] & 0xc0) != 0x80;
            if (!broken) letter = letter << 6 | (utf8[i++] & 0x3f);
        }
        static constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
        // `broken` must be tested first, because `more` may be -1 and no valid index. The other
        // tests refuse letters written with more bytes than needed, values beyond Unicode and
        // surrogates.
        if (broken || letter < smallest[more] || letter > 0x10ffff || (letter >= 0xd800 && letter < 0xe000))
            letter = 0xfffd;
        letters.push_back(letter);
    }
    return letters;
}

// Reverses `Decode`: 0xE9 becomes C3 A9. The letter must not exceed 0x10ffff, which isn't checked.
void Append(std::string& utf8, char32_t letter) {
    const auto put = [&](char32_t bits) { utf8.push_back(static_cast<char>(bits)); };
    const int more = letter < 0x80 ? 0 : letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    static constexpr char32_t firstByte[] = {0, 0xc0, 0xe0, 0xf0};
    put(firstByte[more] | letter >> (6 * more));
    for (int i = more; i-- > 0;) put(0x80 | (letter >> (6 * i) & 0x3f));
}

std::string Encode(std::u32string_view letters) {
    std::string utf8;
    utf8.reserve(letters.size());
    for (const char32_t letter : letters) Append(utf8, letter);
    return utf8;
}

static bool IsCapital(char32_t letter) {
    return (letter >= U'A' && letter <= U'Z') || (letter >= U'À' && letter <= U'Þ' && letter != U'×');
}
constexpr char32_t capitalToSmall = U'a' - U'A';

std::string Upper(std::string_view utf8) {
    std::string upper;
    for (const char32_t letter : Decode(utf8)) {
        // The subtraction wraps to a huge number for letters below 32, which `IsCapital` refuses.
        // ÷ and ÿ also stay as they are, since 32 below them lie × and ß, which aren't capitals
        // here.
        if (letter == U'ß') upper += "SS";
        else Append(upper, IsCapital(letter - capitalToSmall) ? letter - capitalToSmall : letter);
    }
    return upper;
}

std::string Lower(std::string_view utf8) {
    std::string lower;
    for (const char32_t letter : Decode(utf8)) Append(lower, IsCapital(letter) ? letter + capitalToSmall : letter);
    return lower;
}

bool IsIdeographic(char32_t c) {
    return (c >= 0x2e80 && c < 0xa4d0) || (c >= 0xf900 && c < 0xfb00) || (c >= 0xfe30 && c < 0xfe50) ||
           (c >= 0xff00 && c < 0xffa0) || (c >= 0x20000 && c < 0x40000);
}

bool IsSpace(char32_t c) {
    return c == ' ' || c == '\t' || c == 0x200b || c == 0x3000 || (c >= 0x2000 && c <= 0x200a && c != 0x2007);
}

bool IsMark(char32_t c) {
    if (c < 0x300) return false;
    switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), c)) {
    case HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK:
    case HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK:
    case HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK: return true;
    // Joiners have the category of format characters, so the cases above miss them.
    default: return c == 0x200c || c == 0x200d; // joiners
    }
}

int ScriptOf(char32_t c) {
    const hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), c);
    return script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED || script == HB_SCRIPT_UNKNOWN
               ? 0
               : static_cast<int>(script);
}

// The order of the tests matters. A space allows a break even before punctuation that otherwise
// can't start a line, and the punctuation lists overrule the rules for dashes and ideographs. Two
// Latin letters reach the last line and give false, so words stay whole.
bool CanBreakBetween(char32_t before, char32_t after) {
    // A space belongs to the line that it ends, and a mark to the letter before it.
    if (IsSpace(after) || IsMark(after)) return false;
    if (IsSpace(before)) return true;
    // Closing punctuation stays with the letter before it, and opening punctuation with the next one.
    static constexpr std::u32string_view neverFirst =
        U"、。，．！？：；）」』】》〉〕］｝…‥・ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ%‰”’)]},.!?:;";
    static constexpr std::u32string_view neverLast = U"（「『【《〈〔［｛“‘([{$￥#";
    if (neverFirst.find(after) != neverFirst.npos || neverLast.find(before) != neverLast.npos) return false;
    if (before == '-' || before == 0x2013 || before == 0x2014) return true;
    return IsIdeographic(before) || IsIdeographic(after);
}

} // namespace engine::unicode
