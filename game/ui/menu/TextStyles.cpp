#include "game/ui/menu/TextStyles.h"

#include "engine/text/Look.h"
#include "engine/text/Unicode.h"
#include "game/ui/localization/LocalizedTMPro.h"

void TextStyles::ShowUsername(LocalizedTMPro& label, const std::string& name, bool isVip) {
    constexpr std::size_t longest = 24; // letters; whoever has more didn't choose the name in this game
    const std::u32string letters = engine::unicode::Decode(name);
    label.SetPlainText(letters.size() > longest ? engine::unicode::Encode(letters.substr(0, longest)) + "…" : name);
    label.color = engine::Look::ColorNamed(isVip ? "gold" : "text");
}
