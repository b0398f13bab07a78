#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/tutorial/scripts/DialogDB.h"
#include "game/ui/coach/SpeechBubble.h"

class LocalizedTMPro;

/// A speaker in a dialog: a face with a speech bubble, or only an area for text.
class TutorialCharacter : public engine::Component {
public:
    Characters character{};

    void Speak(const LocText& words, bool waitsForTap);
    /// Does nothing while the speaker is hidden.
    void Cheer();
    void SetAnimSpeed(float speed) { animSpeed = speed; }
    void Hide() { object->SetActive(false); }

    /// Raised when the speaker has finished talking.
    engine::Event<> onSpoken;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    engine::Ref<SpeechBubble> bubble;
    Face face = Face::Guide;
    engine::Ref<LocalizedTMPro> dialogText; ///< Used if there is no bubble.
    LocText currentDialog;
    float secondsLeft = 0, animSpeed = 1;
};
