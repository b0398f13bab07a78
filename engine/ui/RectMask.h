#pragma once

#include "engine/ui/Anchor.h"
#include "engine/ui/RectTransform.h"

namespace engine {

/// What lies below this object is only seen, and only feels touches, inside its rectangle.
class RectMask : public Component {
public:
    using Needs = RectTransform;

    Margins margin; ///< Shows this much around the rectangle too, for shadows and badges at its edge.
    void Describe(Fields& f) override;
};

} // namespace engine
