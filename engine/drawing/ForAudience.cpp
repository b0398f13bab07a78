#include "engine/drawing/Audience.h"
#include "engine/scene/Component.h"

namespace engine {

/// Keeps its object switched off when nobody looks: nothing there and below is created, updated or animated then.
/// It stands first among the components of an object on which no rule depends.
class ForAudience : public Component {
public:
    void OnEnable() override {
        if (!Audience::IsThere()) object->SetActive(false);
    }
};

static const Registered<ForAudience> registeredForAudience;

} // namespace engine
