#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

#include <string>

namespace engine {
class CanvasGroup;
class Label;
} // namespace engine

/// A text that pops into view and fades away, such as a count that isn't always shown.
class HideableAnimatedText : public engine::Component {
public:
    bool popOnAnimate = true;

    void SetText(const std::string& text);
    void ShowText();
    void HideText();

    void Describe(engine::Fields& f) override;

private:
    void FadeTo(float alpha);

    engine::Ref<engine::Label> textMeshText;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Tween seq;
};
