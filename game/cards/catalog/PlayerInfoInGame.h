#pragma once

/// What a match knows about a card in a deck, in addition to its catalog record.
struct PlayerInfoInGame {
    int cardLevel = 0;
    int aiLogic = 0;
};
