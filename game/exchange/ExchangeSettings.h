#pragma once

#include "game/economy/Price.h"

#include <vector>

namespace engine {
class Fields;
}
class CatalogCheck;
class PlayerInfoStatic;

/// What players give to exchange cards of one rarity.
struct ExchangeInput {
    std::string rarity;
    int minArena = 0;
    /// How many copies the player gives of each of the two cards, and gets of the result.
    int count = 0;
    int cost = 0;
    bool usesGems = false;

    Price GetPrice() const { return usesGems ? Price::Gems(cost) : Price::Coins(cost); }
    void Describe(engine::Fields& f);
    bool operator==(const ExchangeInput&) const = default;
};

/// The possible results for two cards that were chosen in this order. One of them is drawn.
struct ExchangeOutput {
    int playerIn1 = 0, playerIn2 = 0;
    std::vector<int> playersOut;
    void Describe(engine::Fields& f);
};

/// The remote setting "ExchangeSettings". Missing fields get the defaults below, not those of `BuiltIn`.
struct ExchangeSettingsCatalog {
    bool exchangeEnabled = false;
    int exchangeDayOfWeek = 0; ///< 0 is Sunday.
    int exchangeUses = 0;      ///< The number of exchanges on each open day.
    std::vector<ExchangeInput> exchangeInputs;
    std::vector<ExchangeOutput> exchangeOutputs;
    std::string cardPool = "BasicCardPool";

    static ExchangeSettingsCatalog BuiltIn();

    void Describe(engine::Fields& f);
    /// Checks for mistakes that would break exchanges.
    void Check(CatalogCheck& check) const;
    /// Checks further rules, which only the settings that come with the game must follow.
    void Audit(CatalogCheck& check) const;
};

/// The exchange settings. Newly published ones take effect at the next start.
class ExchangeSettings {
public:
    /// Reads the settings on the first call. If the published ones are unreadable or invalid, uses the built-in ones.
    static ExchangeSettings& Current();
    explicit ExchangeSettings(const std::string& json);

    ExchangeSettingsCatalog settings;

    /// Returns nullptr if cards of this rarity can't be exchanged.
    const ExchangeInput* InputFor(const std::string& rarity) const;
    /// Returns a text like "Common (25), Rare (10)" in the player's language, with the copies needed for each rarity.
    std::string GetInputsString() const;
    /// For testers: sets which rarities can be exchanged, and the price.
    void OverrideInputs(bool common, bool rare, bool epic, bool legendary, int cost, bool usesGems);

    /// Draws the result of an exchange. Returns nullptr if there is no possible result.
    const PlayerInfoStatic* GetOutputPlayer(const PlayerInfoStatic& player1, const PlayerInfoStatic& player2) const;
    /// Returns nullptr unless the pair has fixed results.
    const ExchangeOutput* OutputFor(int card1, int card2) const;
};
