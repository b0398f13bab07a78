#include "engine/ui/layout/GridLayout.h"

/// A grid that can stagger an odd number of children by moving every second one by half a cell.
class NbGridLayoutGroup : public engine::GridLayout {
public:
    bool applyOddOffset = false;

    void Describe(engine::Fields& f) override {
        GridLayout::Describe(f);
        f("applyOddOffset", applyOddOffset);
    }

    void ArrangeChildren(int axis) override {
        GridLayout::ArrangeChildren(axis);
        const auto elements = Elements();
        if (!applyOddOffset || elements.size() % 2 == 0 || axis != (byColumns ? 0 : 1)) return;
        glm::vec2 offset(0);
        offset[axis] = (cellSize[axis] + spacing[axis]) / 2;
        for (std::size_t i = 1; i < elements.size(); i += 2)
            elements[i]->SetAnchoredPosition(elements[i]->AnchoredPosition() + offset);
    }
};

static const engine::Registered<NbGridLayoutGroup> registeredNbGridLayoutGroup;
