#pragma once

#include "engine/scene/Component.h"

#include <optional>
#include <utility>

namespace TDCore {

class UnitTower;

/// On a full board the player's twins stir, one kind after the other: these could make room.
class TwinHint : public engine::Component {
public:
    float interval = 1.3f; ///< Seconds.

    /// Two of the player's towers of one card that can merge.
    static std::optional<std::pair<UnitTower*, UnitTower*>> FindTwins();
    /// Any two whose merge makes room, with the help of a wildcard or the like.
    static bool CanMakeRoom();

    void OnUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    void StirNext();

    float waited = 0;
    std::size_t turn = 0;
};

} // namespace TDCore
