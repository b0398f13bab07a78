/*
 * Fades a text in and out, with an optional pop. ShowText and HideText both go through FadeTo,
 * which replaces a running animation.
 */
#include "game/ui/notices/HideableAnimatedText.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Motions.h"

static const engine::Registered<HideableAnimatedText> registeredHideableAnimatedText;

void HideableAnimatedText::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("textMeshText", textMeshText)("canvasGroup", canvasGroup)("popOnAnimate", popOnAnimate);
}

void HideableAnimatedText::SetText(const std::string& text) { textMeshText->SetText(text); }

void HideableAnimatedText::ShowText() {
    object->SetActive(true);
    // Restarts the fade even if the text is already visible.
    canvasGroup->alpha = 0;
    FadeTo(1);
}

void HideableAnimatedText::HideText() { FadeTo(0); }

void HideableAnimatedText::FadeTo(float alpha) {
    // Two tweens would otherwise both write the same alpha.
    seq.Kill();
    if (!canvasGroup->object->IsActive()) {
        // An inactive object gets the final value without an animation.
        canvasGroup->alpha = alpha;
        return;
    }
    seq = engine::Tween::Start(this, engine::AlphaTo(*canvasGroup, alpha, 0.13f));
    if (!popOnAnimate) return;
    // Hiding pops too, as this doesn't depend on the direction.
    textMeshText->Transform().SetLocalScale(1.2f);
    seq.Join(engine::ScaleTo(*textMeshText->object, 1, 0.1f).With(engine::Ease::InOutBack));
}
