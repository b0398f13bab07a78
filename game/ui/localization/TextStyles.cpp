/*
 * Prepares players' names for display. Both functions shorten the name first; one then shows it as
 * plain text, the other escapes its markup for use within a sentence.
 */
#include "game/ui/localization/TextStyles.h"

#include "engine/text/Look.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"
#include "game/ui/localization/LocalizedTMPro.h"

namespace {

std::string Shortened(const std::string& name) {
    constexpr std::size_t longest = 24; // characters; players can't choose longer names in this game
    const std::u32string letters = engine::unicode::Decode(name);
    // Cutting the decoded characters can't split one in the middle of its bytes. A name of 25
    // characters keeps 24 and gains an ellipsis.
    return letters.size() > longest ? engine::unicode::Encode(letters.substr(0, longest)) + "…" : name;
}

} // namespace

void TextStyles::ShowUsername(LocalizedTMPro& label, const std::string& name, bool isVip) {
    label.SetPlainText(Shortened(name));
    label.color = engine::Look::ColorNamed(isVip ? "gold" : "text");
}

std::string TextStyles::UsernameInText(const std::string& name) { return engine::Markup::Escape(Shortened(name)); }
