/*
 * Looks up event templates by name and copies their rules into scheduled events.
 * SpecialEventsInfo::InYear calls ApplyTemplate on its own copy of an event, before it reads the
 * event's type or checks it for faults. MigrateLegacyUniqueID works on the player's record
 * instead, so that a run that has already begun is still found under the event's current id.
 */
#include "game/events/special/LiveOpsTemplateCatalog.h"

#include "engine/core/Fields.h"
#include "game/core/bundles/Catalog.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/EventFields.h"

// Templates start from different values than plain events. For example, an event's maxEntry starts
// at -1, which means unlimited, but a template allows one entry unless it says otherwise.
SpecialEventTemplateSO::SpecialEventTemplateSO() {
    totalMatches = maxWins = 12;
    maxLoses = 3;
    maxEntry = 1;
    eventCostGems = 50;
    collectRewardsEachMatch = true;
    critOverride = 7;
}

void SpecialEventTemplateSO::Describe(engine::Fields& f) {
    f("templateId", templateId);
    SpecialEventRules::Describe(f);
    f("localizationKey", localizationKey)("cassettePath", cassettePath);
    f("eventRosterIds", eventRosterIds)("additionalRosters", additionalRosters);
    f("towerName", towerName)("recordingsReady", recordingsReady)("recordingsNote", recordingsNote);
    f("durationDays", durationDays)("cooldownDays", cooldownDays)("weight", weight)("allowedSeasons", allowedSeasons);
}

std::vector<SpecialEventRosterIds> SpecialEventTemplateSO::BuildEventRosters() const {
    std::vector<SpecialEventRosterIds> rosters = additionalRosters;
    // The main list becomes preset 0, so two additional rosters get the indices 1 and 2. An empty
    // main list is left out, since it would count as a preset of its own.
    if (!eventRosterIds.empty()) rosters.insert(rosters.begin(), SpecialEventRosterIds{eventRosterIds});
    return rosters;
}

void LiveOpsTemplateCatalog::Describe(engine::Fields& f) { f("specialEventTemplates", specialEventTemplates); }

static Catalog<LiveOpsTemplateCatalog> liveOpsTemplateCatalog("specialevent/LiveOpsTemplateCatalog",
                                                              &AssetManager::LoadLiveOpsTemplateCatalog);

const LiveOpsTemplateCatalog& LiveOpsTemplateCatalog::Current() { return liveOpsTemplateCatalog.Get(); }

const SpecialEventTemplateSO* LiveOpsTemplateCatalog::Find(const std::string& templateId) const {
    const auto found = std::ranges::find(specialEventTemplates, templateId, &SpecialEventTemplateSO::templateId);
    // The result points into the catalog's vector. An empty id finds nothing, even if a template
    // has no id either.
    return !templateId.empty() && found != specialEventTemplates.end() ? &*found : nullptr;
}

void LiveOpsTemplateCatalog::ApplyTemplate(SpecialEventInfo& event) const {
    if (specialEventTemplates.empty())
        return engine::Log::Warning("[LiveOps] No template catalog loaded; skipping template '{}'", event.templateId);
    const SpecialEventTemplateSO* pattern = Find(event.templateId);
    if (pattern == nullptr)
        return engine::Log::Warning("[LiveOps] Template '{}' not found in catalog", event.templateId);

    // Copies only the base part, so the event keeps its id and dates, but rules written in the
    // event itself are overwritten. The texts below are only filled in where the event has none,
    // while the presets are replaced in any case.
    static_cast<SpecialEventRules&>(event) = *pattern;
    if (event.localizationKey.empty()) event.localizationKey = pattern->localizationKey;
    if (event.cassettePath.empty()) event.cassettePath = pattern->cassettePath;
    event.eventRosters = pattern->BuildEventRosters();
    if (event.eventDescription.empty()) event.eventDescription.push_back({pattern->eventName});
}

void LiveOpsTemplateCatalog::MigrateLegacyUniqueID(const SpecialEventInfo& activeEvent) {
    if (activeEvent.templateId.empty() || activeEvent.uniqueID.empty()) return;
    UserData& player = *UserData::Instance();
    const std::string stored = player.SpecialEventUniqueID(activeEvent.eventTypeID);
    // For the template "spring", the id "spring_3_auto" qualifies, but "spring2_3_auto" doesn't,
    // because of the added underscore.
    if (stored == activeEvent.uniqueID || !stored.starts_with(activeEvent.templateId + "_") ||
        !stored.ends_with("_auto"))
        return;
    auto& runs = player.userDataInfo.events.userSpecialEventsData;
    // EventRun::Progress compares this id with the event's, so the run would count as missing if
    // it kept the old one.
    runs.at(static_cast<int>(activeEvent.eventTypeID)).lastUniqueID = activeEvent.uniqueID;
    player.SaveUserData(true);
}
