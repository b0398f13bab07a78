#pragma once

#include "services/backend/protocol/Messages.h"

#include <cstdint>
#include <map>
#include <optional>

namespace services {

/// A file in the cloud.
struct CloudFile {
    using Facts = std::map<std::string, std::string>;

    std::string bytes; ///< Empty if only the file's description was requested.
    Facts facts;
    std::size_t size = 0;
    std::int64_t createdMs = 0, updatedMs = 0; ///< Unix time, by the backend's clock.

    static std::optional<CloudFile> In(const backend::Found& found);
    /// Returns the facts in the backend's format.
    static std::string TextOf(const Facts& facts);
};

} // namespace services
