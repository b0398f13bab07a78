#pragma once

/// The role of a card, as shown in its window.
enum class CardRole { None, Attack, AOE, Percentage, Slow, Support, Economy, Merge };

/// The creeps that a card attacks, as shown in its window.
enum class CardAim { None, Front, Strongest, Random, All, Weakest, Trap };

/// The unit of one of a card's numbers.
enum class StatUnit { None, Percent, Seconds };
