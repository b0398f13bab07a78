#pragma once

#include <cstdint>

namespace engine {
class Fields;
}

/// Base class for statistics. Each type has a table with its name, and each field that it describes is a column: a
/// number, a boolean or a text.
struct GameStat {
    virtual ~GameStat() = default;

    std::int64_t Timestamp = 0; ///< In UTC ticks. 0 until it is recorded.
    /// If set, the record is saved, but not added to a list that is already loaded.
    bool HideFromGraphs = false;

    virtual void Describe(engine::Fields& f);
};
