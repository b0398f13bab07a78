#include "engine/scene/Component.h"

#include <algorithm>

/// A container that deactivates itself if it has no active children when its size changes.
class RectTransformDimensionsChangedListener : public engine::Component {
public:
    void OnRectChanged() override {
        if (IsActive() && IsEmpty()) StartRoutine(Hide());
    }

private:
    bool IsEmpty() const { return std::ranges::none_of(object->Children(), &engine::SceneObject::IsActiveSelf); }

    engine::Routine Hide() {
        co_await engine::EndOfFrame(); // not while the layout is being arranged
        if (IsEmpty()) object->SetActive(false);
    }
};

static const engine::Registered<RectTransformDimensionsChangedListener>
    registeredRectTransformDimensionsChangedListener;
