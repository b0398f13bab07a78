#include "engine/drawing/Audience.h"
#include "engine/tween/Tween.h"
#include "game/battle/board/drag/LiftedTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/TDCore.h"

namespace TDCore {

using engine::Ease;

/// Shows the towers of a merge running into each other, on both boards. Only copies move, because the rules remove the
/// real towers immediately. The new tower pops up where the copies meet.
class MergeMotion : public engine::Component {
public:
    float flySeconds = 0.1f, sinkSeconds = 0.07f, popSeconds = 0.22f;
    float recoil = 0.22f; ///< In units. How far from its goal each tower stops before the two run into each other.

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("flySeconds", flySeconds)("sinkSeconds", sinkSeconds)("popSeconds", popSeconds)("recoil", recoil);
    }

    void OnCreate() override {
        Merge::onSettledE.Subscribe(this, &MergeMotion::Show);
        onNewTowerE.Subscribe(this, &MergeMotion::HoldBack);
    }

private:
    void Show(const Merge& merge) {
        if (!engine::Audience::IsThere()) return;
        const bool inHand = TowerDrag::TowerIsDragNDrop(merge.dragged);
        // On a guest, the player has already dropped the tower on the target, and saw it there last.
        const UnitTower& lastSeenAt = merge.dragged.guestDeleted ? merge.target : merge.dragged;
        const glm::vec3 from = (inHand ? *TowerDrag::GetDragNDropTower() : lastSeenAt).GetPos();
        const glm::vec3 meeting = merge.target.GetPos();
        const glm::vec3 aside = glm::normalize(merge.dragged.GetPos() - meeting) * recoil;

        meetingPlace = meeting;
        meetingTime = engine::Time::Real() + flySeconds + sinkSeconds;

        const bool swaps = merge.effect != nullptr && merge.effect->kind == MergeEffect::Swap;
        const glm::vec3 targetsEnd = swaps || !merge.destroyOldTower ? merge.dragged.GetPos() : meeting;
        if (merge.destroyTargetTower) Run(merge.target, meeting, targetsEnd - aside, targetsEnd);
        if (merge.destroyOldTower) Run(merge.dragged, from, meeting + aside, meeting);
    }

    /// Hides the merge's new tower until the animated towers have met.
    void HoldBack(UnitTower& tower) {
        const auto wait = static_cast<float>(meetingTime - engine::Time::Real());
        if (wait <= 0 || tower.isInitialized || tower.GetPos() != meetingPlace || !tower.renderObj) return;
        tower.renderObj->transform.SetLocalScale(0);
        engine::Tween::Start(&tower).AppendInterval(wait).Append(
            ScaleTo(*tower.renderObj, 1, popSeconds).With(Ease::OutBack));
    }

    void Run(const UnitTower& tower, const glm::vec3& from, const glm::vec3& over, const glm::vec3& to) const {
        engine::SceneObject& copy = *LiftedTower::Of(tower, from).object;
        engine::Tween::Start(&copy, MoveTo(copy, over, flySeconds).With(Ease::OutCubic))
            .Append(MoveTo(copy, to, sinkSeconds).With(Ease::InQuad))
            .Join(ScaleTo(copy, 0.3f, sinkSeconds).With(Ease::InBack))
            .OnComplete([&copy] { engine::Destroy(&copy); });
    }

    glm::vec3 meetingPlace{0};
    double meetingTime = 0; ///< In real time, not game time.
};

static const engine::Registered<MergeMotion> registeredMergeMotion;

} // namespace TDCore
