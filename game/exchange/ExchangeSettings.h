#pragma once

#include "game/economy/Price.h"

#include <vector>

namespace engine {
class Fields;
}
class CatalogCheck;
class PlayerInfoStatic;

/// What an exchange of one rarity takes.
struct ExchangeInput {
    std::string rarity;
    int minArena = 0;
    int count = 0; ///< Copies given of each of the two cards, and copies received.
    int cost = 0;
    bool usesGems = false;

    Price GetPrice() const { return usesGems ? Price::Gems(cost) : Price::Coins(cost); }
    void Describe(engine::Fields& f);
    bool operator==(const ExchangeInput&) const = default;
};

/// What two cards, chosen in this order, always become: one of these.
struct ExchangeOutput {
    int playerIn1 = 0, playerIn2 = 0;
    std::vector<int> playersOut;
    void Describe(engine::Fields& f);
};

/// The remote setting "ExchangeSettings". What it leaves out is zero, but for the pool.
struct ExchangeSettingsCatalog {
    bool exchangeEnabled = false;
    int exchangeDayOfWeek = 0; ///< 0 is Sunday.
    int exchangeUses = 0;      ///< On each open day.
    std::vector<ExchangeInput> exchangeInputs;
    std::vector<ExchangeOutput> exchangeOutputs;
    std::string cardPool = "BasicCardPool";

    static ExchangeSettingsCatalog BuiltIn();

    void Describe(engine::Fields& f);
    /// What no exchange can run with.
    void Check(CatalogCheck& check) const;
    /// What else the settings that we ship must satisfy.
    void Audit(CatalogCheck& check) const;
};

/// The settings of this run.
class ExchangeSettings {
public:
    /// Read once. Published ones that can't be read, or are absurd, give way to the built-in ones.
    static ExchangeSettings& Current();
    explicit ExchangeSettings(const std::string& json);

    ExchangeSettingsCatalog settings;

    /// None for a rarity that can't be exchanged.
    const ExchangeInput* InputFor(const std::string& rarity) const;
    /// "Common (25), Rare (10)", in the player's language, with the copies that each takes.
    std::string GetInputsString() const;
    /// For testers.
    void OverrideInputs(bool common, bool rare, bool epic, bool legendary, int cost, bool usesGems);

    /// Draws the result; none when there is nothing that the two could become.
    const PlayerInfoStatic* GetOutputPlayer(const PlayerInfoStatic& player1, const PlayerInfoStatic& player2) const;
    /// None unless the pair has fixed results.
    const ExchangeOutput* OutputFor(int card1, int card2) const;
};
