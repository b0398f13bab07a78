#pragma once

/// What the player can spend.
struct WalletFields {
    int freemiumCurrency = 0; ///< Coins.
    int premiumCurrency = 0;  ///< Gems.
    int eventTickets = 0;
};
