#pragma once

#include "game/events/special/SpecialEventInfo.h"

/// The rules of an event under a name, so that operators write an event as that name and its dates.
struct SpecialEventTemplateSO : SpecialEventRules {
    SpecialEventTemplateSO();

    std::string templateId;
    std::string localizationKey, cassettePath; ///< For events that have none of their own.
    std::vector<int> eventRosterIds;
    std::vector<SpecialEventRosterIds> additionalRosters;

    // For whoever writes the schedule. The game doesn't go by them.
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
    /// An event whose template is missing keeps its own fields.
    void ApplyTemplate(SpecialEventInfo& event) const;
    /// A run that began under a generated id, "<template>_..._auto", goes on in the event of that template.
    static void MigrateLegacyUniqueID(const SpecialEventInfo& activeEvent);

    void Describe(engine::Fields& f);
};
