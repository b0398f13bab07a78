#pragma once

#include "game/core/texts/LocText.h"
#include "game/ui/coach/ScreenTarget.h"

class SpeechBubble;

/// What Orrin says over the menu. It isn't a window: the menu stays as it is beneath it.
class MenuTutorialMessage : public engine::Component {
public:
    /// At the origin, or without a position, it makes room for what is lit.
    void Show(const LocText& message, std::optional<glm::vec2> position = {});
    void Close();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<SpeechBubble> bubble;
    engine::Ref<engine::SceneObject> lit;
    glm::vec2 defaultLocalPosition{};
};
