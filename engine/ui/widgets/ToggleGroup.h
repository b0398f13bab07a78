#pragma once

#include "engine/scene/Component.h"

namespace engine {

class Toggle;

/// Allows only one of the toggles below it to be on at a time.
class ToggleGroup : public Component {
public:
    bool allowNone = false; ///< Whether the player can switch off the toggle that is on.

    Toggle* Chosen() const; ///< Returns nullptr if all are off.
    void Describe(Fields& f) override;

private:
    friend class Toggle;
    void TurnOffOthers(const Toggle& chosen, bool silently) const;
    std::vector<Toggle*> Members() const;
};

} // namespace engine
