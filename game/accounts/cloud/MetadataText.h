#pragma once

#include "services/storage/CloudFile.h"

#include <optional>

/// Converts the metadata of a stored file to and from lines of "name=value", which testers can read and edit.
namespace MetadataText {

std::string MetadataToString(const std::string& path, const services::CloudFile& file, bool onlyMutableFields);
/// Returns nothing if no line is valid.
std::optional<services::CloudFile::Facts> StringToMetadataChange(const std::string& text);

} // namespace MetadataText
