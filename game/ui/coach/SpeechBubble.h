#pragma once

#include "engine/core/Event.h"
#include "engine/drawing/Picture.h"
#include "game/core/texts/LocText.h"
#include "game/ui/coach/ScreenTarget.h"

namespace engine {
class Image;
}
class LocalizedTMPro;

/// Who speaks for a part of the game. The pictures lie in "Faces".
enum class Face { Guide, GuideCheering, Merchant, Herald, Apprentice };
engine::Picture PictureOf(Face face);

/// A face, its name, and what it says. Layout "ui/SpeechBubble".
///
///     bubble.Say("txtTapBattle");
///     bubble.KeepClearOf(*battleButton);
class SpeechBubble : public engine::Component {
public:
    static constexpr float secondsOfTalking = 1.2f; ///< The mouth moves, and then the eyes blink.

    /// Shows it. With `waitsForTap` an arrow says that there is more, and a tap on the bubble raises `onTapped`.
    void Say(const LocText& words, Face speaker = Face::Guide, bool waitsForTap = false);
    /// From now on it stands above or below that, wherever there is more room; without a target, where it stood first.
    void KeepClearOf(const ScreenTarget& target) { avoided = target; }
    /// It stays there, whatever it has kept clear of.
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
    std::optional<glm::vec2> ownPlace; ///< Where the layout has it, while it stands elsewhere.
};
