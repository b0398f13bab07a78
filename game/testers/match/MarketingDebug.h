#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"

/// Shows a plain colour behind the game, so that videos of it can be edited.
class MarketingDebug : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> disableObjects; ///< They stay hidden for the rest of the scene.
    engine::Ref<engine::SceneObject> DebugBGParent;
    /// If true, the colour is an object in the world. If false, it is an image that fills its parent.
    bool is3DBackground = false;

    // The place of the coloured object in the world. Each value that isn't zero replaces that of `referenceTransform`.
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
