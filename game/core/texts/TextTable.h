#pragma once

#include "game/core/texts/XMLDatabase.h"

#include <array>
#include <string>
#include <string_view>
#include <unordered_map>

/// The texts of one database in one language, by tag.
using TextTable = std::unordered_map<std::string, std::string>;

/// All texts of one language.
using TextTables = std::array<TextTable, databaseCount>;

/// Reads text files: XML with a `<string name="tag" text="..."/>` for each text.
namespace TextFiles {

/// Reads the published texts, or the game's own if those are missing or broken. General texts that are missing from the
/// published ones are added from the game's own. Returns an empty table if the file is missing. Throws if the game's
/// own file is broken or, except for the general texts, contains a tag twice.
TextTable Read(XMLDatabase database, const std::string& languageCode);
bool Exists(XMLDatabase database, const std::string& languageCode);

TextTable Parse(std::string_view xml, const std::string& name);

} // namespace TextFiles
