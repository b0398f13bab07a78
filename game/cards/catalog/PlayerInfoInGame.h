#pragma once

/// What a match knows about a card of a deck besides its catalog record.
struct PlayerInfoInGame {
    int cardLevel = 0;
    int aiLogic = 0;
};
