#pragma once

#include "engine/scene/Component.h"
#include "game/ui/localization/LocalizedTMPro.h"

/// The header above the player's cards, with the number of cards found and the sort order.
class CollectionListener : public engine::Component {
public:
    void ChangeSortMode();

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowCount(int newCards = 0);
    void ShowSortMode();

    engine::Ref<LocalizedTMPro> collectionCount, sortModeText;
};
