#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <vector>

/// The cloud's database refuses some signs in names, and need not keep fractions, long numbers and empty lists as they
/// were written. What is changed for it on the way up is marked, and undone on the way down.
namespace RTDBUtils {

struct Sanitized {
    std::vector<std::string> replacedKeys;
    std::string json;
};
/// Without `replaceKeys` the text stays as it is, and only the names are found. Throws when it is no JSON.
Sanitized SanitizeJson(const std::string& json, bool replaceKeys = true);
/// Reads JSON whose names may stand without quotation marks, as some writers leave numbers: {12: 7}.
nlohmann::ordered_json JsonToRawDictionary(const std::string& json);
/// The text that a node of the database was made of.
std::string DictionaryToJson(const nlohmann::ordered_json& node);

/// Whether a number, as it is written, travels as a text.
bool ShouldStringifyValue(std::string_view number);

} // namespace RTDBUtils
