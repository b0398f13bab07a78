/*
 * Final or empty texts come back unchanged; others are looked up as tags with their values.
 */
#include "game/ui/localization/LocText.h"

LocText LocText::Final(std::string text) {
    LocText result(std::move(text));
    result.isFinal = true;
    return result;
}

std::string LocText::Get() const {
    if (isFinal || text.empty()) return text;
    return LocalizationManager::GetTextWithTag(text, values, {XMLDatabase::Tutorial});
}
