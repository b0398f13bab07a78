/*
 * Reads the decimal separator from the system's locale, with a point as the fallback, and puts it
 * into formatted numbers.
 */
#include "game/core/utilities/Culture.h"

#include <algorithm>
#include <fmt/core.h>
#include <locale>
#include <stdexcept>

static char ReadDecimalSeparator() {
    try {
        return std::use_facet<std::numpunct<char>>(std::locale("")).decimal_point();
    } catch (const std::runtime_error&) { // the locale isn't installed
        return '.';
    }
}

char Culture::DecimalSeparator() {
    static const char separator = ReadDecimalSeparator(); // cached, because reading it accesses files
    return separator;
}

std::string Culture::Number(float value, char separator) {
    // This always writes a point, whatever the locale, so 2.5 becomes "2,5" with a comma.
    std::string text = fmt::format("{}", value);
    std::ranges::replace(text, '.', separator);
    return text;
}
