/*
 * Presents a speaker's words and moves the bubble out of the way of a target. `Say` fills in the
 * contents, activates the bubble and replaces any running mouth animation. `OnLateUpdate` changes
 * the height alone, and keeps the original position in `ownPlace` until the target is gone.
 */
#include "game/ui/coach/SpeechBubble.h"

#include "engine/ui/Image.h"
#include "game/ui/effects/Pulse.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<SpeechBubble> registeredSpeechBubble;

namespace {
struct Speaker {
    const char *picture, *name;
    /// Whether there are also pictures whose names end in "_talking" and "_blinking".
    bool moves = false;
};
/// The speakers, in the order of `Face`.
constexpr Speaker speakers[] = {{"Faces/guide", "txtGuideName", true},
                                {"Faces/guide_cheering", "txtGuideName"},
                                {"Faces/merchant", "txtMerchantName"},
                                {"Faces/herald", "txtHeraldName"},
                                {"Faces/apprentice", "txtApprenticeName", true}};
} // namespace

engine::Picture PictureOf(Face face) { return engine::Picture(speakers[static_cast<int>(face)].picture); }

void SpeechBubble::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("face", face)("paper", paper)("speakerName", speakerName)("text", text)("more", more);
    f.Method("Tapped", this, &SpeechBubble::Tapped);
}

void SpeechBubble::Say(const LocText& words, Face speaker, bool waitsForTap) {
    // The index isn't checked, so each `Face` needs its row in `speakers`.
    const Speaker& who = speakers[static_cast<int>(speaker)];
    face->SetPicture(who.picture);
    speakerName->Show(who.name);
    text->Show(words);
    more->SetActive(waitsForTap);
    paper->touchable = waitsForTap;
    // Must come before the activation below, which would make a newly opened bubble look like one
    // that was already showing.
    if (IsActive()) face->GetComponent<Pulse>()->Play();
    object->SetActive(true);
    // Otherwise the earlier routine would go on replacing the new speaker's picture.
    talking.Stop();
    if (who.moves && IsActive()) talking = StartRoutine(Talk(who.picture));
}

// Takes the name by value, because the routine outlives the call and a reference to the caller's
// temporary string would dangle.
engine::Routine SpeechBubble::Talk(std::string picture) {
    constexpr int beats = 10;
    for (int beat = 0; beat < beats; ++beat) {
        // Each beat lasts 0.12 seconds: the mouth alternates during beats 0 to 8, and beat 9
        // blinks.
        face->SetPicture(picture + (beat == beats - 1 ? "_blinking" : beat % 2 == 0 ? "_talking" : ""));
        co_await engine::RealSeconds(secondsOfTalking / beats);
    }
    face->SetPicture(picture);
}

void SpeechBubble::StandAt(glm::vec2 position) {
    avoided = {};
    // Otherwise `OnLateUpdate` would move the bubble back to the old place.
    ownPlace.reset();
    engine::RectTransform::Of(*object).SetAnchoredPosition(position);
}

void SpeechBubble::OnLateUpdate() {
    engine::RectTransform& own = engine::RectTransform::Of(*object);
    const engine::RectTransform& space = *own.Parent();
    const std::optional<engine::Rect> target = avoided.In(space);
    if (!target) {
        if (ownPlace) own.SetAnchoredPosition(*std::exchange(ownPlace, {}));
        return;
    }
    // Saved once per avoidance, since later frames would record the displaced position.
    if (!ownPlace) ownPlace = own.AnchoredPosition();
    constexpr float gapAbove = 90, gapBelow = 190; // the hand usually lies below the target
    // The limit keeps the bubble inside its parent, and is 0 if the bubble is taller, so that the
    // bounds of the clamp stay in order.
    const float half = own.Height() / 2, limit = std::max(0.0f, space.Height() / 2 - half);
    const float middle = target->Center().y < 0 ? target->max.y + gapAbove + half : target->min.y - gapBelow - half;
    const float anchor = (own.AnchorMin().y - 0.5f) * space.Height(), pivot = (own.Pivot().y - 0.5f) * own.Height();
    // Converts a centre measured from the parent's middle into an anchored position. In a parent
    // 800 high, a bubble 120 high with anchor and pivot at the bottom needs 0 + 400 - 60 = 340 to
    // be centred.
    own.SetAnchoredPosition({ownPlace->x, std::clamp(middle, -limit, limit) - anchor + pivot});
}
