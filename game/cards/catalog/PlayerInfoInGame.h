#pragma once

/// The level of a card in a match, and how a bot uses it.
struct PlayerInfoInGame {
    int cardLevel = 0;
    int aiLogic = 0;
};
