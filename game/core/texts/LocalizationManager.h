#pragma once

#include "engine/core/Event.h"
#include "game/core/texts/LocalizedLanguage.h"
#include "game/core/texts/XMLDatabase.h"

#include <string>
#include <vector>

/// Provides the game's texts in the player's language:
///
///     LocalizationManager::GetTextWithTag("txtYes")
///     LocalizationManager::GetTextWithTag("txtLevel", {std::to_string(level)})
///
/// The texts are loaded when they are first needed. The chosen language is stored on the device.
class LocalizationManager {
public:
    using Values = std::vector<std::string>;

    /// Returns the text with this tag, with the values in its places {0}, {1}... If there is no such text, logs that
    /// and returns an empty string.
    static std::string GetTextWithTag(const std::string& tag, const Values& values = {},
                                      XMLDatabase database = XMLDatabase::General);
    /// Returns the text in the language with this code, or an empty string if there is none.
    static std::string GetTextInLanguage(const std::string& tag, const std::string& languageCode,
                                         XMLDatabase database = XMLDatabase::General);
    static bool HasText(const std::string& tag, XMLDatabase database = XMLDatabase::General);

    /// Puts the values into the places {0}, {1}... Places without a value stay as they are.
    static std::string Format(const std::string& text, const Values& values);

    // ------------------------------------------------ languages

    /// Returns the languages that the player can choose, in the order of the localization settings.
    static const std::vector<LocalizedLanguage>& Languages();
    static const LocalizedLanguage& CurrentLanguage();
    /// Switches the game to a language and stores the choice. Throws and changes nothing if its texts are broken.
    static void SetLocalizedLanguage(const std::string& languageCode);
    /// Switches the game to the language that the player has chosen. If the language has a bundle of its own, that is
    /// loaded first. If this fails, the language stays the same.
    static void RequestLanguageBundle(const std::string& languageCode);
    static engine::Event<const LocalizedLanguage&> OnLanguageChangedEvent;

    /// Loads or reloads the settings and texts.
    static void Initialize();

    static constexpr const char* LANG_PREF_KEY = "currentLanguage";
};
