#pragma once

#include <optional>
#include <string>
#include <variant>

/// What a line of a recording can say. Nodes are those of the recorded player's own board.
namespace Recorded {

constexpr int nodeCount = 15;

struct Build {
    int card, node, level;
    bool useRsc, showMergeEffect;
    std::optional<int> remainingAmmo;
    float cooldown;
};
/// Only its looks: the towers come and go by lines of their own.
struct Merge {
    int targetCard;
    int resultCard, resultNode; ///< -1 when nothing was built.
};
struct Delete {
    int node;
};
struct Refill {
    int node;
};
struct IncrementCombo {};
struct LaunchNuke {
    int node;
};
struct WolfEffect {
    int node;
};
struct VisualEffect {
    int effect, node;
};
struct TimeTriggered {
    int node;
};
struct BonusRsc {
    float hammers;
};
struct PurchasePerk {
    int card;
};
struct LeylineState {
    int node, state;
};
struct LeylineAttack {
    int node, targetCount;
    bool isPowered;
};
struct LeylineMarker {
    int index;
    bool isActive, isFilled;
    int node; ///< -1: nowhere.
};
/// A line for whoever reads the file.
struct Remark {};
/// Perhaps a later version knows it.
struct Unknown {
    std::string name;
};

using Action =
    std::variant<Build, Merge, Delete, Refill, IncrementCombo, LaunchNuke, WolfEffect, VisualEffect, TimeTriggered,
                 BonusRsc, PurchasePerk, LeylineState, LeylineAttack, LeylineMarker, Remark, Unknown>;

/// Throws `std::invalid_argument` unless each value is one that a match could have written.
Action Parse(std::string_view line);

// Both throw the same, on anything but a number from `least` to `most`.
int WholeNumber(std::string_view text, int least, int most);
float Number(std::string_view text, float least, float most);

} // namespace Recorded
