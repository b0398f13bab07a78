#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

class LocalizedTMPro;

namespace TDCore {

/// Buys a tower when pressed, or says that hammers are missing. Shows the price of the next tower. On a full board, the
/// button says whether a merge would make room.
class UIBuildButton : public engine::Component {
public:
    /// Returns whether the player has enough hammers and room for a tower.
    static bool CanBuild();

    void OnBuildButton();

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override { UpdateBuildButton(); }

private:
    void UpdateBuildButton();
    void SuggestBuilding();

    engine::Ref<engine::Button> button;
    engine::Ref<engine::Label> costText;
    engine::Ref<engine::SceneObject> cardIconOverlay, buildButtonShine;
    engine::Ref<engine::SceneObject> refusal; ///< Shakes when hammers are missing.
    engine::Ref<engine::SceneObject> buildFace, fullFace;
    engine::Ref<LocalizedTMPro> fullText;
    engine::Tween shaking;
    int towersBuilt = 0;
};

} // namespace TDCore
