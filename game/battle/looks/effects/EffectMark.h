#pragma once

#include "engine/world/SpriteRenderer.h"

namespace TDCore {

/// A mark that many status effects share. It shows the icon of the effect that it stands for.
class EffectMark : public engine::Component {
public:
    void SetIcon(const engine::Picture& picture) const { icon->picture = picture; }

    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::SpriteRenderer> icon;
};

} // namespace TDCore
