#pragma once

#include "game/core/singletons/SceneSingleton.h"

class GenericPopupMessagePrefab;

namespace TDCore {

/// Tells what a card does, for as long as the finger rests on it or on one of its towers.
class CardInfoPanel : public SceneSingleton<CardInfoPanel> {
public:
    /// False when it stays away: in a tutorial, and once the match is over.
    static bool Show(int cardId);

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<GenericPopupMessagePrefab> message;
    glm::vec2 fingerPlace{0};
};

} // namespace TDCore
