#pragma once

#include "game/core/texts/LocText.h"

#include <optional>

/// What a label may do to its text besides translating it. Its fields are written on the label itself.
struct LocalizationBase {
    /// An English text that code may put on the label, with places such as {0}, and the tag that it stands for.
    struct Tag {
        std::string tag, defaultText;
        void Describe(engine::Fields& f);
    };

    bool forceUppercase = false, forceLowercase = false;
    bool isVersionText = false; ///< The game's version follows the text.
    std::string punctuation;
    std::vector<std::string> randomTxtTags; ///< One of these is shown in place of the label's own tag.
    std::vector<Tag> additionalTags;

    /// In the player's language.
    std::string TextOf(const std::string& tag, const LocText::Values& values) const;
    /// The tag and the values of a text that is one of `additionalTags`.
    std::optional<LocText> Recognise(const std::string& english) const;
    /// What takes the place of this font in the player's language.
    static std::string FontFor(const std::string& ownFont);

    void Describe(engine::Fields& f);
};
