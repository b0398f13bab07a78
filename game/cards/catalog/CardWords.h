#pragma once

/// What a card's window says that it is good for.
enum class CardRole { None, Attack, AOE, Percentage, Slow, Support, Economy, Merge };

/// Whom a card's window says that it attacks.
enum class CardAim { None, Front, Strongest, Random, All, Weakest, Trap };

/// What stands behind a card's number.
enum class StatUnit { None, Percent, Seconds };
