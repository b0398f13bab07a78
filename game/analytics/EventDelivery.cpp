/*
 * Queues analytics events until delivery may begin, then passes each one to several services.
 * `Send` decides whether an event may go, `DeliverOrHold` queues it or empties the queue, and
 * `Deliver` completes the event and hands it to the cloud, attribution, the engine's analytics and
 * monitoring. The queue and the `released` flag are shared by all calls. Nothing empties the queue
 * by itself: the held events leave with the first event that is let through.
 */
#include "game/analytics/EventDelivery.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/core/testers/Option.h"
#include "game/device/AndroidANRInfo.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/record/UserData.h"
#include "services/analytics/Analytics.h"
#include "services/attribution/Attribution.h"
#include "services/cloud/CloudApp.h"
#include "services/signin/SignIn.h"

#include <algorithm>
#include <deque>
#include <nlohmann/json.hpp>

using services::Attribution;
using services::EventLog;

namespace {

// Holds copies, because a waiting event can outlive the object that the caller passed to `Send`.
struct Held {
    PlayerStat stat;
    std::string name;
    bool onlyToCloud;
};
constexpr std::size_t maxHeld = 512; // limits memory use if the services never start
std::deque<Held> held;
bool released = false; // once one event can be delivered, all later ones can

/// Only logs this for testers. Players' logs are attached to crash reports, so they must stay short.
void TellTesters(const std::string& text) {
    if (testers::enabled) engine::Log::Info("{}", text);
}

// The order of the checks matters: `is_number` is also true for integers, so they must be
// recognized first to stay whole numbers. Other kinds become JSON text, such as "true".
EventLog::Value ValueOf(const nlohmann::ordered_json& value) {
    if (value.is_string()) return value.get<std::string>();
    if (value.is_number_integer()) return value.get<std::int64_t>();
    if (value.is_number()) return value.get<double>();
    return value.dump();
}

EventLog::Values ValuesOf(const PlayerStat& stat) {
    engine::JsonWriter writer;
    writer.Root().Visit(const_cast<PlayerStat&>(stat));
    EventLog::Values values;
    for (const auto& [key, value] : writer.Tree().items()) values.emplace_back(key, ValueOf(value));
    // Goes in front of the last value, so there must be at least one. `PlayerStat::Describe` lists
    // `currency` last.
    values.emplace(values.end() - 1, "highestLevel", std::int64_t(NbPrefs::GetInt("HS")));
    return values;
}

/// Returns the values of `slots`, in the same order.
EventLog::Values Chosen(const EventLog::Values& values, std::initializer_list<std::string_view> slots) {
    // Every slot must be a key in `values`, since the search result is used without a check. The
    // keys come from `PlayerStat::Describe`, so a key renamed there must be renamed in the lists
    // of the callers too.
    EventLog::Values chosen;
    for (const std::string_view slot : slots)
        chosen.push_back(*std::ranges::find_if(values, [&](const auto& each) { return each.first == slot; }));
    return chosen;
}

void ToEngine(const EventLog::Values& values, const std::string& name) {
    EventLog::Values sent =
        Chosen(values, {"currentlevel", "grantBalance", "price", "score", "type", "type_2", "boss_info", "end_state",
                        "counter", "game_mode", "game_mode_2", "ad_type", "ad_error", "ad_unit_id", "ad_action",
                        "ad_ready", "language", "app_version", "levels_version"});
    // Relies on "currentlevel" being first in the list above. This service gets it with a
    // different spelling.
    sent.front().first = "currentLevel";
    std::erase_if(sent, [](const auto& each) { return each.second == EventLog::Value(); });
    services::Analytics::Instance().LogCustomEvent(name, sent);
}

void ToCloud(const EventLog::Values& values, const std::string& name) {
    // Unless the remote settings were fetched successfully, the cloud doesn't get this event, and
    // it isn't queued for later.
    if (NbGameManager::remoteConfigStatus != RemoteConfigStatus::Success) return;
    // The values are captured by copy, because the answer may come after `Deliver` has returned.
    Attribution::Instance().GetDeviceId([values, name](const services::Answer<std::string>& answer) {
        // Without an answer both parts are empty. An id of 36 characters is split into 18 and 18,
        // and one of 7 into 3 and 4.
        const std::string id = answer.value.value_or("");
        EventLog::Values sent = {{"adjust_local_device_id_1", id.substr(0, id.size() / 2)}, // too long for one value
                                 {"adjust_local_device_id_2", id.substr(id.size() / 2)}};
        for (auto& each : Chosen(values, {"type",        "type_2",       "score",        "boss_info",      "end_state",
                                          "ad_type",     "ad_error",     "ad_action",    "ad_ready",       "language",
                                          "app_version", "currentlevel", "highestLevel", "grantBalance",   "price",
                                          "counter",     "kingdom",      "ad_unit_id",   "currentBalance", "game_mode",
                                          "game_mode_2", "moves",        "rconfig3"}))
            sent.push_back(std::move(each));
        services::Analytics::Instance().LogCloudEvent(EventNames::ForCloud(name), sent);
    });
}

// Takes its own copy of the values, because it appends the event's extra parameters. `Describe`
// doesn't list those, so the other services don't receive them.
void ToAttribution(EventLog::Values values, const PlayerStat& stat, const std::string& name) {
    const RemoteSettings& settings = NbGameManager::settings;
    const auto& excluded = settings.excludedAdjustEvents;
    if (!settings.sendExcludedEventsToAdjust && std::find(excluded.begin(), excluded.end(), name) != excluded.end())
        return TellTesters("Not sending " + name + " to attribution: it is excluded");
    values.insert(values.end(), stat.Parameters().begin(), stat.Parameters().end());
    Attribution::Instance().TrackEvent(EventNames::AttributionToken(name), values);
}

void ToMonitoring(const std::string& name) {
    const RemoteSettings& settings = NbGameManager::settings;
    // Events without an entry have a probability of 1. With an entry of 0.25, a draw of 0.1 sends
    // the event and a draw of 0.6 doesn't.
    const auto share = settings.eventSendProbability.find(name);
    const float probability = share != settings.eventSendProbability.end() ? share->second : 1;
    const double drawn = engine::Random::Decoration().NextDouble();
    if (settings.logEventsToMonitoring && drawn <= probability) return NbNetworkUtils::YeetEventToMonitoringDb(name);
    TellTesters(fmt::format("Debug: Not logging event {0} to monitoring db because either {1} ({2}) is false or {3} > "
                            "{4}.GetOrDefault({0}, 1) ({5})",
                            name, "LogEventsToMonitoring", settings.logEventsToMonitoring, drawn,
                            "EventSendProbability", probability));
}

/// Returns the player's name for events, or "000000" if the player isn't signed in.
std::string PlayerTag() {
    const bool known = UserData::Instance() && !services::SignIn::Instance().UserId().empty();
    return known ? UserData::Instance()->Nickname() : "000000";
}

// Takes the event by value, so the changes below don't reach the sender's object. If analytics
// aren't allowed, the event is dropped, not held.
void Deliver(PlayerStat stat, const std::string& name, bool onlyToCloud) {
    if (!services::Analytics::Instance().IsAllowed()) return;
    engine::Log::Info("Sending In Game Event: {}", name);
    if (testers::enabled) engine::Log::Info("Event Payload: {}", engine::ToJson(stat));
    AndroidANRInfo::NewPlayerStatEvent(name);
    // The name is looked up at delivery, not when the event was sent. An id of "abc" becomes
    // "abc_000000" for a player who isn't signed in.
    stat.adUnitId += "_" + PlayerTag();
    // Must run before `ValuesOf`, or the facts that subscribers add would be missing from what the
    // services get.
    EventDelivery::onDelivering(stat, name);
    const EventLog::Values values = ValuesOf(stat);
    ToCloud(values, name);
    if (onlyToCloud) return;
    ToAttribution(values, stat, name);
    ToEngine(values, name);
    ToMonitoring(name);
}

void DeliverOrHold(const Held& event, bool mayGo) {
    // Once `released` is set, `mayGo` no longer matters. When the queue is full, the oldest event
    // makes room for the new one.
    if (!released && !mayGo) {
        engine::Log::Info("holding event : {}", event.name);
        if (held.size() >= maxHeld) held.pop_front();
        held.push_back(event);
        return;
    }
    // The flag is set and the queue emptied before the first delivery. If a subscriber sends
    // another event meanwhile, it is delivered directly and doesn't change the list that this loop
    // walks through. Older events go first to keep the order.
    released = true;
    for (const Held& older : std::exchange(held, {})) Deliver(older.stat, older.name, older.onlyToCloud);
    Deliver(event.stat, event.name, event.onlyToCloud);
}

} // namespace

void EventDelivery::Send(const PlayerStat& stat, const std::string& name, bool onlyToCloud) {
    Held event{stat, name, onlyToCloud};
    if (stat.rconfig3.empty()) event.stat.rconfig3 = NbGameManager::Rconfig();
    // If attribution hasn't started by the end of start-up, it won't, and the other services needn't wait for it.
    const bool isStartOver = NbGameManager::currentStage == LoadingStage::EndOfStartup;
    // Passing false doesn't stop an event after the release, because `DeliverOrHold` checks
    // `released` first. Before the release, it means that the event waits for the cloud.
    if (released || !services::CloudApp::Instance().IsInitialized()) DeliverOrHold(event, false);
    else if (isStartOver) DeliverOrHold(event, true);
    else
        Attribution::Instance().IsEnabled(
            [event](const services::Answer<bool>& enabled) { DeliverOrHold(event, enabled.value.value_or(false)); });
    // Raised right away, even if the event is still held, and with the caller's own values.
    PlayerStat::onSendPlayerStat(stat, name);
}
