/*
 * Converts between the backend's form of a file and `CloudFile`, with the facts as one JSON object
 * of strings.
 */
#include "services/storage/CloudFile.h"

#include <nlohmann/json.hpp>

namespace services {

std::optional<CloudFile> CloudFile::In(const backend::Found& found) {
    if (!found.exists) return std::nullopt;
    // A negative time, NaN or anything from 1e15 up becomes 0, because casting a double that
    // doesn't fit the integer is undefined.
    const auto time = [](double ms) { return ms >= 0 && ms < 1e15 ? static_cast<std::int64_t>(ms) : 0; };
    return CloudFile{found.value, nlohmann::json::parse(found.facts).get<Facts>(),
                     static_cast<std::size_t>(std::max(found.size, 0)), time(found.createdMs), time(found.updatedMs)};
}

std::string CloudFile::TextOf(const Facts& facts) {
    // Invalid UTF-8 is replaced with U+FFFD. By default, `dump` would throw.
    return nlohmann::json(facts).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

} // namespace services
