#pragma once

#include "services/realtime/protocol/Value.h"

namespace services::realtime {

/// Which rooms a search or a list wants: comparisons of listed properties, joined by AND.
///
///     C0 >= 1400 AND C0 <= 1600          customRoomName = 'QXZT'          1=1
///
/// A room without the property, or with one of another type, never matches. An empty filter takes every room.
class LobbyFilter {
public:
    /// Throws `BadMessage` at any other text.
    explicit LobbyFilter(const std::string& text);

    bool Matches(const Properties& properties) const;
    /// How many comparisons that takes at most.
    std::size_t Size() const { return comparisons.size(); }
    /// The texts that it asks for.
    std::vector<std::string> Texts() const;

private:
    struct Comparison {
        std::string key, sign;
        Value value;
    };
    std::vector<Comparison> comparisons;
};

} // namespace services::realtime
