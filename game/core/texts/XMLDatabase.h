#pragma once

#include <cstdint>

/// The databases that the texts of the game are sorted into. Saves and catalogs hold the numbers.
enum class XMLDatabase : std::uint8_t { General, PlayerInfoStatic, Tutorial, Data, Quests, Notes, SpecialEvents };

inline constexpr int databaseCount = 7;
