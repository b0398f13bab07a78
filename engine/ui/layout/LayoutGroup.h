#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutController.h"
#include "engine/ui/layout/LayoutSize.h"

namespace engine {

/// Places its active children in the order of the tree. Change a field at run time, then call `Rearrange`.
class LayoutGroup : public Component, public LayoutController, public LayoutSource {
public:
    using Needs = RectTransform;

    Margins padding;
    Anchor align{{0, 1}}; ///< Where the children stand when there is room left.

    void Rearrange();
    bool ArrangesChildren() const override { return true; }

    void Describe(Fields& f) override;
    void OnFieldsChanged() override { Rearrange(); }
    void OnEnable() override;
    void OnDisable() override;

protected:
    /// The rectangles that this group places.
    std::vector<RectTransform*> Elements() const;
    float InnerLength(int axis) const;

private:
    friend class LayoutQueue;
    /// Whether others stand here than when it was asked last, or in another order.
    bool HasOtherElements();

    unsigned seenTree = 0;
    std::vector<RectTransform*> seenElements;
};

} // namespace engine
