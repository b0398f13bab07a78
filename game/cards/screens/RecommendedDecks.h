#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class LocalizedTMPro;

/// One suggested deck. What the player lacks is grey, and a tap on a card opens its window.
class RecommendedDeckEntry : public engine::Component {
public:
    /// Ids that name no card are left out.
    void PopulateData(const std::vector<int>& cardIds, int arena);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> arenaText, ownedText;
    engine::Ref<engine::SceneObject> slots;
    engine::TemplateName playerPrefab;
};

/// Shows the player what to collect next. It changes none of his decks.
class RecommendedDecks : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> recommendedEntryContainer;
    engine::TemplateName recommendedDeckEntryObj;
};
