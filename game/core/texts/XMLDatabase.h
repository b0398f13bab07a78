#pragma once

#include <cstdint>

/// The databases that contain the game's texts.
enum class XMLDatabase : std::uint8_t { General, PlayerInfoStatic, Tutorial, Data, Quests, Notes, SpecialEvents };

inline constexpr int databaseCount = 7;
