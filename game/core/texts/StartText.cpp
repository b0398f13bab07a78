/*
 * Looks the tag up among the game's texts, and formats the English text instead if the tag is
 * unknown or the lookup throws.
 */
#include "game/core/texts/StartText.h"

#include "engine/core/Log.h"
#include "game/core/texts/LocalizationManager.h"

std::string StartText(const char* tag, const char* english, const std::vector<std::string>& values) {
    try {
        if (LocalizationManager::HasText(tag)) return LocalizationManager::GetTextWithTag(tag, values);
    } catch (...) {
        engine::Log::CurrentException("The texts of the start");
    }
    return LocalizationManager::Format(english, values);
}
