/*
 * Turns one line of a recording into a typed action. `Parse` cuts the line at its first colon,
 * looks the name up in a table and hands the comma-separated values to that row's reader. Readers
 * take the values from left to right through one cursor, so the order of calls in a reader is the
 * format of the line. Numbers are checked against a range before they enter an action, and a bad
 * one throws, while a name that isn't in the table gives `Unknown`.
 */
#include "game/opponents/recordings/RecordedAction.h"

#include "engine/core/Text.h"
#include "game/battle/board/BoardVisuals.h"
#include "game/battle/board/effects/LeylineController.h"
#include "game/battle/units/databases/Tower_DB.h"

namespace Recorded {
namespace {

using namespace TDCore;

constexpr int maxAmmo = 100'000, maxGeysers = 100;
constexpr float largestBonus = 10'000;
constexpr float never = std::numeric_limits<float>::infinity(); ///< The cooldown of a tower that won't act again.

/// The values after a line's colon, which are taken from left to right.
class Values {
public:
    // The pieces are views into the payload, so the line's text must outlive this object.
    explicit Values(std::string_view payload) : all(engine::text::Split(payload, ',')) {}

    bool AreLeft() const { return next < all.size(); }
    /// Returns the next value, without any "key=" before it.
    std::string_view Text() {
        if (!AreLeft()) throw std::invalid_argument("A value is missing");
        const std::string_view item = all[next++];
        // Without a "=", `find` returns `npos`, and adding 1 wraps it to 0, so the whole item is
        // kept: "node=4" and "4" both give "4".
        return item.substr(item.find('=') + 1);
    }
    int Int(int least, int most) { return WholeNumber(Text(), least, most); }
    bool Flag() { return engine::text::ParseBool(Text()); }
    int Node() { return Int(0, nodeCount - 1); }
    int NodeOrNone() { return Int(-1, nodeCount - 1); }
    int Card(bool mayBeNone = false) {
        const int card = Int(mayBeNone ? -1 : 0, std::numeric_limits<int>::max());
        // Rejecting unknown cards here lets later code use the database entry without a null
        // check, as `ReadBuild` and the replay of a merge do.
        if (card >= 0 && Tower_DB::GetByPlayerInfoStaticID(card) == nullptr)
            throw std::invalid_argument(fmt::format("Unknown card: {}", card));
        return card;
    }

private:
    std::vector<std::string_view> all;
    std::size_t next = 0;
};

Action ReadBuild(Values& values) {
    // Braces evaluate their initializers in order, so the card is taken before the node. The level
    // must come after both, because its upper limit depends on the card.
    Build build{.card = values.Card(), .node = values.Node()};
    build.level = values.Int(0, Tower_DB::GetByPlayerInfoStaticID(build.card)->HighestLevel());
    build.useRsc = values.Flag();
    build.showMergeEffect = values.Flag();
    const bool usesAmmo = values.Flag();
    // The line has an ammo value even if the flag is false. It must be taken anyway, or the
    // cooldown would be read from the wrong place.
    const int ammo = values.Int(-maxAmmo, maxAmmo);
    if (usesAmmo) build.remainingAmmo = ammo;
    build.cooldown = Number(values.Text(), -never, never);
    return build;
}

Action ReadMerge(Values& values) {
    // These two values aren't kept, but must be taken to reach the target card.
    values.Card(), values.Node();
    Merge merge{.targetCard = values.Card(), .resultCard = -1, .resultNode = values.Node()};
    // A line may end here. The result card then stays -1, and the replay shows no effect.
    if (!values.AreLeft()) return merge;
    merge.resultCard = values.Card(true);
    merge.resultNode = values.NodeOrNone();
    return merge;
}

Action ReadMarker(Values& values) {
    values.Flag(); // the side, which is always the recorded player's
    // Keep the braces: they guarantee that the index, both flags and the node are taken in this
    // order.
    return LeylineMarker{values.Int(0, LeylineController::markerCount - 1), values.Flag(), values.Flag(),
                         values.NodeOrNone()};
}

template <class T> Action ReadNode(Values& values) { return T{values.Node()}; }
template <class T> Action ReadNothing(Values&) { return T{}; }

const std::pair<std::string_view, Action (*)(Values&)> vocabulary[] = {
    {"Building tower", ReadBuild},
    {"Merge", ReadMerge},
    {"Delete tower", ReadNode<Delete>},
    {"Refill", ReadNode<Refill>},
    {"Increment Combo Tower", ReadNothing<IncrementCombo>},
    {"Launch Nuke", ReadNode<LaunchNuke>},
    {"Wolf Effect", ReadNode<WolfEffect>},
    {"Time triggered", ReadNode<TimeTriggered>},
    {"Visual Effect",
     [](Values& values) -> Action {
         // The limit makes the later cast to `VisualEffectId` valid. An effect added after
         // `FlowerEffect` is rejected until this limit is raised.
         return VisualEffect{values.Int(0, static_cast<int>(VisualEffectId::FlowerEffect)), values.Node()};
     }},
    {"Bonus Rsc", [](Values& values) -> Action { return BonusRsc{Number(values.Text(), 0, largestBonus)}; }},
    {"Purchase perk", [](Values& values) -> Action { return PurchasePerk{values.Card()}; }},
    {"SetLeylineState",
     [](Values& values) -> Action {
         return LeylineState{values.Node(), values.Int(0, static_cast<int>(LeylineController::State::Powered))};
     }},
    {"SpawnLeylineAttack",
     [](Values& values) -> Action {
         return LeylineAttack{values.Node(), values.Int(0, maxGeysers), values.Flag()};
     }},
    {"SetLeylineMarkerState", ReadMarker},
    {"UnSetLeylineMarkerState", ReadMarker},
    {"Save perks", ReadNothing<Remark>},
    {"Save towers", ReadNothing<Remark>},
    {"Match Result", ReadNothing<Remark>},
};

template <class T> T Within(T value, T least, T most) {
    // NaN fails both comparisons, so it throws as well.
    if (value >= least && value <= most) return value;
    throw std::invalid_argument(fmt::format("{} isn't between {} and {}", value, least, most));
}

} // namespace

int WholeNumber(std::string_view text, int least, int most) {
    // The range is checked in 64 bits before narrowing, so 3,000,000,000 throws instead of
    // wrapping to a negative int.
    return static_cast<int>(Within<std::int64_t>(engine::text::ParseInt(text), least, most));
}

float Number(std::string_view text, float least, float most) {
    return static_cast<float>(Within<double>(engine::text::ParseDouble(text), least, most));
}

Action Parse(std::string_view line) {
    const std::string_view name = line.substr(0, line.find(':'));
    // "Refill:4" has a name of 6 characters, so its values start at 7. "Save towers" has no colon:
    // 12 would be past the end of its 11 characters and make `substr` throw, so the start is
    // limited to 11 and the payload is empty.
    Values values(line.substr(std::min(name.size() + 1, line.size())));
    for (const auto& [word, read] : vocabulary)
        if (word == name) return read(values);
    return Unknown{std::string(name)};
}

} // namespace Recorded
