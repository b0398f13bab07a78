#pragma once

#include "engine/scene/Component.h"

/// A chest with what it holds, in five lines. Layout "chests/ContentsCard".
class OpenChest : public engine::Component {
public:
    struct Info {
        std::string common, rare, epic, coins, gems; ///< An empty one hides its line.
        std::string chestImage;
    };
    void SetInfo(const Info& info);
};
