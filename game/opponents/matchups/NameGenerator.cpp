/*
 * Makes names for players and bots from word lists, and tells the two kinds apart. `GenerateName`
 * joins an adjective, a noun and a number, rejects what `IsObjectionable` finds, and refuses a
 * player's name that `CanBeBotName` would take for a bot's. That check rebuilds the pattern of
 * generated bot names, so the two must change together. `AiNameIsVip` depends only on the name,
 * its chance and the arena catalog, so a bot needs no stored flag.
 */
#include "game/opponents/matchups/NameGenerator.h"

#include "engine/assets/Assets.h"
#include "engine/core/Text.h"
#include "game/core/utilities/NbRandom.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"

#include <numeric>
#include <sstream>

namespace {

using Words = std::vector<std::string>;

// Words are separated by any white space, so an entry can't contain a space.
Words Read(const std::string& name) {
    std::istringstream text(engine::Assets::Read("resources/Names/" + name + ".txt"));
    return {std::istream_iterator<std::string>(text), {}};
}

struct Vocabulary {
    Words adjectives = Read("adjectives"), nouns = Read("nouns");
    Words adjectives_AI = Read("bot-adjectives"), nouns_AI = Read("bot-nouns"), names = Read("bot-names");
    /// Generated names are checked for offensive words, too: two harmless words can form one where they meet.
    Words objectionable = Read("objectionable");
    /// Harmless beginnings of words that contain an offensive word. If one ends with "|", the word must end there.
    Words harmless = Read("harmless");
};

const Vocabulary& Known() {
    // The lists are read once, at the first use.
    static const Vocabulary words;
    return words;
}

const std::string& Any(const Words& words) { return words.at(NbRandom::Range(0, static_cast<int>(words.size()))); }

/// Turns "easy-going" into "Easy-Going".
std::string TitleCase(std::string word) {
    // The cast is needed because `std::toupper` is undefined for negative values, which a plain
    // `char` can have.
    for (std::size_t i = 0; i < word.size(); ++i)
        if (i == 0 || word[i - 1] == '-')
            word[i] = static_cast<char>(std::toupper(static_cast<unsigned char>(word[i])));
    return word;
}

/// Returns the first draw of Knuth's subtractive generator, as a number from 0 to 99. Every version of the game must
/// get the same number for a name.
int FirstDraw(std::int32_t seed) {
    constexpr std::int32_t modulus = 2147483647;
    // Subtracts modulo `modulus`, so results stay from 0 to `modulus` - 1.
    const auto less = [](std::int32_t a, std::int32_t b) { return a < b ? a - b + modulus : a - b; };
    std::array<std::int32_t, 56> state{};
    std::int32_t last = state[55] = 161803398 - seed, next = 1;
    for (int i = 1; i < 55; ++i) {
        // 21 and 55 have no common factor, so the steps 21, 42, 8 and so on fill each place from 1
        // to 54 exactly once. Place 55 is set above, and place 0 isn't used.
        state[21 * i % 55] = next;
        next = less(std::exchange(last, next), next);
    }
    for (int round = 0; round < 4; ++round)
        for (int i = 1; i <= 55; ++i) state[i] = less(state[i], state[1 + (i + 30) % 55]);
    // Keep the form of this calculation, since other rounding could change the number for a name.
    return static_cast<int>(less(state[1], state[22]) * (1.0 / modulus) * 100);
}

/// Marks where a reader sees words begin: "AnushkaSharma7" becomes "|Anushka|Sharma|7|", and "harSHIT" "|har|SHIT|".
std::string WithMarks(const std::string& name) {
    std::string marked;
    for (std::size_t i = 0; i < name.size(); ++i) {
        // At the last letter, `name[i + 1]` is the terminating zero, which a `std::string` allows
        // to be read. It isn't lower case, so it adds no mark.
        const unsigned char before = i > 0 ? name[i - 1] : 0, letter = name[i], next = name[i + 1];
        if (!std::isalpha(before) != !std::isalpha(letter) ||
            (std::isupper(letter) && (std::islower(before) || std::islower(next))))
            marked += '|';
        marked += name[i];
    }
    return marked + '|';
}

} // namespace

bool NameGenerator::IsObjectionable(const std::string& name) {
    // The marks must be set before lowering, since they depend on capitals. The word lists must be
    // in lower case to match.
    std::string text = engine::text::Lower(WithMarks(name));
    // Leaves a space where a harmless beginning was, so that the letters around it can't join into
    // a new word. With "abc" as harmless, "|abc|def|" ends as " def". The mark after the space
    // lets the next harmless word match too.
    for (const std::string& word : Known().harmless) text = engine::text::Replace(std::move(text), '|' + word, "| |");
    std::erase(text, '|');
    return std::ranges::any_of(Known().objectionable,
                               [&](const std::string& word) { return text.find(word) != std::string::npos; });
}

std::string NameGenerator::GenerateName(int maxLength, bool AI) {
    constexpr int maxDraws = 200, shortestSafeLimit = 10;
    if (maxLength < shortestSafeLimit)
        engine::Log::Warning("Warning - Attempting to generate name with too short length");
    // The limit ends the search if `maxLength` or the lists leave hardly any valid name. The guest
    // name below is the way out, and has 7 characters.
    for (int draw = 0; draw < maxDraws; ++draw) {
        std::string name = TitleCase(Any(AI ? Known().adjectives_AI : Known().adjectives));
        name += TitleCase(Any(AI ? Known().nouns_AI : Known().nouns));
        name += fmt::format("{:02}", NbRandom::Range(0, 99));
        if (std::ssize(name) <= maxLength && !IsObjectionable(name) && (AI || !CanBeBotName(name))) return name;
    }
    return fmt::format("Guest{:02}", NbRandom::Range(0, 99));
}

std::string NameGenerator::Nickname() { return Any(Known().names); }

bool NameGenerator::CanBeBotName(std::string_view name) {
    const auto isName = [&](const std::string& known) { return engine::text::EqualsIgnoreCase(known, name); };
    if (std::ranges::any_of(Known().names, isName)) return true;

    // Splits off the digits at the end: "QuickFox07" gives "quickfox" and 2 digits. A name of
    // digits alone leaves no letters, because `npos` + 1 is 0.
    const std::string letters = engine::text::Lower(name.substr(0, name.find_last_not_of("0123456789") + 1));
    const std::size_t digits = name.size() - letters.size();
    if (name.size() > MaxBotNameLen || digits < 1 || digits > 2) return false;
    // Goes on after an adjective whose rest is no noun, since one adjective can be the beginning
    // of another.
    return std::ranges::any_of(Known().adjectives_AI, [&](const std::string& adjective) {
        return letters.starts_with(adjective) &&
               std::ranges::count(Known().nouns_AI, letters.substr(adjective.size())) > 0;
    });
}

bool NameGenerator::AiNameIsVip(std::string_view name, float vipChance) {
    const ArenaCatalog& arenas = ArenaCatalog::Current();
    // An empty catalog doesn't rule out VIPs. A loaded one does, unless it shows seasons.
    if (!arenas.arena.empty() && !arenas.showSeasons) return false;
    // The sum of the bytes modulo 100 is the seed: "Ab" gives 65 + 98 = 163, so 63. Names with the
    // same letters in another order share their result.
    const int sum =
        std::accumulate(name.begin(), name.end(), 0, [](int sum, unsigned char letter) { return sum + letter; });
    // The draw is from 0 to 99, so a chance of 0.25 accepts 0 to 24, 0 accepts none and 1 accepts
    // all.
    return vipChance * 100 > FirstDraw(sum % 100);
}
