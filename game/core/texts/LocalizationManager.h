#pragma once

#include "engine/core/Event.h"
#include "game/core/texts/LocalizedLanguage.h"
#include "game/core/texts/XMLDatabase.h"

#include <string>
#include <vector>

/// Every text that a player reads, in the player's language:
///
///     LocalizationManager::GetTextWithTag("txtYes")
///     LocalizationManager::GetTextWithTag("txtLevel", {std::to_string(level)})
///
/// It reads the texts when it is first asked. The choice of language stays on the device.
class LocalizationManager {
public:
    using Values = std::vector<std::string>;

    /// The text of a tag, with the values in its places {0}, {1}... Empty, with a line in the log, when there is none.
    static std::string GetTextWithTag(const std::string& tag, const Values& values = {},
                                      XMLDatabase database = XMLDatabase::General);
    /// In another language, for what is sent to a friend. Empty when there is none.
    static std::string GetTextInLanguage(const std::string& tag, const std::string& languageCode,
                                         XMLDatabase database = XMLDatabase::General);
    static bool HasText(const std::string& tag, XMLDatabase database = XMLDatabase::General);

    /// Puts the values in the places {0}, {1}... A place without a value stays as it is.
    static std::string Format(const std::string& text, const Values& values);

    // ------------------------------------------------ languages

    /// Those that the player can choose, in the order of the list.
    static const std::vector<LocalizedLanguage>& Languages();
    static const LocalizedLanguage& CurrentLanguage();
    /// Switches the whole game and remembers the choice. Throws, and leaves all as it was, when its texts are broken.
    static void SetLocalizedLanguage(const std::string& languageCode);
    /// The same for the player's tap: a language with a bundle of its own switches once that has come.
    static void RequestLanguageBundle(const std::string& languageCode);
    static engine::Event<const LocalizedLanguage&> OnLanguageChangedEvent;

    /// Reads settings and texts again: after new content has come, or for a test that plays a new start.
    static void Initialize();

    static constexpr const char* LANG_PREF_KEY = "currentLanguage";
};
