#pragma once

#include "game/core/texts/LocalizationManager.h"

/// A text to show to the player. A plain string is taken as a tag of the text databases. Mark any other text as final:
///
///     ToasterManager::Toast("txtNoCoopGamesLeft");
///     ToasterManager::Toast({"txtInviteCancelled", {name}});
///     ToasterManager::Toast(LocText::Final(news.title));
class LocText {
public:
    using Values = LocalizationManager::Values;

    LocText() = default;
    LocText(const char* tag) : text(tag) {}
    LocText(std::string tag, Values values = {}) : text(std::move(tag)), values(std::move(values)) {}
    /// Creates a text that is ready to be shown.
    static LocText Final(std::string text);

    bool IsEmpty() const { return text.empty(); }
    /// Returns a final text as it is, and any other in the player's language.
    std::string Get() const;
    /// Returns an empty string if the text is final.
    std::string Tag() const { return isFinal ? std::string() : text; }
    const Values& TagValues() const { return values; }

private:
    std::string text;
    Values values;
    bool isFinal = false;
};
