#include "engine/world/WorldText.h"
#include "game/battle/looks/RoadLanes.h"
#include "game/battle/looks/numbers/HealthDisplays.h"
#include "game/battle/looks/numbers/NumberBox.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/battle/waves/looks/BossLook.h"

#include <algorithm>
#include <span>

namespace TDCore {

/// Shows each creep's hit points as a number. If several numbers overlap, only the most important one appears.
class HealthTextPool : public HealthDisplays {
public:
    glm::vec3 bossUnitPos{0, 0, -0.6f}; ///< Replaces the number's usual position during a boss wave.
    float aboveHead = 0;                ///< Extra distance between creep and number on the other side's board.
    /// Limits the usual distance between a number and its creep, in units. The deck would hide a number further down.
    float farthest = 0.4f;
    // Numbers with more digits than these shrink, so that they fit the width of their creep and the space that the
    // screen has beside the boards.
    float digitsOnCreep = 4.2f, digitsOnRoad = 5.4f;
    float largestScale = 1.15f;
    float unhurtScale = 0.78f; ///< For unhurt creeps, so that hurt ones stand out in a crowd.

    void OnStart() override {
        HealthDisplays::OnStart();
        if (ShouldDisplay()) StartRoutine(KeepApart());
    }
    void OnLateUpdate() override {
        HealthDisplays::OnLateUpdate();
        for (const Display& display : displays)
            if (display.owner->isBoss) PlaceBehindBoss(display);
    }

    bool Covers(const NumberBox& box) const override {
        return std::ranges::any_of(taken, [&](const NumberBox& other) { return other.Touches(box); });
    }

    void Describe(engine::Fields& f) override {
        HealthDisplays::Describe(f);
        f("bossUnitPos", bossUnitPos)("aboveHead", aboveHead)("farthest", farthest)("largestScale", largestScale);
        f("digitsOnCreep", digitsOnCreep)("digitsOnRoad", digitsOnRoad)("unhurtScale", unhurtScale);
    }

private:
    static constexpr float secondsBetweenChoices = 0.125f;
    static constexpr float roadsEnd = 3.2f;      ///< In units from the middle. The portal and the gate are further out.
    static constexpr float gap = 0.2f;           ///< Keeps a crowd's numbers from hiding all its creeps.
    static constexpr float roomToReturn = 0.08f; ///< Keeps a number from flickering at the edge of another one.
    enum Rank { Boss, HurtAndShown, Hurt, Shown, Other, Ranks };

    static engine::WorldText& TextOf(const Display& display) {
        return *display.look->GetComponent<engine::WorldText>();
    }
    static float ScaleOf(const Display& display) { return display.owner->renderObj->transform.LocalScale().x; }

    static NumberBox BoxOf(const Display& display) {
        const engine::WorldText& text = TextOf(display);
        const engine::Transform& at = display.look->transform;
        return NumberBox::Of(at.Position(), text.text.size(), text.height * at.LocalScale().x * ScaleOf(display));
    }
    static NumberBox FigureOf(const UnitCreep& boss) {
        const glm::vec3 place = boss.renderObj->transform.Position();
        return {RoadLanes::KeepInSight(place, glm::vec2(BossLook::size), place), BossLook::size, BossLook::size};
    }

    /// A boss fills the road, so its number moves beside it, on the side that has room.
    static void PlaceBehindBoss(const Display& display) {
        const UnitCreep& boss = *display.owner;
        const NumberBox figure = FigureOf(boss), number = BoxOf(display);
        const glm::vec3 walker = boss.GetPos();
        glm::vec3 place = walker;
        if (RoadLanes::IsAlongStrip(walker))
            place.x = figure.middle.x - std::copysign((figure.width + number.width) / 2, walker.x);
        else if (const float beyond = std::abs(figure.middle.z) + (figure.height + number.height) / 2;
                 beyond < roadsEnd)
            place.z = std::copysign(beyond, walker.z);
        else place.z = figure.middle.z - std::copysign((figure.height + number.height) / 2, walker.z);
        display.look->transform.SetPosition(RoadLanes::KeepOnRoad(place, {number.width, number.height}, walker));
    }

    bool IsChosen() const override { return Experiment() == 0; }

    /// Places the number on the side away from the strip between the boards, which would hide it.
    void Place(const Display& display) const override {
        glm::vec3 place = SpawnManager::IsBossWave() ? bossUnitPos : (*prefab).transform.LocalPosition();
        place.z = std::min(place.z, -display.owner->skin.HPTextDistance());
        place.z = std::max(place.z, -farthest / ScaleOf(display));
        if (!display.owner->IsPlayer) place.z = aboveHead - place.z;
        display.look->transform.SetLocalPosition(place);
        TextOf(display).color.a = display.owner->isBoss ? 1 : 0; // hidden until there is room for it
    }

    void Show(const Display& display) const override {
        std::string& text = TextOf(display).text;
        text = std::to_string(Rounding::HalfToEvenInt(display.shownHP));
        const float creepScale = ScaleOf(display);
        const float fitting = std::min(digitsOnCreep, digitsOnRoad / creepScale) / static_cast<float>(text.size());
        const float wanted = (display.shownHP < display.maxHP || display.owner->isBoss ? 1 : unhurtScale) *
                             std::clamp(creepScale, 1.0f, largestScale) / creepScale;
        display.look->transform.SetLocalScale(std::min(fitting, wanted));
    }

    engine::Routine KeepApart() {
        while (true) {
            co_await engine::Seconds(secondsBetweenChoices);
            for (auto& rank : ranked) rank.clear();
            for (const Display& display : displays)
                if (display.look && display.owner) ranked[RankOf(display)].push_back(&display);
            taken.clear();
            for (const Display* boss : ranked[Boss]) ShowIfThereIsRoom(*boss);
            for (const Display* boss : ranked[Boss]) taken.push_back(FigureOf(*boss->owner).Grown(-gap));
            for (const auto& rank : std::span(ranked).subspan(Boss + 1))
                for (const Display* display : rank) ShowIfThereIsRoom(*display); // within a rank, the oldest first
        }
    }

    static Rank RankOf(const Display& display) {
        const bool isShown = TextOf(display).color.a > 0;
        if (display.owner->isBoss) return Boss;
        if (display.shownHP < display.maxHP) return isShown ? HurtAndShown : Hurt;
        return isShown ? Shown : Other;
    }

    void ShowIfThereIsRoom(const Display& display) {
        engine::WorldText& text = TextOf(display);
        const NumberBox box = BoxOf(display);
        const NumberBox needed = text.color.a > 0 ? box : box.Grown(roomToReturn);
        // Creeps that are merging into the boss have no number, since the portal shows one for all of them.
        const bool hasRoom = !display.owner->isMergingIntoBoss && !Covers(needed);
        text.color.a = hasRoom ? 1 : 0;
        if (hasRoom) taken.push_back(box.Grown(gap));
    }

    std::vector<const Display*> ranked[Ranks];
    std::vector<NumberBox> taken;
};

static const engine::Registered<HealthTextPool> registeredHealthTextPool;

} // namespace TDCore
