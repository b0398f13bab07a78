#pragma once

#include "game/core/texts/LocText.h"
#include "game/ui/coach/ScreenTarget.h"

class SpeechBubble;

/// Shows what Orrin says over the menu. It isn't a window, so it doesn't affect the menu beneath it.
class MenuTutorialMessage : public engine::Component {
public:
    /// Without a position, or at the origin, the message keeps clear of what is highlighted.
    void Show(const LocText& message, std::optional<glm::vec2> position = {});
    void Close();

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<SpeechBubble> bubble;
    engine::Ref<engine::SceneObject> lit;
    glm::vec2 defaultLocalPosition{};
};
