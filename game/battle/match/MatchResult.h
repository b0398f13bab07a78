#pragma once

/// How a match ended for the player of this device. Files hold the numbers.
enum class MatchResult { None, Win, Lose, Draw };
