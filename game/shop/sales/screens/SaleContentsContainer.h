#pragma once

#include "engine/scene/Component.h"

struct IAPItem;
struct RewardLine;

/// Shows the contents of a store item as tiles with plus signs between them. Uses the layout "shop/SaleContents".
class SaleContentsContainer : public engine::Component {
public:
    /// If there are more goods than this, minor goods are only listed as text. If all are minor, they all get tiles.
    static constexpr std::size_t maxTiles = 3;

    void Show(const IAPItem& item);

private:
    void AddTile(const RewardLine& line) const;
};
