#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"

/// Puts one plain colour behind the game, for whoever films it.
class MarketingDebug : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> disableObjects; ///< They stay hidden for the rest of the scene.
    engine::Ref<engine::SceneObject> DebugBGParent;
    bool is3DBackground = false; ///< In the world; otherwise an image that fills its parent.

    // Where it lies in the world: each of these that isn't zero, and else as the reference does.
    glm::vec3 customPosition{0}, customRotation{0}, customScale{0};
    engine::Ref<engine::SceneObject> referenceTransform;
    int sortOrder = 0;

    void ShowBlueDebugBG() { CreateDebugBG({0, 30 / 255.0f, 1, 1}); }
    void ShowGreenDebugBG() { CreateDebugBG({0, 1, 18 / 255.0f, 1}); }
    void ShowPurpleDebugBG() { CreateDebugBG({1, 0, 246 / 255.0f, 1}); }
    void ShowYellowDebugBG() { CreateDebugBG({1, 240 / 255.0f, 0, 1}); }
    void CreateDebugBG(const engine::Color& color);
    static void ClearPlayerPrefs();

    void Describe(engine::Fields& f) override;

private:
    void PlaceInWorld(const engine::Color& color);

    engine::Ref<engine::SceneObject> currentDebugBG;
};
