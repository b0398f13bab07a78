#pragma once

#include "services/storage/CloudFile.h"

#include <optional>

/// What the file storage knows of a file, as lines of "name=value" for testers to read and write.
namespace MetadataText {

std::string MetadataToString(const std::string& path, const services::CloudFile& file, bool onlyMutableFields);
/// None when no line makes sense.
std::optional<services::CloudFile::Facts> StringToMetadataChange(const std::string& text);

} // namespace MetadataText
