#pragma once

#include <nlohmann/json.hpp>
#include <string>
#include <vector>

/// Adapts JSON to the cloud's database, which doesn't allow some characters in names, and may not preserve fractions,
/// long numbers and empty lists. Changes are marked when uploading, and undone when downloading.
namespace RTDBUtils {

struct Sanitized {
    std::vector<std::string> replacedKeys;
    std::string json;
};
/// Without `replaceKeys`, keeps the text and only lists the names to replace. Throws if the text can't be parsed.
Sanitized SanitizeJson(const std::string& json, bool replaceKeys = true);
/// Parses JSON whose names may lack quotation marks, because some writers leave them out for numbers: {12: 7}.
nlohmann::ordered_json JsonToRawDictionary(const std::string& json);
/// Undoes the changes that `SanitizeJson` made before the upload.
std::string DictionaryToJson(const nlohmann::ordered_json& node);

/// Returns whether a number must be sent as a string, given the way it is written.
bool ShouldStringifyValue(std::string_view number);

} // namespace RTDBUtils
