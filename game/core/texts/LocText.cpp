#include "game/core/texts/LocText.h"

LocText LocText::Final(std::string text) {
    LocText result(std::move(text));
    result.isFinal = true;
    return result;
}

std::string LocText::Get() const {
    if (isFinal || text.empty()) return text;
    const bool isTutorial = LocalizationManager::HasText(text, XMLDatabase::Tutorial);
    return LocalizationManager::GetTextWithTag(text, values, isTutorial ? XMLDatabase::Tutorial : XMLDatabase::General);
}
