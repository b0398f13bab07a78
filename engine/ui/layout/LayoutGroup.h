#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutController.h"
#include "engine/ui/layout/LayoutSize.h"

namespace engine {

/// Arranges its active children in the order of the tree. Call `Rearrange` after changing a field at run time.
class LayoutGroup : public Component, public LayoutController, public LayoutSource {
public:
    using Needs = RectTransform;

    Margins padding;
    Anchor align{{0, 1}}; ///< Where to put the children if there is space left.

    void Rearrange();
    bool ArrangesChildren() const override { return true; }

    void Describe(Fields& f) override;
    void OnFieldsChanged() override { Rearrange(); }
    void OnEnable() override;
    void OnDisable() override;

protected:
    /// Returns the rectangles that this group arranges.
    std::vector<RectTransform*> Elements() const;
    float InnerLength(int axis) const;

private:
    friend class LayoutQueue;
    /// Returns whether the group's elements or their order have changed since the last call.
    bool HasOtherElements();

    unsigned seenTree = 0;
    std::vector<RectTransform*> seenElements;
};

} // namespace engine
