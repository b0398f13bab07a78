#include "engine/world/WorldText.h"
#include "game/battle/looks/numbers/HealthDisplays.h"
#include "game/battle/looks/numbers/NumberBox.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"

#include <algorithm>

namespace TDCore {

/// Each creep wears its hit points as a number. Where numbers would cover each other, the one that matters most is
/// shown.
class HealthTextPool : public HealthDisplays {
public:
    glm::vec3 bossUnitPos{0, 0, -0.6f}; ///< In place of the template's, during a boss wave.
    float aboveHead = 0.1f;             ///< How much further out a number stands on the other board.
    float farthest = 0.4f;              ///< From its creep, in units: further down the deck would hide it.
    // A longer number shrinks: to the width of its creep, and to what the screen has room for beside the boards.
    float digitsOnCreep = 4.2f, digitsOnRoad = 7;
    float largestScale = 1.5f;
    float unhurtScale = 0.78f; ///< In a crowd, the numbers that change stand out.

    void OnStart() override {
        HealthDisplays::OnStart();
        if (Works()) StartRoutine(KeepApart());
    }
    void Describe(engine::Fields& f) override {
        HealthDisplays::Describe(f);
        f("bossUnitPos", bossUnitPos)("aboveHead", aboveHead)("farthest", farthest)("largestScale", largestScale);
        f("digitsOnCreep", digitsOnCreep)("digitsOnRoad", digitsOnRoad)("unhurtScale", unhurtScale);
    }

private:
    static constexpr float secondsBetweenChoices = 0.125f;
    static constexpr float gap = 0.2f;           ///< Or a crowd would be a wall of digits, with no creep to be seen.
    static constexpr float roomToReturn = 0.08f; ///< Or a number at the edge of another would flicker.
    enum Rank { Boss, HurtAndShown, Hurt, Shown, Other, Ranks };

    static engine::WorldText& TextOf(const Display& display) {
        return *display.look->GetComponent<engine::WorldText>();
    }
    static float ScaleOf(const Display& display) { return display.owner->renderObj->transform.LocalScale().x; }

    bool IsChosen() const override { return Experiment() == 0; }

    /// On the side away from the strip between the boards, which would hide it.
    void Place(const Display& display) const override {
        glm::vec3 place = SpawnManager::IsBossWave() ? bossUnitPos : (*prefab).transform.LocalPosition();
        place.z = std::max(place.z, -farthest / ScaleOf(display));
        if (!display.owner->IsPlayer) place.z = aboveHead - place.z;
        display.look->transform.SetLocalPosition(place);
        TextOf(display).color.a = display.owner->isBoss ? 1 : 0; // until it is known to have room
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
            for (const auto& rank : ranked)
                for (const Display* display : rank) ShowIfThereIsRoom(*display); // of equals, the oldest first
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
        const engine::Transform& at = display.look->transform;
        const auto box =
            NumberBox::Of(at.Position(), text.text.size(), text.height * at.LocalScale().x * ScaleOf(display));
        const NumberBox needed = text.color.a > 0 ? box : box.Grown(roomToReturn);
        const bool hasRoom = !display.owner->isMergingIntoBoss && // the sum that they bring stands there
                             std::ranges::none_of(taken, [&](const NumberBox& other) { return other.Touches(needed); });
        text.color.a = hasRoom ? 1 : 0;
        if (hasRoom) taken.push_back(box.Grown(gap));
    }

    std::vector<const Display*> ranked[Ranks];
    std::vector<NumberBox> taken;
};

static const engine::Registered<HealthTextPool> registeredHealthTextPool;

} // namespace TDCore
