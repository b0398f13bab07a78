#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/tutorial/scripts/DialogDB.h"
#include "game/ui/coach/SpeechBubble.h"

class LocalizedTMPro;

/// One speaker of a dialog: a face with its bubble, or only a place for text.
class TutorialCharacter : public engine::Component {
public:
    Characters character{};

    void Speak(const LocText& words, bool waitsForTap);
    /// While it is shown.
    void Cheer();
    void SetAnimSpeed(float speed) { animSpeed = speed; }
    void Hide() { object->SetActive(false); }

    /// The player has had the time to read it.
    engine::Event<> onSpoken;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    engine::Ref<SpeechBubble> bubble;
    Face face = Face::Guide;
    engine::Ref<LocalizedTMPro> dialogText; ///< Without a bubble.
    LocText currentDialog;
    float secondsLeft = 0, animSpeed = 1;
};
