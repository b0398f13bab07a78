#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

class ArenaIconDisplay;
class LocalizedTMPro;
class StaticRosterDisplay;

namespace TDCore {

/// Shows who plays one side of the match, using the parts that the layout has.
class Duelist : public engine::Component {
public:
    bool isPlayer = true;

    void Show();
    void Describe(engine::Fields& f) override;
    void OnEnable() override { Show(); }

private:
    engine::Ref<engine::Image> avatar, frame;
    engine::Ref<engine::Image> plate; ///< Behind the other side's portrait, in the style of an enemy or of a partner.
    engine::Ref<engine::Image> flag;  ///< Only shown for a stranger.
    engine::Ref<LocalizedTMPro> nameText;
    engine::Ref<engine::Label> trophiesText, criticalText, levelText;
    engine::Ref<ArenaIconDisplay> arenaDisplay;
    engine::Ref<StaticRosterDisplay> roster;
};

} // namespace TDCore
