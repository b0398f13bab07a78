/*
 * Reads a language's texts from a published file and from the file built into the game, which
 * share one name. Read tries the published file first and turns to the built-in one if that is
 * missing or broken, or to fill gaps in the general texts. Both go through Parse, which throws on
 * faults.
 */
#include "game/core/texts/TextTable.h"

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "game/core/bundles/AssetManager.h"

#include <pugixml.hpp>
#include <stdexcept>

namespace {

// Parse receives only a file name, and recognises the general texts, where a repeated tag is
// tolerated, by this prefix.
constexpr const char* generalTexts = "strings";

std::string FileName(XMLDatabase database, const std::string& languageCode) {
    // The order must match XMLDatabase, whose value is the index: Quests in "de" gives
    // "Quests-de".
    static constexpr const char* prefixes[databaseCount] = {generalTexts, "PIS",   "Tut",          "Data",
                                                            "Quests",     "Notes", "SpecialEvents"};
    return std::string(prefixes[static_cast<int>(database)]) + "-" + languageCode;
}

std::string BuiltInPath(const std::string& name) { return "bundles/localization/" + name + ".xml"; }

} // namespace

bool TextFiles::Exists(XMLDatabase database, const std::string& languageCode) {
    const std::string name = FileName(database, languageCode);
    return engine::Assets::Has(BuiltInPath(name)) || AssetManager::LoadLocalizationXML(name);
}

TextTable TextFiles::Read(XMLDatabase database, const std::string& languageCode) {
    const std::string name = FileName(database, languageCode);
    TextTable texts;
    try {
        if (const auto published = AssetManager::LoadLocalizationXML(name)) {
            texts = Parse(*published, name);
            // For the other databases, a readable published file replaces the built-in one
            // completely.
            if (database != XMLDatabase::General) return texts;
        }
    } catch (const std::exception& error) {
        engine::Log::Warning("[Localization] Keeping the texts that the game came with. {}", error.what());
    }
    // Merging adds only tags that aren't in the table yet, so published texts win. This runs
    // outside the try block, so a fault in the built-in file reaches the caller.
    if (const auto xml = engine::Assets::TryRead(BuiltInPath(name))) texts.merge(Parse(*xml, name));
    return texts;
}

TextTable TextFiles::Parse(std::string_view xml, const std::string& name) {
    pugi::xml_document document;
    if (const auto result = document.load_buffer(xml.data(), xml.size()); !result)
        throw std::runtime_error("The text file " + name + " is broken: " + result.description());
    TextTable table;
    for (const pugi::xml_node entry : document.document_element().children("string")) {
        const pugi::xml_attribute tag = entry.attribute("name"), text = entry.attribute("text");
        if (!tag || !text) throw std::runtime_error("The text file " + name + " has a string without a name or text");
        if (table.emplace(tag.value(), text.value()).second) continue;
        const std::string fault = "The text file " + name + " has " + tag.value() + " twice";
        if (!name.starts_with(generalTexts)) throw std::runtime_error(fault);
        engine::Log::Warning("{}. The first one is used.", fault);
    }
    return table;
}
