#pragma once

#include "engine/core/Event.h"
#include "game/core/texts/LocText.h"
#include "game/economy/Price.h"

#include <optional>

/// Lets the player choose a name. Changing it can cost gems, which are only paid if the player gets the name.
namespace NameChoice {

inline constexpr int NameChangePrice = 50, MaxNameLength = 20;

/// Returns false for a guest's name, even with an account, and for a name that the player has lost.
bool HasChosenName();
Price PriceOfName(bool chargePrice);

/// Removes everything from the text that can't be part of a name. The result may be empty.
std::string Clean(const std::string& typed);
/// Returns whether the text contains characters outside ASCII, such as umlauts, which `Clean` drops.
bool LosesLetters(const std::string& typed);
/// Returns the first problem with the name, or nothing. Doesn't check whether another player has the name.
std::optional<LocText> NameIssue(const std::string& name, bool chargePrice);

/// Registers the name in the cloud, then charges the price and stores the name in the record. Calls `done` with the
/// problem, or with nothing if there was none. Does nothing while an earlier call is waiting for the cloud.
void Apply(const std::string& name, bool chargePrice, std::function<void(std::optional<LocText> issue)> done);
bool IsApplying();

/// Raised when the record has the new name and it has been paid for.
inline engine::Event<const std::string& /*name*/, const std::string& /*name before*/> OnUsernameSet;

} // namespace NameChoice
