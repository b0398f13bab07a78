/*
 * Translates the game's event names into what each analytics service expects. For the cloud, a
 * fixed table is tried first, and other names are checked and converted to its permitted form. For
 * attribution, a name is exchanged for a token, which comes from the tokens added during this run
 * or else from the deployment's settings. Problems are only logged, and callers still get a string
 * back, so a bad name doesn't stop an event.
 */
#include "game/analytics/EventNames.h"

#include "engine/core/Log.h"
#include "game/core/settings/Deployment.h"

#include <algorithm>
#include <map>
#include <span>

namespace {

// Counted in bytes of the name as the game spells it, before any conversion.
constexpr std::size_t longestName = 40;

// Names must match exactly, including upper and lower case. Several events may share one cloud
// name: "Arena_1_Complete" and "Add Shipping Info" both become "add_shipping_info", so the cloud
// can't tell them apart by name.
constexpr std::pair<std::string_view, const char*> cloudNames[] = {
    {"app_launch", "app_open"},
    {"Achievement", "unlock_achievement"},
    {"Add to Cart", "add_to_cart"},
    {"Add to Wishlist", "add_to_wishlist"},
    {"Checkout Start", "begin_checkout"},
    {"Level Complete", "level_end"},
    {"Purchase", "in_app_purchase"},
    {"Rating", "generate_lead"},
    {"Registration Complete", "sign_up"},
    {"Search", "search"},
    {"Tutorial Complete", "tutorial_complete"},
    {"View", "view_item"},
    {"Ad View", "view_item_list"},
    {"Push Received", "share"},
    {"Push Opened", "campaign_details"},
    {"Consent Granted", "join_group"},
    {"Arena_3_Complete", "select_promotion"},
    {"Arena_2_Complete", "view_promotion"},
    {"Arena_1_Complete", "add_shipping_info"},
    {"Join Group", "join_group"},
    {"Level Up", "level_up"},
    {"Add Shipping Info", "add_shipping_info"},
    {"View Promotion", "view_promotion"},
    {"Select Promotion", "select_promotion"},
    {"first_2_days", "post_score"},
    {"first_3_days", "select_item"},
    {"first_4_days", "select_content"},
    {"is_not_churning_user", "remove_from_cart"},
    {"Ad Click", "earn_virtual_currency"},
    {"Spend Virtual Currency", "spend_virtual_currency"},
    {"View Cart", "view_cart"},
    {"View Search Results", "view_search_results"},
    {"refund", "refund"},
};

/// The events that need a token for the attribution service, in two lists.
constexpr const char* commonEvents[] = {"View",
                                        "Level Complete",
                                        "Ad View",
                                        "Ad Click",
                                        "Purchase",
                                        "Tutorial Complete",
                                        "Achievement",
                                        "Cheating",
                                        "Rating",
                                        "Checkout Start",
                                        "Start Trial",
                                        "Add Shipping Info",
                                        "Search",
                                        "ltv",
                                        "Join Group",
                                        "ltv_25",
                                        "ltv_50",
                                        "ltv_100",
                                        "ltv_150",
                                        "ltv_200",
                                        "ltv_300",
                                        "app_quit",
                                        "daily_challenge_played",
                                        "daily_challenge_won",
                                        "5Purchase",
                                        "10Purchase",
                                        "Add to Cart",
                                        "Registration Complete",
                                        "View Promotion",
                                        "not_enough_storage"};
// "Add to Cart" and "Registration Complete" are in both lists, so if they have no token, they are
// logged once for each list. These lists only serve validation, and an event that isn't in them
// can still have a token.
constexpr const char* ownEvents[] = {
    "1000_pts",         "2000_pts",           "3000_pts",    "Arena_1_Complete", "Arena_2_Complete",
    "Arena_3_Complete", "Legendary_Unlocked", "Add to Cart", "Add to Wishlist",  "Registration Complete",
    "delayed_startup"};

std::map<std::string, std::string> addedTokens; // tokens that override those of the deployment

// An added token wins over the deployment's. The result is empty if neither place has one.
std::string FindToken(const std::string& name) {
    const auto added = addedTokens.find(name);
    return added != addedTokens.end() ? added->second : Deployment::Text("attribution/eventTokens/" + name);
}

void ValidateList(std::span<const char* const> names, const char* list) {
    for (const char* name : names)
        if (FindToken(name).empty())
            engine::Log::Info("Missing event token mapping for required event: {} from interface {}", name, list);
}

bool IsReserved(std::string_view name) {
    return name.starts_with("firebase_") || name.starts_with("google_") || name.starts_with("ga_");
}

/// Converts a name to lower-case letters, digits and "_". Leading digits aren't allowed, so they move to the end.
std::string Clean(std::string_view name) {
    // "1000_pts" becomes "pts_1000": the digits are set aside, the "_" is skipped because no
    // letter came before it, and the digits are appended at the end. "5Purchase" becomes
    // "purchase_5", while "ltv_25" stays as it is. Characters other than letters, digits, spaces
    // and "_" are left out.
    std::string clean, leadingDigits;
    for (const char c : name) {
        if (c >= '0' && c <= '9') (clean.empty() ? leadingDigits : clean) += c;
        else if (c >= 'A' && c <= 'Z') clean += static_cast<char>(c - 'A' + 'a');
        else if (c >= 'a' && c <= 'z') clean += c;
        else if ((c == ' ' || c == '_') && !clean.empty()) clean += '_';
    }
    return leadingDigits.empty() ? clean : clean + "_" + leadingDigits;
}

} // namespace

// The order of the steps decides the result. A name in the table skips all checks, so "Level
// Complete" becomes "level_end". "Start Trial" isn't in the table, passes the checks and becomes
// "start_trial".
std::string EventNames::ForCloud(const std::string& name) {
    const auto known = std::find_if(std::begin(cloudNames), std::end(cloudNames),
                                    [&](const auto& each) { return each.first == name; });
    if (known != std::end(cloudNames)) return known->second;
    if (name.empty()) {
        engine::Log::Error("Event name was empty!");
        return "invalid_event_empty_name";
    }
    // Returns early, so a name of 45 characters keeps its first 40 with their capitals and spaces,
    // and neither the prefix check nor `Clean` sees it.
    if (name.size() > longestName) {
        engine::Log::Error("The event name {} is longer than {} characters.", name, longestName);
        return name.substr(0, longestName);
    }
    // Tests the name as given, before `Clean` changes it. All names with such a prefix end up as
    // the same event.
    if (IsReserved(name)) {
        engine::Log::Error("The event name {} begins with a reserved prefix.", name);
        return "invalid_event_prefix_scrubbed";
    }
    const std::string clean = Clean(name);
    if (clean != name) engine::Log::Info("The cloud's analytics know the event {} as {}.", name, clean);
    return clean;
}

// A missing token is logged on every call, and the caller gets the empty string.
std::string EventNames::AttributionToken(const std::string& name) {
    const std::string token = FindToken(name);
    if (token.empty()) engine::Log::Info("No event token mapping found for event: {}", name);
    return token;
}

// An empty token is refused, so it can't hide the deployment's token or erase one that was added
// before. Adding a name again replaces its token.
void EventNames::AddEventToken(const std::string& name, const std::string& token) {
    if (token.empty()) return engine::Log::Info("Invalid token provided for event: {}", name);
    addedTokens[name] = token;
}

// Tokens from `AddEventToken` count only if they were added before this call. The second argument
// is just a label for the log.
void EventNames::ValidateEventTokens() {
    ValidateList(commonEvents, "IAdjustEvents");
    ValidateList(ownEvents, "ILocalAdjustEvents");
}
