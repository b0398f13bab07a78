#include "game/accounts/cloud/MetadataText.h"

#include "engine/core/Text.h"

std::string MetadataText::MetadataToString(const std::string& path, const services::CloudFile& file,
                                           bool onlyMutableFields) {
    std::vector<std::string> lines;
    if (!onlyMutableFields)
        lines = {"Path=" + path, fmt::format("CreationTimeMillis={}", file.createdMs),
                 fmt::format("UpdatedTimeMillis={}", file.updatedMs), fmt::format("SizeBytes={}", file.size)};
    for (const auto& [name, value] : file.facts) lines.push_back(name + '=' + value);
    return fmt::format("{}", fmt::join(lines, "\n"));
}

std::optional<services::CloudFile::Facts> MetadataText::StringToMetadataChange(const std::string& text) {
    services::CloudFile::Facts facts;
    for (const std::string_view line : engine::text::Split(text, '\n')) {
        if (engine::text::Trim(line).empty()) continue;
        const std::vector<std::string_view> parts = engine::text::Split(line, '=');
        if (parts.size() == 2) facts[std::string(parts[0])] = parts[1];
        else engine::Log::Info("Ignoring the line \"{}\", which has {} parts", line, parts.size());
    }
    return facts.empty() ? std::nullopt : std::optional(facts);
}
