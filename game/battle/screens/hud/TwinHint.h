#pragma once

#include "engine/scene/Component.h"

#include <optional>
#include <utility>

namespace TDCore {

class UnitTower;

/// Twins are two towers that have the same card and can merge. While the board is full, lets the player's twins stir,
/// one kind after the other, as a hint to merge them.
class TwinHint : public engine::Component {
public:
    float interval = 1.3f; ///< In seconds.

    /// Returns two of the player's towers that have the same card and can merge.
    static std::optional<std::pair<UnitTower*, UnitTower*>> FindTwins();
    /// Returns whether any merge would make room, including those with a wildcard or another special tower.
    static bool CanMakeRoom();

    void OnUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    void StirNext();

    float waited = 0;
    std::size_t turn = 0;
};

} // namespace TDCore
