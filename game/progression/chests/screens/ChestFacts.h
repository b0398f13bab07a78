#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class SmallCard;
struct ChestInfo;
namespace engine {
class Label;
}

/// What a chest may hold, for its window: currencies, cards by rarity, the card that it promises, and its chances.
class ChestFacts : public engine::Component {
public:
    /// Once.
    void SetInfo(const ChestInfo& chest);

    /// "20", or "20 - 40".
    static std::string Range(int min, int max);

    void Describe(engine::Fields& f) override;

private:
    void ShowSpecialGrant(ChestInfo& chest);
    void ShowCards(const ChestInfo& chest);
    void ShowChances(const ChestInfo& chest);
    void AddFact(engine::SceneObject& section, const std::string& picture, const std::string& amount,
                 const std::string& caption) const;

    engine::Ref<engine::SceneObject> currencyContainer, guaranteedCardsContainer, extraCardsContainer,
        specialGrantContainer;
    engine::Ref<engine::Label> totalCardsText, extraCardsText, chancesText, specialGrantCountText, specialGrantNameText;
    engine::Ref<SmallCard> specialGrantCard;
    engine::TemplateName factPrefab;
};
