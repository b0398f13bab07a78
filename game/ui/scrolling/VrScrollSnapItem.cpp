#include "engine/animation/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/ScrollView.h"
#include "game/ui/widgets/VrScrollSnapBehaviour.h"

#include <algorithm>

/// Fades a page of a pager while the player scrolls. It sets the opacity of the page's `CanvasGroup` and a number of
/// its `Animator`: to 1 when the page is in place, and to 0 when it is at least one page away. At either end of the
/// content, both are 1 for all pages.
class VrScrollSnapItem : public engine::Component {
public:
    /// If on, the page fades steadily with its distance. If off, it stays at 1 until it is a whole page away.
    bool progressiveFade = false;
    std::string animatorParam = "State";

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("progressiveFade", progressiveFade)("animatorParam", animatorParam);
    }

    void OnEnable() override {
        pager = object->GetComponentInParent<VrScrollSnapBehaviour>();
        if (pager) pager->onScrolledPercentage.Subscribe(this, &VrScrollSnapItem::OnScrollHandler);
    }

    void OnDisable() override {
        if (pager) pager->onScrolledPercentage.Unsubscribe(this);
    }

private:
    void OnScrollHandler(float) {
        const auto before = object->Parent()->Children().first(object->SiblingIndex());
        const auto page = static_cast<int>(std::ranges::count_if(before, &engine::SceneObject::IsActiveSelf));
        float nearness = page < pager->PageCount() ? std::max(1 - pager->DistanceToPage(page), 0.0f) : 0;
        if ((!progressiveFade && nearness > 0) || IsAtAnEnd()) nearness = 1;
        if (auto* group = GetComponent<engine::CanvasGroup>()) group->alpha = nearness;
        if (auto* animator = GetComponent<engine::Animator>()) animator->SetNumber(animatorParam, nearness);
    }

    bool IsAtAnEnd() const {
        const float scrolled =
            pager->GetComponent<engine::ScrollView>()->NormalizedPosition()[pager->IsHorizontal() ? 0 : 1];
        constexpr float nearly = 0.0001f;
        return scrolled <= nearly || scrolled >= 1 - nearly;
    }

    engine::Ref<VrScrollSnapBehaviour> pager;
};

static const engine::Registered<VrScrollSnapItem> registeredVrScrollSnapItem;
