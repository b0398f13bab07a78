#pragma once

#include <optional>
#include <string>
#include <variant>

/// The actions in a recording. Nodes are those of the recorded player's own board.
namespace Recorded {

constexpr int nodeCount = 15;

struct Build {
    int card, node, level;
    bool useRsc, showMergeEffect;
    std::optional<int> remainingAmmo;
    float cooldown;
};
/// Only the effects of a merge. Other lines build and remove the towers.
struct Merge {
    int targetCard;
    int resultCard, resultNode; ///< -1 means none.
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
    int node; ///< -1 if the marker isn't on a node.
};
/// A line that is only for people who read the file.
struct Remark {};
/// An action that this version doesn't know, but a later one may.
struct Unknown {
    std::string name;
};

using Action =
    std::variant<Build, Merge, Delete, Refill, IncrementCombo, LaunchNuke, WolfEffect, VisualEffect, TimeTriggered,
                 BonusRsc, PurchasePerk, LeylineState, LeylineAttack, LeylineMarker, Remark, Unknown>;

/// Throws `std::invalid_argument` if a value is invalid.
Action Parse(std::string_view line);

// These throw `std::invalid_argument` for anything but a number from `least` to `most`.
int WholeNumber(std::string_view text, int least, int most);
float Number(std::string_view text, float least, float most);

} // namespace Recorded
