#pragma once

#include "engine/ui/widgets/ScrollView.h"

namespace engine {

/// Shows which part of a scroll view is visible. The thumb is hidden while everything is.
class ScrollBar : public Component {
public:
    Ref<ScrollView> view;
    Ref<RectTransform> thumb; ///< Moves inside its parent.
    bool vertical = true;

    void OnLateUpdate() override;
    void Describe(Fields& f) override;
};

} // namespace engine
