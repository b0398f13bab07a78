#pragma once

#include "engine/scene/Component.h"

struct IAPItem;
struct RewardLine;

/// What an item of the store holds, as tiles joined by plus signs. Layout "shop/SaleContents".
class SaleContentsContainer : public engine::Component {
public:
    /// With more than this, the minor goods become a line of text.
    static constexpr std::size_t maxTiles = 3;

    void Show(const IAPItem& item);

private:
    void AddTile(const RewardLine& line) const;
};
