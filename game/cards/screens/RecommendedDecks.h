#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class LocalizedTMPro;

/// A recommended deck. Cards that the player doesn't own are dimmed. Tapping a card opens its window.
class RecommendedDeckEntry : public engine::Component {
public:
    /// Shows the cards, or the catalog's first five if there are fewer than five ids. Ids without a card are ignored.
    void PopulateData(const std::vector<int>& cardIds, int arena);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> arenaText, ownedText;
    engine::Ref<engine::SceneObject> slots;
    engine::TemplateName playerPrefab;
};

/// Shows the player which cards to collect next. Doesn't change their decks.
class RecommendedDecks : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> recommendedEntryContainer;
    engine::TemplateName recommendedDeckEntryObj;
};
