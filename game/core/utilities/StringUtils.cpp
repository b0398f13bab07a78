/*
 * Converts text for use elsewhere: escaped for web addresses, without accents, or as Base64.
 * Escaping and Base64 work on single bytes, while removing accents works on decoded code points.
 */
#include "game/core/utilities/StringUtils.h"

#include "engine/text/Unicode.h"

#include <fmt/core.h>
#include <harfbuzz/hb.h>
#include <openssl/evp.h>

// A letter of several bytes gets one escape for each byte, so "é" in UTF-8 becomes "%C3%A9".
std::string StringUtils::EscapeUrl(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        const bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
                           std::string_view("-_.~").find(c) != std::string_view::npos;
        if (plain) escaped += c;
        else escaped += fmt::format("%{:02X}", static_cast<unsigned char>(c));
    }
    return escaped;
}

std::string StringUtils::RemoveDiacritics(std::string_view text) {
    hb_unicode_funcs_t* const letters = hb_unicode_funcs_get_default();
    const auto isMark = [letters](hb_codepoint_t letter) {
        return hb_unicode_general_category(letters, letter) == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK;
    };
    std::string plain;
    for (hb_codepoint_t letter : engine::unicode::Decode(text)) {
        // Letters can carry several marks, so this peels off one at a time: "ế" becomes "ê", then
        // "e". A letter whose second part isn't such a mark, like a Korean syllable, stays whole.
        for (hb_codepoint_t base, mark; hb_unicode_decompose(letters, letter, &base, &mark) && isMark(mark);)
            letter = base;
        // Drops marks that are separate code points in the text, as in "e" followed by a combining
        // accent.
        if (!isMark(letter)) engine::unicode::Append(plain, letter);
    }
    return plain;
}

std::string StringUtils::Base64(std::string_view bytes) {
    // Every started group of 3 bytes takes 4 characters. For 5 bytes that is 8, plus 1 for the
    // zero, which the returned length leaves out and `resize` cuts off.
    std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0'); // EVP_EncodeBlock appends a zero
    const int length =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                        reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
    text.resize(static_cast<std::size_t>(length));
    return text;
}
