#pragma once

#include "engine/core/Event.h"
#include "game/core/texts/LocText.h"
#include "game/economy/Price.h"

#include <optional>

/// How the player gets a name: the first is free, each later one costs gems. It is paid once, and only if he gets it.
namespace NameChoice {

inline constexpr int NameChangePrice = 50, MaxNameLength = 20;

/// A guest's name never counts, also with an account, nor one that he has lost.
bool HasChosenName();
Price PriceOfName(bool chargePrice);

/// What is left of a typed text as a name; empty when nothing is.
std::string Clean(const std::string& typed);
/// Returns whether `Clean` drops letters of other scripts, such as umlauts, and so changes the name.
bool LosesLetters(const std::string& typed);
/// The first thing that is wrong with a name, as far as this device can tell.
std::optional<LocText> NameIssue(const std::string& name, bool chargePrice);

/// Takes the name in the cloud, then pays and stores it. Answers what went wrong, or none. While one answer is owed,
/// another call does nothing.
void Apply(const std::string& name, bool chargePrice, std::function<void(std::optional<LocText> issue)> done);
bool IsApplying();

/// The record has the new name, and it is paid.
inline engine::Event<const std::string& /*name*/, const std::string& /*name before*/> OnUsernameSet;

} // namespace NameChoice
