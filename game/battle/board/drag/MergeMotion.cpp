#include "engine/tween/Tween.h"
#include "engine/drawing/Audience.h"
#include "game/battle/board/drag/LiftedTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"

namespace TDCore {

/// Shows the towers of a merge running into each other. The rules are done with them by then: what moves are copies,
/// and the result grows beneath them. On the other board the same shows what the opponent has just done.
class MergeMotion : public engine::Component {
public:
    float flySeconds = 0.14f, sinkSeconds = 0.12f;
    float recoil = 0.22f; ///< Units that each steps aside before they meet.

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("flySeconds", flySeconds)("sinkSeconds", sinkSeconds)("recoil", recoil);
    }

    void OnCreate() override { Merge::onSettledE.Subscribe(this, &MergeMotion::Show); }

private:
    void Show(const Merge& merge) {
        if (!engine::Audience::IsThere()) return;
        const bool inHand = TowerDrag::TowerIsDragNDrop(merge.dragged);
        const glm::vec3 from = (inHand ? *TowerDrag::GetDragNDropTower() : merge.dragged).GetPos();
        const glm::vec3 meeting = merge.target.GetPos();
        const glm::vec3 aside = glm::normalize(merge.dragged.GetPos() - meeting) * recoil;

        const bool swaps = merge.effect != nullptr && merge.effect->kind == MergeEffect::Swap;
        const glm::vec3 targetsEnd = swaps || !merge.destroyOldTower ? merge.dragged.GetPos() : meeting;
        if (merge.destroyTargetTower) Run(merge.target, meeting, targetsEnd - aside, targetsEnd);
        if (merge.destroyOldTower) Run(merge.dragged, from, meeting + aside, meeting);
    }

    void Run(const UnitTower& tower, const glm::vec3& from, const glm::vec3& over, const glm::vec3& to) const {
        using engine::Ease;
        engine::SceneObject& copy = *LiftedTower::Of(tower, from).object;
        engine::Tween::Start(&copy, MoveTo(copy, over, flySeconds).With(Ease::OutCubic))
            .Append(MoveTo(copy, to, sinkSeconds).With(Ease::InQuad))
            .Join(ScaleTo(copy, 0.3f, sinkSeconds).With(Ease::InBack))
            .OnComplete([&copy] { engine::Destroy(&copy); });
    }
};

static const engine::Registered<MergeMotion> registered;

} // namespace TDCore
