#pragma once

#include "engine/scene/Component.h"

/// Shows a chest and its contents. Uses the layout "chests/ContentsCard".
class OpenChest : public engine::Component {
public:
    struct Info {
        std::string common, rare, epic, coins, gems; ///< If empty, the line is hidden.
        std::string chestImage;
    };
    void SetInfo(const Info& info);
};
