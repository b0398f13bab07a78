#pragma once

#include "engine/scene/Component.h"

/// Keeps a hand-placed object when scenes change, and ends the copies that come with a scene loaded again.
class DDOL : public engine::Component {
public:
    bool destroyDuplicates = true;
    std::string uniqueTagForThisDDOL; ///< The tag that marks this kind of object.

    void Describe(engine::Fields& f) override;
    void OnStart() override;
};
