#pragma once

/// How a match ended for this device's player. Saved as numbers, so don't change their order.
enum class MatchResult { None, Win, Lose, Draw };
