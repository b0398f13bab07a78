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
/// Without `replaceKeys`, returns the text as it is, and only finds the illegal names. Throws if it isn't JSON.
Sanitized SanitizeJson(const std::string& json, bool replaceKeys = true);
/// Parses JSON whose names may lack quotation marks, because some writers leave them out for numbers: {12: 7}.
nlohmann::ordered_json JsonToRawDictionary(const std::string& json);
/// Undoes the changes that `SanitizeJson` made before the upload, and returns the original JSON.
std::string DictionaryToJson(const nlohmann::ordered_json& node);

/// Returns whether a number must be sent as a string, given the way it is written.
bool ShouldStringifyValue(std::string_view number);

} // namespace RTDBUtils
