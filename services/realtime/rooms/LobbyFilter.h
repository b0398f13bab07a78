#pragma once

#include "services/realtime/protocol/Value.h"

namespace services::realtime {

/// Selects rooms for a search or a list: comparisons of listed properties, joined by AND.
///
///     C0 >= 1400 AND C0 <= 1600          customRoomName = 'QXZT'          1=1
///
/// A room without the property, or with one of another type, never matches. An empty filter matches every room.
class LobbyFilter {
public:
    /// Throws `BadMessage` if the text is invalid.
    explicit LobbyFilter(const std::string& text);

    bool Matches(const Properties& properties) const;
    /// Returns the maximum number of comparisons for one room.
    std::size_t Size() const { return comparisons.size(); }
    /// Returns the strings that properties are compared with.
    std::vector<std::string> Texts() const;

private:
    struct Comparison {
        std::string key, sign;
        Value value;
    };
    std::vector<Comparison> comparisons;
};

} // namespace services::realtime
