#pragma once

#include "engine/ui/Anchor.h"
#include "engine/ui/RectTransform.h"

namespace engine {

/// Everything below this object is only visible and touchable inside its rectangle and the `margin` around it.
class RectMask : public Component {
public:
    using Needs = RectTransform;

    Margins margin; ///< Extends the visible area, for shadows and badges at the edge.
    void Describe(Fields& f) override;
};

} // namespace engine
