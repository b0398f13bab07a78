#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/tweens/NbTween.h"

namespace engine {
class CanvasGroup;
class Image;
class RectTransform;
} // namespace engine

/// Seven ways for an element to slide, grow or fade into view, and to leave again. It rests where it stood when it was
/// first switched on.
///
///     <UITween animType="Side_L" useCanvasGroup="true"/>
class UITween : public NbTween {
public:
    enum class AnimType { Up, Down, Scale, Side_L, Side_R, Fade, CustomScale };
    AnimType animType = AnimType::Up;

    float globalAnimTime = 0.3f;
    float extendAnimationTime = 0, extendFadeTime = 0;
    float randomizeTimeUpperLimit = 0; ///< Up to this much longer, drawn once, so that neighbours aren't in step.
    float translateModifier = 300, translationAdjustValue = 0; ///< A slide begins their sum away.
    float scaleModifier = 0.25f;                               ///< Growing begins at this share of the resting scale.
    bool useCanvasGroup = false, useImage = true;              ///< What fades. With both, only the group does.
    bool playOnEnable = true;
    engine::Easing scaleAnimCurve = engine::Ease::Linear; ///< Of `CustomScale`.
    bool useCustomFadeIn = false, useCustomFadeOut = false;
    engine::Easing customFadeInCurve, customFadeOutCurve;

    engine::Ref<engine::RectTransform> rectTransform;
    engine::Ref<engine::CanvasGroup> myCanvasGroup;
    engine::Ref<engine::Image> myImage;
    /// What isn't named is taken from the own object.
    void AssignComponents();

    void StartTween() override;
    /// Nothing unless a start came before.
    void UndoTween() override;
    float GetTweenDuration() const override;

    void Describe(engine::Fields& f) override;
    void OnEnable() override;

private:
    void Initialize();
    void Finish();
    void Arrive();
    void Fade(bool in);
    glm::vec2 Offset() const;
    bool Scales() const { return animType == AnimType::Scale || animType == AnimType::CustomScale; }
    engine::Easing MotionEase() const { return animType == AnimType::CustomScale ? scaleAnimCurve : engine::Easing(); }
    float MotionSeconds() const { return globalAnimTime + extendAnimationTime + randomTimeVariable; }
    bool FadesGroup() const { return useCanvasGroup && myCanvasGroup; }
    bool FadesImage() const { return useImage && myImage; }

    float randomTimeVariable = 0;
    glm::vec2 initialAnchoredPosition{0};
    glm::vec3 initialScale{1};
    float initialCanvasGroupAlpha = 1, initialImageAlpha = 1;
    bool initialized = false, canUndo = false;
    engine::Tween delay, motion, fade;
};
