#pragma once

#include "engine/scene/Component.h"

/// Keeps an object when the scene changes, and destroys the duplicates that appear when its scene is loaded again.
class DDOL : public engine::Component {
public:
    bool destroyDuplicates = true;
    std::string uniqueTagForThisDDOL; ///< The tag that marks this kind of object.

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
