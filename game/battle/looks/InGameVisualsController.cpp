/*
 * Listens to events of the boards, merges and kills, and answers them with pooled effects, sounds
 * and shakes of the camera. `OnCreate` makes all subscriptions, and makes none without an
 * audience, so the private handlers don't run then. The handlers only read the fields that
 * `Describe` lists and keep nothing between events, so each event is shown independently of the
 * others.
 */
#include "engine/drawing/Audience.h"
#include "engine/tween/Tween.h"
#include "engine/world/CameraShake.h"
#include "game/battle/board/BoardVisuals.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/effects/BoardEffects.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/looks/VisualObject.h"
#include "game/battle/looks/effects/MergeEffectA_Colorize.h"
#include "game/battle/looks/effects/TintedEffect.h"
#include "game/battle/looks/units/TowerFrame.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/core/NbGameManager.h"

#include <array>

namespace TDCore {

/// Shows what happens on the boards. Both devices receive the boards' events, and this class only listens to them.
class InGameVisualsController : public SceneSingleton<InGameVisualsController> {
public:
    // Indexed by the value of `VisualEffectId`. The size is right only as long as `FlowerEffect`
    // has the highest value.
    std::array<VisualObject, static_cast<int>(VisualEffectId::FlowerEffect) + 1> boardEffects;
    std::vector<VisualObject> mergeEffects;
    int shakingLevel = 3; ///< From this tower level on, the player's merges shake the screen.
    // Delay between the merge event and the shake of the screen.
    float mergeSeconds = 0.17f;

    /// Shown when a merge sends an effect to another unit: a comet, and its impact.
    VisualObject sentComet, sentImpact;
    float flightSeconds = 0.22f;
    engine::Color harmColour, helpColour;
    std::string magicSound;

    VisualObject hammerParticle; ///< Shows new players where their hammers come from.

    void OnCreate() override {
        // A second instance has to leave before it subscribes, or every effect would appear twice.
        if (Available()) {
            engine::Log::Error("Cannot have more than one instance of InGameVisualsController!");
            return engine::Destroy(this);
        }
        SceneSingleton::OnCreate();
        if (!engine::Audience::IsThere()) return;
        BoardVisuals::onVisualEffectE.Subscribe(this, &InGameVisualsController::ShowBoardEffect);
        BoardVisuals::onMergeVisualE.Subscribe(this, &InGameVisualsController::ShowMerge);
        onMergeTowerE.Subscribe(this, &InGameVisualsController::ShakeForGreatMerge);
        BoardEffects::onEffectSentE.Subscribe(this, &InGameVisualsController::ShowSentEffect);
        // The mode is checked once, here, so it must be known before this object is created.
        if (GameController::IsTutorialGame())
            onPlayerCreepKilledE.Subscribe(this, [this](UnitCreep& creep) {
                if (creep.giveRscOnDestroy) hammerParticle.Spawn(creep.GetPos());
            });
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        // The order must follow `VisualEffectId`, because a name's index is used as the effect's
        // value. The assertion below compares only the counts, so two swapped names would compile
        // and show each other's effects.
        constexpr std::array names{"builderNewTower",      "cloneEffect",        "sproutEffect",
                                   "helperEffect",         "randomSproutEffect", "portalEffect",
                                   "crackedSproutSuccess", "crackedSproutFail",  "flowerEffect"};
        static_assert(names.size() == std::tuple_size_v<decltype(boardEffects)>);
        for (std::size_t id = 0; id < names.size(); ++id) f(names[id], boardEffects[id]);
        f("mergeEffects", mergeEffects)("shakingLevel", shakingLevel)("mergeSeconds", mergeSeconds);
        f("sentComet", sentComet)("sentImpact", sentImpact)("flightSeconds", flightSeconds);
        f("harmColour", harmColour)("helpColour", helpColour)("magicSound", magicSound);
        f("hammerParticle", hammerParticle);
    }

private:
    void ShowBoardEffect(VisualEffectId id, const glm::vec3& position) {
        boardEffects.at(static_cast<std::size_t>(id)).Spawn(position);
        AudioBridge::PlaySound(magicSound);
    }

    void ShowMerge(const glm::vec3& position, int mergedCardId, int resultCardId) {
        if (mergeEffects.empty()) return;
        const int last = static_cast<int>(mergeEffects.size()) - 1;
        // The setting is clamped to the list: with two effects, 5 picks the second and -1 the
        // first.
        const engine::SceneObject* shown =
            mergeEffects[std::clamp(NbGameManager::settings.mergeEffectsABC, 0, last)].Spawn(position);
        const auto* colorize = shown != nullptr ? shown->GetComponent<MergeEffectA_Colorize>() : nullptr;
        // Only variants with this component are coloured; others keep the look of their template.
        if (colorize == nullptr) return;
        const auto merged = TowerFrame::ColoursOf(mergedCardId), result = TowerFrame::ColoursOf(resultCardId);
        // One spiral takes the colour of the merged card and the other that of the result, whose
        // highlight goes to the circle.
        colorize->SetColors(merged.base, result.base, result.highlight);
    }

    void ShakeForGreatMerge(UnitTower& tower) {
        if (!tower.IsPlayer || tower.level < shakingLevel) return;
        // Level 3 shakes with 0.9 and level 5 with 1.5. The number is copied into the delayed
        // call, which therefore doesn't need the tower any more.
        const float magnitude = 0.3f * static_cast<float>(tower.level);
        CallLater(mergeSeconds, [magnitude] { engine::CameraShake::Start(magnitude, 8, 0, 0.3f); });
    }

    void ShowSentEffect(MergeEffect kind, const glm::vec3& from, Unit& target) {
        engine::SceneObject* comet = sentComet.Spawn(from);
        // Without a comet, the impact and the sound are left out as well.
        if (comet == nullptr) return;
        // In co-op, whatever is sent to a tower counts as help. Anything else is harm, except for
        // a bubble, which helps in every mode.
        const bool helps = kind == MergeEffect::Bubble || (GameController::IsCoopGame() && target.IsTower());
        const engine::Color colour = helps ? helpColour : harmColour;
        TintedEffect::Tint(comet, colour);
        // The position is taken once, at launch. The comet and its impact go there even if the
        // target moves on or disappears during the flight.
        const glm::vec3 to = target.GetPos();
        engine::Tween::Start(this, engine::MoveTo(*comet, to, flightSeconds).With(engine::Ease::InSine))
            .UseGameTime()
            .OnComplete([this, to, colour] { TintedEffect::Tint(sentImpact.Spawn(to), colour); });
        AudioBridge::PlaySound(magicSound);
    }
};

static const engine::Registered<InGameVisualsController> registeredInGameVisualsController;

} // namespace TDCore
