/*
 * Collects facts as pairs of key and value, and joins them into one Base64 text on request.
 */
#include "game/core/diagnostics/SessionInfo.h"

#include "game/core/utilities/StringUtils.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace {
std::vector<std::pair<std::string, std::string>> facts; // in the order in which they were first set
}

void SessionInfo::Set(const std::string& key, const std::string& value) {
    if (key.empty() || value.empty()) return;
    const auto known = std::find_if(facts.begin(), facts.end(), [&](const auto& fact) { return fact.first == key; });
    // A new value takes the old one's place in the order.
    if (known != facts.end()) known->second = value;
    else facts.emplace_back(key, value);
}

std::string SessionInfo::GetEncoded() {
    std::string text;
    // The facts a=1 and b=2 become "a:1|b:2|" before the encoding.
    for (const auto& [key, value] : facts) text += key + ":" + value + "|";
    return StringUtils::Base64(text);
}
