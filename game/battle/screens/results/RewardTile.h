#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

class LocalizedTMPro;
class LocText;

namespace TDCore {

/// One thing that the player has won or lost in a match. A new amount is counted up or down from the previous one.
class RewardTile : public engine::Component {
public:
    void ShowAmount(int amount, bool isBoosted = false);
    void ShowThing(const std::string& picture, const LocText& name, bool isGrey);

    void Describe(engine::Fields& f) override;

private:
    void SetAmount(float amount);

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> amountText;
    engine::Ref<LocalizedTMPro> caption;
    engine::Ref<engine::SceneObject> boostMark;
    float shownAmount = 0;
    engine::Tween counting;
};

} // namespace TDCore
