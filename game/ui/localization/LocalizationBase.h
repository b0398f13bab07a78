#pragma once

#include "game/core/texts/LocText.h"

#include <optional>

/// What a label can do to its text besides translating it. In layouts, its fields are attributes of the label itself.
struct LocalizationBase {
    /// An English text that code may set on the label, with placeholders such as {0}, and the tag of its translations.
    struct Tag {
        std::string tag, defaultText;
        void Describe(engine::Fields& f);
    };

    bool forceUppercase = false, forceLowercase = false;
    bool isVersionText = false; ///< Appends the game's version to the text.
    std::string punctuation;
    std::vector<std::string> randomTxtTags; ///< If set, shows a random one of these instead of the label's own tag.
    std::vector<Tag> additionalTags;

    /// Returns what the label shows for `tag`, in the player's language.
    std::string TextOf(const std::string& tag, const LocText::Values& values) const;
    /// Returns the tag and values of a text that matches one of `additionalTags`, or nothing.
    std::optional<LocText> Recognise(const std::string& english) const;
    /// Returns the font for a label in the player's language. This is `ownFont` unless the language needs another one.
    static std::string FontFor(const std::string& ownFont);

    void Describe(engine::Fields& f);
};
