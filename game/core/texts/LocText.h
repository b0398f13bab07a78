#pragma once

#include "game/core/texts/LocalizationManager.h"

/// What a window is to say. Written as a text, it is a tag of the text databases; what is no tag must say so:
///
///     ToasterManager::Toast("txtNotEnoughCards");
///     ToasterManager::Toast({"txtSeasonBegins", {"12"}});
///     ToasterManager::Toast(LocText::Final(news.title));
class LocText {
public:
    using Values = LocalizationManager::Values;

    LocText() = default;
    LocText(const char* tag) : text(tag) {}
    LocText(std::string tag, Values values = {}) : text(std::move(tag)), values(std::move(values)) {}
    /// A text that is ready to be shown.
    static LocText Final(std::string text);

    bool IsEmpty() const { return text.empty(); }
    /// In the player's language.
    std::string Get() const;
    /// Empty when the text is final.
    std::string Tag() const { return isFinal ? std::string() : text; }
    const Values& TagValues() const { return values; }

private:
    std::string text;
    Values values;
    bool isFinal = false;
};
