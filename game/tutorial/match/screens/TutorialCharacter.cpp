#include "game/tutorial/match/screens/TutorialCharacter.h"

#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<TutorialCharacter> registeredTutorialCharacter;

void TutorialCharacter::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("character", character)("bubble", bubble)("face", face)("dialogText", dialogText);
}

void TutorialCharacter::Speak(const LocText& words, bool waitsForTap) {
    currentDialog = words;
    secondsLeft = SpeechBubble::secondsOfTalking;
    animSpeed = 1;
    if (bubble) bubble->Say(words, face, waitsForTap);
    else dialogText->Show(words);
    object->SetActive(true);
}

void TutorialCharacter::Cheer() {
    if (IsActive() && bubble && face == Face::Guide) bubble->Say(currentDialog, Face::GuideCheering);
}

void TutorialCharacter::OnUpdate() {
    if (secondsLeft > 0 && (secondsLeft -= animSpeed * engine::Time::UnscaledDelta()) <= 0) onSpoken();
}
