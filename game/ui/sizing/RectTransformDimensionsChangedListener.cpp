#include "engine/scene/Component.h"

#include <algorithm>

/// A container that switches itself off when it has shrunk because its last child went.
class RectTransformDimensionsChangedListener : public engine::Component {
public:
    void OnRectChanged() override {
        if (IsActive() && IsEmpty()) StartRoutine(Hide());
    }

private:
    bool IsEmpty() const { return std::ranges::none_of(object->Children(), &engine::SceneObject::IsActiveSelf); }

    engine::Routine Hide() {
        co_await engine::EndOfFrame(); // not in the middle of the arranging
        if (IsEmpty()) object->SetActive(false);
    }
};

static const engine::Registered<RectTransformDimensionsChangedListener>
    registeredRectTransformDimensionsChangedListener;
