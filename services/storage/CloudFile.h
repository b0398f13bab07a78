#pragma once

#include "services/backend/protocol/Messages.h"

#include <cstdint>
#include <map>
#include <optional>

namespace services {

/// A file in the cloud.
struct CloudFile {
    using Facts = std::map<std::string, std::string>;

    std::string bytes; ///< Empty where only its description was asked for.
    Facts facts;
    std::size_t size = 0;
    std::int64_t createdMs = 0, updatedMs = 0; ///< Unix time, by the backend's clock.

    static std::optional<CloudFile> In(const backend::Found& found);
    /// As the backend keeps them.
    static std::string TextOf(const Facts& facts);
};

} // namespace services
