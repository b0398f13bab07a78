#pragma once

#include <string>
#include <string_view>

/// Names that analytics events share. Most only say roughly what happened. The fields of `PlayerStat` say the rest.
namespace StatConsts {
inline constexpr const char* counterRate = "rate_me";
inline constexpr const char* counterView = "view";
inline constexpr const char* counterAchievement = "achievement";
inline constexpr const char* counterGameStart = "game";
inline constexpr const char* counterGameEnd = "game_completion";
inline constexpr const char* counterSink = "currency_sink";
inline constexpr const char* counterGrant = "currency_grant";
inline constexpr const char* counterTutorialComplete = "tutorial_complete";
inline constexpr const char* counterTutorialIncomplete = "tutorial_incomplete";
inline constexpr const char* counterViewAd = "view_ad";
inline constexpr const char* typeSubmit = "submit";
inline constexpr const char* invalidGrant = "invalid_grant_reason";
inline constexpr const char* invalidSink = "invalid_sink_reason";

inline constexpr const char* view = "View";                    ///< For the start of a match or a challenge.
inline constexpr const char* levelComplete = "Level Complete"; ///< Mostly for the end of a match.
inline constexpr const char* search = "Search";                ///< Mostly for what the player gets or buys.
/// Mostly for purchases that the player can't afford.
inline constexpr const char* registrationComplete = "Registration Complete";
inline constexpr const char* achievement = "Achievement"; ///< For quests, avatars and much else.
/// For visits to menus, steps of tutorials and much else.
inline constexpr const char* tutorialComplete = "Tutorial Complete";
inline constexpr const char* joinGroup = "Join Group";
inline constexpr const char* rating = "Rating";
inline constexpr const char* adView = "Ad View";
inline constexpr const char* adClick = "Ad Click";
inline constexpr const char* addToCart = "Add to Cart";
inline constexpr const char* addToWishlist = "Add to Wishlist";
inline constexpr const char* addShippingInfo = "Add Shipping Info";
inline constexpr const char* checkoutStart = "Checkout Start";
inline constexpr const char* dailyChallengePlayed = "daily_challenge_played";
inline constexpr const char* dailyChallengeWon = "daily_challenge_won";
inline constexpr const char* notEnoughStorage = "not_enough_storage";
inline constexpr const char* delayedStartup = "delayed_startup";
inline constexpr const char* startupQuit = "startup_quit";
} // namespace StatConsts

/// Converts event names for each service.
namespace EventNames {

/// Returns the name for the cloud's analytics. Common events have fixed names there. Most others are converted to
/// lower-case letters, digits and "_", but names of more than 40 characters are only shortened.
std::string ForCloud(const std::string& name);

/// Returns the token by which the attribution service knows an event, or an empty string if it has none. Tokens are
/// settings of the deployment.
std::string AttributionToken(const std::string& name);
/// Sets a token for this run. It overrides the deployment's.
void AddEventToken(const std::string& name, const std::string& token);
/// Logs the expected events that have no token.
void ValidateEventTokens();

} // namespace EventNames
