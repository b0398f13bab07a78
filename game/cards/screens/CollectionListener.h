#pragma once

#include "engine/scene/Component.h"
#include "game/ui/localization/LocalizedTMPro.h"

/// The header over the player's cards: how many were found, and how they are sorted.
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
