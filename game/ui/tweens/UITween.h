#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/tweens/NbTween.h"

namespace engine {
class CanvasGroup;
class Image;
class RectTransform;
} // namespace engine

/// Makes an element slide, grow or fade into view, and leave again. It rests where it was when first activated.
///
///     <UITween animType="Side_L" useCanvasGroup="true"/>
class UITween : public NbTween {
public:
    enum class AnimType { Up, Down, Scale, Side_L, Side_R, Fade, CustomScale };
    AnimType animType = AnimType::Up;

    float globalAnimTime = 0.3f;
    float extendAnimationTime = 0, extendFadeTime = 0;
    float randomizeTimeUpperLimit = 0; ///< Limits a random time, in seconds, that keeps neighbours out of step.
    /// The sum of both is the distance in units between the resting place and the place where a slide starts.
    float translateModifier = 300, translationAdjustValue = 0;
    float scaleModifier = 0.25f;                  ///< Growing starts at this share of the resting scale.
    bool useCanvasGroup = false, useImage = true; ///< If both are on, only the group fades.
    bool playOnEnable = true;
    engine::Easing scaleAnimCurve = engine::Ease::Linear; ///< For `CustomScale`.
    bool useCustomFadeIn = false, useCustomFadeOut = false;
    engine::Easing customFadeInCurve, customFadeOutCurve;

    engine::Ref<engine::RectTransform> rectTransform;
    engine::Ref<engine::CanvasGroup> myCanvasGroup;
    engine::Ref<engine::Image> myImage;
    /// Fills the references that the layout leaves empty with this object's own components.
    void AssignComponents();

    void StartTween() override;
    /// Does nothing if the animation hasn't been started.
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
