#include "engine/ui/layout/LineLayout.h"
#include "engine/ui/widgets/ScrollView.h"

/// Makes the row of the scroll view on this object endless. It shows three copies of the items, which must all have the
/// same width, and keeps the view near the middle copy by moving it one copy back or forward.
class HorizontalInfiniteScroll : public engine::Component {
public:
    void OnStart() override {
        view = GetComponent<engine::ScrollView>();
        engine::SceneObject& content = view->content->Owner();
        const std::vector items(content.Children().begin(), content.Children().end());
        if (items.empty()) return SetEnabled(false);
        for (int run = 0; run < 2; ++run)
            for (const engine::SceneObject* item : items) engine::Instantiate(*item, &content);
        const float step =
            engine::RectTransform::Of(*items[0]).Width() + content.GetComponent<engine::RowLayout>()->spacing;
        runLength = step * static_cast<float>(items.size());
        start = view->content->AnchoredPosition().x;
        MoveBy(-runLength);
    }

    void OnUpdate() override {
        if (view->IsDragging()) return; // the view measures from where the drag began
        const float moved = view->content->AnchoredPosition().x - start;
        if (moved > -runLength / 2) MoveBy(-runLength);
        else if (moved < -runLength * 3 / 2) MoveBy(runLength);
    }

private:
    void MoveBy(float x) { view->content->SetAnchoredPosition(view->content->AnchoredPosition() + glm::vec2(x, 0)); }

    engine::Ref<engine::ScrollView> view;
    float runLength = 0, start = 0;
};

static const engine::Registered<HorizontalInfiniteScroll> registeredHorizontalInfiniteScroll;
