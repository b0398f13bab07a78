#pragma once

#include "engine/ui/widgets/ScrollView.h"

namespace engine {

/// Shows which part of a scroll view is visible. If all of its content is visible, the thumb is hidden.
class ScrollBar : public Component {
public:
    Ref<ScrollView> view;
    Ref<RectTransform> thumb; ///< Moves inside its parent.
    bool vertical = true;

    void OnLateUpdate() override;
    void Describe(Fields& f) override;
};

} // namespace engine
