#pragma once

#include <cstdint>

namespace engine {
class Fields;
}

/// The base of every statistic. A type has a table of its name, and each field that it describes is a column: a
/// number, a switch or a text.
struct GameStat {
    virtual ~GameStat() = default;

    std::int64_t Timestamp = 0;  ///< UTC ticks; 0 until it is recorded.
    bool HideFromGraphs = false; ///< It is stored, but joins no list of this run.

    virtual void Describe(engine::Fields& f);
};
