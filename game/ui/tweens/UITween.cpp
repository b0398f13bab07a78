/*
 * Records an element's resting place, scale and opacity once, and computes its animations from
 * these values. A start finishes what still runs, puts the element back to its resting place and
 * scale, and reaches `Arrive` at once or after a delay. `Arrive` starts the fade and, unless the
 * type is `Fade`, a slide or a change of scale beside it. An undo goes the opposite way, but only
 * after an arrival.
 */
#include "game/ui/tweens/UITween.h"

#include "engine/core/Random.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"
#include "game/ui/tweens/Entrance.h"

#include <glm/geometric.hpp>

static const engine::Registered<UITween> registeredUITween;

void UITween::Describe(engine::Fields& f) {
    NbTween::Describe(f);
    f("animType", animType)("globalAnimTime", globalAnimTime)("playOnEnable", playOnEnable);
    f("extendAnimationTime", extendAnimationTime)("extendFadeTime", extendFadeTime);
    f("randomizeTimeUpperLimit", randomizeTimeUpperLimit);
    f("translateModifier", translateModifier)("translationAdjustValue", translationAdjustValue);
    f("scaleModifier", scaleModifier)("scaleAnimCurve", scaleAnimCurve);
    f("useCanvasGroup", useCanvasGroup)("useImage", useImage);
    f("useCustomFadeIn", useCustomFadeIn)("customFadeInCurve", customFadeInCurve);
    f("useCustomFadeOut", useCustomFadeOut)("customFadeOutCurve", customFadeOutCurve);
    f("rectTransform", rectTransform)("myCanvasGroup", myCanvasGroup)("myImage", myImage);
}

void UITween::AssignComponents() {
    if (!rectTransform) rectTransform = &engine::RectTransform::Of(*object);
    if (!myCanvasGroup) myCanvasGroup = GetComponent<engine::CanvasGroup>();
    if (!myImage) myImage = GetComponent<engine::Image>();
}

void UITween::Initialize() {
    // Both `OnEnable` and `StartTween` call this, and whichever comes first takes the values.
    // Taking them again later could record a position halfway through a slide as the resting
    // place.
    if (std::exchange(initialized, true)) return;
    AssignComponents();
    // Drawn once per object, so its later runs all use the same random time.
    if (randomizeTimeUpperLimit > 0)
        randomTimeVariable = engine::Random::Decoration().Range(0.0f, randomizeTimeUpperLimit);
    initialAnchoredPosition = rectTransform->AnchoredPosition();
    initialScale = rectTransform->Transform().LocalScale();
    // The start and the end of the scaling are both multiples of this scale, so with zero the
    // element would never grow.
    if (glm::dot(initialScale, initialScale) < 1e-10f)
        engine::Log::Warning("Tween object initial scale is ZERO. Offending Object: {}", object->Path());
    if (myCanvasGroup) initialCanvasGroupAlpha = myCanvasGroup->alpha;
    if (myImage) initialImageAlpha = myImage->color.a;
}

void UITween::OnEnable() {
    Initialize();
    if (playOnEnable) StartTween();
}

void UITween::Finish() {
    // The delay goes first: should completing it run `Arrive`, the motion and the fade started
    // there are completed here too.
    delay.Complete();
    motion.Complete();
    fade.Complete();
}

void UITween::StartTween() {
    Initialize();
    Finish();
    // An undo leaves the element at its far end, so it is put back before any delay begins.
    rectTransform->SetAnchoredPosition(initialAnchoredPosition);
    rectTransform->Transform().SetLocalScale(initialScale);
    if (Scales() && scaleModifier == 0) engine::Log::Warning("Tween adjusted scale is ZERO");
    if (!delayAnim) return Arrive();
    // Without this, a fading element would show at its resting place during the whole delay.
    if (FadesGroup()) myCanvasGroup->alpha = 0;
    else if (FadesImage()) myImage->color.a = 0;
    delay = engine::Tween::CallLater(this, delayTime + randomTimeVariable, [this] { Arrive(); });
}

void UITween::Arrive() {
    // Set on arrival and not at the start, because until then there is nothing to reverse.
    canUndo = true;
    Fade(true);
    if (animType == AnimType::Fade) return;
    engine::Motion toRest =
        Scales() ? Entrance::Grow(*rectTransform->object, initialScale * scaleModifier, initialScale, MotionSeconds())
                 : Entrance::Slide(*rectTransform, Offset(), initialAnchoredPosition, MotionSeconds());
    motion = engine::Tween::Start(this, std::move(toRest).With(MotionEase()));
}

void UITween::UndoTween() {
    Finish();
    // Clearing the flag makes a second undo do nothing until the element has arrived again.
    if (!std::exchange(canUndo, false)) return;
    Fade(false);
    if (animType == AnimType::Fade) return;
    engine::Motion away = Scales()
                              ? engine::ScaleTo(*rectTransform->object, initialScale * scaleModifier, MotionSeconds())
                              : engine::AnchorTo(*rectTransform, initialAnchoredPosition + Offset(), MotionSeconds());
    motion = engine::Tween::Start(this, std::move(away).With(MotionEase()));
}

void UITween::Fade(bool in) {
    const bool isCustom = in ? useCustomFadeIn : useCustomFadeOut;
    const engine::Easing ease = !isCustom ? engine::Easing() : in ? customFadeInCurve : customFadeOutCurve;
    const float seconds = globalAnimTime + extendFadeTime + randomTimeVariable;
    // The interval of zero length gives the sequence a step even if neither fade below joins it.
    fade = engine::Tween::Start(this).AppendInterval(0);
    // A custom fade applies even if `useCanvasGroup` is off, so the group and the image can then
    // fade together.
    if (myCanvasGroup && (isCustom || useCanvasGroup)) {
        myCanvasGroup->alpha = in ? 0 : initialCanvasGroupAlpha;
        fade.Join(engine::AlphaTo(*myCanvasGroup, in ? initialCanvasGroupAlpha : 0, seconds).With(ease));
    }
    if (myImage && !useCanvasGroup && (isCustom || useImage)) {
        myImage->color.a = in ? 0 : initialImageAlpha;
        fade.Join(engine::AlphaTo(*myImage, in ? initialImageAlpha : 0, seconds).With(ease));
    }
}

// `Up` and `Down` name the direction of the entrance, the other two the side it comes from. With
// the defaults, `Up` gives (0, -300), so the element starts 300 units below its place and rises;
// `Side_L` gives (-300, 0) and starts on the left.
glm::vec2 UITween::Offset() const {
    const float way = translateModifier + translationAdjustValue;
    switch (animType) {
    case AnimType::Up: return {0, -way};
    case AnimType::Down: return {0, way};
    case AnimType::Side_L: return {-way, 0};
    case AnimType::Side_R: return {way, 0};
    default: return {0, 0};
    }
}

float UITween::GetTweenDuration() const {
    const float extension =
        FadesGroup() || FadesImage() ? std::max(extendAnimationTime, extendFadeTime) : extendAnimationTime;
    // The random time counts twice, as a delayed start adds it to the wait and again to the
    // motion. An animation of 0.3 seconds with a delay of 1 and a random time of 0.1 gives 1.5.
    return globalAnimTime + delayTime + extension + 2 * randomTimeVariable;
}
