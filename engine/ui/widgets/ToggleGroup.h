#pragma once

#include "engine/scene/Component.h"

namespace engine {

class Toggle;

/// Of the toggles below, one at a time is on.
class ToggleGroup : public Component {
public:
    bool allowNone = false; ///< The one that is on can be switched off.

    Toggle* Chosen() const; ///< None when all are off.
    void Describe(Fields& f) override;

private:
    friend class Toggle;
    void TurnOffOthers(const Toggle& chosen, bool silently) const;
    std::vector<Toggle*> Members() const;
};

} // namespace engine
