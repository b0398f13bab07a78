#pragma once

#include "engine/scene/Component.h"

struct ActiveQuest;

/// A quest's tile, with the button that collects the reward. Layout "quests/QuestTile".
class QuestDisplayPrefab : public engine::Component {
public:
    /// If `arrives` is true, animates the tile's arrival.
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
