#pragma once

#include "engine/scene/Component.h"

struct ActiveQuest;

/// The tile of one quest, with the button that collects it. Layout "quests/QuestTile".
class QuestDisplayPrefab : public engine::Component {
public:
    /// With `arrives` it slides in.
    void SetQuestDisplay(ActiveQuest& quest, bool arrives = false);
    int QuestID() const { return questID; }
    int TrackingID() const { return trackingID; }
    engine::SceneObject& RedeemButton() const;

    void Describe(engine::Fields& f) override;

private:
    void OnMainButton();
    void RequestQuestRedeem();
    void RequestQuestAd();
    void RequestQuestRefresh();

    int questID = -1, trackingID = -1;
};
