#pragma once

#include "game/core/texts/XMLDatabase.h"

#include <array>
#include <string>
#include <string_view>
#include <unordered_map>

/// The texts of one database in one language, by their tags.
using TextTable = std::unordered_map<std::string, std::string>;

/// All texts of one language.
using TextTables = std::array<TextTable, databaseCount>;

/// Reads text files: XML with a `<string name="tag" text="..."/>` for each text.
namespace TextFiles {

/// From the published content, else from what the game came with, which also has the general texts that aren't
/// published. A file that is missing gives an empty table. Throws when it is broken or has a tag twice.
TextTable Read(XMLDatabase database, const std::string& languageCode);
bool Exists(XMLDatabase database, const std::string& languageCode);

TextTable Parse(std::string_view xml, const std::string& name);

} // namespace TextFiles
