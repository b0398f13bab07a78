/*
 * Resolves a tag to its text when `Get` is called, so a stored `LocText` follows a later change of
 * language.
 */
#include "game/core/texts/LocText.h"

LocText LocText::Final(std::string text) {
    LocText result(std::move(text));
    result.isFinal = true;
    return result;
}

std::string LocText::Get() const {
    if (isFinal || text.empty()) return text;
    for (int number = databaseCount - 1; number > 0; --number) // the general database comes last
        if (const auto database = static_cast<XMLDatabase>(number); LocalizationManager::HasText(text, database))
            return LocalizationManager::GetTextWithTag(text, values, database);
    // A tag that no database has gets here too, and is logged as missing.
    return LocalizationManager::GetTextWithTag(text, values);
}
