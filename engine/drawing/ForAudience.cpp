#include "engine/drawing/Audience.h"
#include "engine/scene/Component.h"

namespace engine {

/// Deactivates its object if nobody sees the game, so that nothing on it or below it is updated.
/// Put this first among an object's components. No rule may depend on such an object.
class ForAudience : public Component {
public:
    void OnEnable() override {
        if (!Audience::IsThere()) object->SetActive(false);
    }
};

static const Registered<ForAudience> registeredForAudience;

} // namespace engine
