#pragma once

#include "engine/core/Event.h"
#include "engine/drawing/Picture.h"
#include "game/core/texts/LocText.h"
#include "game/ui/coach/ScreenTarget.h"

namespace engine {
class Image;
}
class LocalizedTMPro;

/// The faces of the characters who speak to the player. Pictures are in "Faces".
enum class Face { Guide, GuideCheering, Merchant, Herald, Apprentice };
engine::Picture PictureOf(Face face);

/// Shows a character's face and name, and what they say. Layout "ui/SpeechBubble".
///
///     bubble.Say("txtCoachBuild");
///     bubble.KeepClearOf(*buildButton);
class SpeechBubble : public engine::Component {
public:
    /// If the speaker has a moving face, the mouth moves for this many seconds, and the eyes blink at the end.
    static constexpr float secondsOfTalking = 1.2f;

    /// Shows the bubble. If `waitsForTap`, an arrow indicates that there is more, and a tap raises `onTapped`.
    void Say(const LocText& words, Face speaker = Face::Guide, bool waitsForTap = false);
    /// Keeps the bubble above or below `target`, wherever there is more room. An empty target moves the bubble back to
    /// its original place.
    void KeepClearOf(const ScreenTarget& target) { avoided = target; }
    /// Moves the bubble to `position`, and stops avoiding the previous target.
    void StandAt(glm::vec2 position);
    void Hide() { object->SetActive(false); }

    engine::Event<> onTapped;

    void Describe(engine::Fields& f) override;
    void OnLateUpdate() override;

private:
    void Tapped() { onTapped(); }
    engine::Routine Talk(std::string picture);

    engine::RoutineHandle talking;

    engine::Ref<engine::Image> face, paper;
    engine::Ref<LocalizedTMPro> speakerName, text;
    engine::Ref<engine::SceneObject> more;
    ScreenTarget avoided;
    std::optional<glm::vec2> ownPlace; ///< The bubble's original position, while it avoids a target.
};
