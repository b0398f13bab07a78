/*
 * Builds the text that a label shows and, in the other direction, finds the tag behind an English
 * text. TextOf picks a tag, translates it, adds the punctuation, changes the case and fills in the
 * values. Recognise compares a text with the known patterns and reads the values out of it, so
 * that the text can be shown in another language.
 */
#include "game/ui/localization/LocalizationBase.h"

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "game/core/NbGameManager.h"

/// Returns the values that turn `pattern` into `text`, ignoring case, or nothing if the text doesn't match.
static std::optional<LocText::Values> ValuesInText(std::string_view pattern, const std::string& text) {
    // With the pattern "Level {0} of {1}" and the text "level 3 of 10", "level " must stand at 0,
    // " of " is found at 7, which makes "3" the first value, and the rest, "10", becomes the
    // second.
    const std::string lower = engine::text::Lower(text);
    LocText::Values values;
    std::size_t at = 0;
    std::optional<std::size_t> place; // the placeholder whose value begins at `at`
    while (true) {
        const std::size_t open = pattern.find('{');
        const bool isLast =
            open == pattern.npos || pattern.size() < open + 3 || !std::isdigit(pattern[open + 1] & 0x7f);
        const std::string words = engine::text::Lower(pattern.substr(0, isLast ? pattern.npos : open));
        // The last words are searched from the end because a value may contain them too: "{0}!"
        // matches "Hi!!" with the value "Hi!".
        const std::size_t found = isLast ? lower.rfind(words) : lower.find(words, at);
        // Words before the first placeholder must start the text, as no value could hold what
        // precedes them.
        if (found == lower.npos || found < at || (!place && found != at)) return std::nullopt;
        if (place) {
            // Placeholders may come in another order than their numbers, so the list grows as
            // needed and gaps stay empty.
            values.resize(std::max(values.size(), *place + 1));
            values[*place] = text.substr(at, found - at);
        }
        at = found + words.size();
        if (isLast) return at == text.size() ? std::optional(values) : std::nullopt;
        place = pattern[open + 1] - '0';
        pattern.remove_prefix(open + 3);
    }
}

void LocalizationBase::Tag::Describe(engine::Fields& f) { f("tag", tag)("defaultText", defaultText); }

void LocalizationBase::Describe(engine::Fields& f) {
    f("forceUppercase", forceUppercase)("forceLowercase", forceLowercase)("isVersionText", isVersionText);
    f("punctuation", punctuation)("randomTxtTags", randomTxtTags)("additionalTags", additionalTags);
}

std::string LocalizationBase::TextOf(const std::string& tag, const LocText::Values& values) const {
    const int choices = static_cast<int>(randomTxtTags.size());
    // Drawn anew on each call, so a label with random tags can change its text whenever it is
    // localized again.
    const std::string& chosen = choices > 0 ? randomTxtTags[engine::Random::Decoration().Range(0, choices)] : tag;
    std::string text = LocText(chosen).Get() + punctuation;
    if (forceUppercase) text = engine::unicode::Upper(text);
    else if (forceLowercase) text = engine::unicode::Lower(text);
    text = LocalizationManager::Format(text, values); // the values keep their case
    return isVersionText ? text + NbGameManager::AppVersion : text;
}

std::optional<LocText> LocalizationBase::Recognise(const std::string& english) const {
    // The first match wins. A broad pattern such as "{0}" matches everything, so it has to come
    // last.
    for (const Tag& known : additionalTags)
        if (auto values = ValuesInText(known.defaultText, english)) return LocText(known.tag, std::move(*values));
    return std::nullopt;
}

std::string LocalizationBase::FontFor(const std::string& ownFont) {
    const LocalizedLanguage& language = LocalizationManager::CurrentLanguage();
    // A font that the language names takes precedence over the rule for bold text below.
    if (!language.fontAsset.empty()) return language.fontAsset;
    return language.disableBoldText && ownFont == "display" ? "text" : ownFont;
}
