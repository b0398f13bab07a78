#pragma once

#include "game/events/special/SpecialEventInfo.h"

/// The rules of events that live operations schedule by the template's name.
struct SpecialEventTemplateSO : SpecialEventRules {
    SpecialEventTemplateSO();

    std::string templateId;
    std::string localizationKey, cassettePath; ///< Used by events that don't set their own.
    std::vector<int> eventRosterIds;
    std::vector<SpecialEventRosterIds> additionalRosters;

    // Notes for the authors of the schedule. The game ignores them.
    std::string towerName, recordingsNote;
    bool recordingsReady = false;
    int durationDays = 5, cooldownDays = 0;
    float weight = 1;
    std::vector<int> allowedSeasons;

    std::vector<SpecialEventRosterIds> BuildEventRosters() const;
    void Describe(engine::Fields& f);
};

struct LiveOpsTemplateCatalog {
    std::vector<SpecialEventTemplateSO> specialEventTemplates;

    static const LiveOpsTemplateCatalog& Current();
    const SpecialEventTemplateSO* Find(const std::string& templateId) const;
    /// Applies the event's template. If the template is missing, the event keeps its own fields.
    void ApplyTemplate(SpecialEventInfo& event) const;
    /// Moves a run that began under a generated id, "<template>_..._auto", to the current event of that template.
    static void MigrateLegacyUniqueID(const SpecialEventInfo& activeEvent);

    void Describe(engine::Fields& f);
};
