#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/CanvasGroup.h"

/// One value for each of the four shapes of a screen.
template <class T> struct ByOrientation {
    T phonePortrait{}, phoneLandscape{}, tabletPortrait{}, tabletLandscape{};

    const T& For(bool isPhone, bool isVertical) const {
        if (isPhone) return isVertical ? phonePortrait : phoneLandscape;
        return isVertical ? tabletPortrait : tabletLandscape;
    }
};

/// A field of any component that changes with the orientation.
template <class T> struct OrientationKeyData {
    engine::Ref<engine::SceneObject> object; ///< With `component`, the name of its class: whose field it is.
    std::string component, propertyName;
    ByOrientation<T> values;

    void Describe(engine::Fields& f) {
        f("object", object)("component", component)("propertyName", propertyName);
        f("phonePortraitValue", values.phonePortrait)("phoneLandscapeValue", values.phoneLandscape);
        f("tabletPortraitValue", values.tabletPortrait)("tabletLandscapeValue", values.tabletLandscape);
    }
};
using OrientationUpdaterKeyData = OrientationKeyData<float>;
using OrientationUpdaterKeyDataVector2 = OrientationKeyData<glm::vec2>;

/// Gives an element a layout for upright and lying phones and tablets, and moves it over when the screen turns.
class OrientationUpdater : public engine::Component {
public:
    struct Placement {
        glm::vec2 anchoredPosition{0}, sizeDelta{0}, anchorMin{0}, anchorMax{0};
    };
    ByOrientation<Placement> placements;
    bool useAnchors = true, useAnchoredPositionAndSize = false, lockAnchorsToSafeArea = false;
    std::vector<engine::Ref<engine::CanvasGroup>> canvasGroupsToFadeOutDuringTransition;
    std::vector<OrientationUpdaterKeyData> additionalKeyData;
    std::vector<OrientationUpdaterKeyDataVector2> additionalVector2KeyData;

    void ApplyCurrentOrientation();
    void OnDeviceOrientationChanged(bool isVertical);

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnStart() override { ApplyCurrentOrientation(); }
    void OnDisable() override;

private:
    /// A field on its way.
    struct Key {
        engine::Ref<engine::Component> component;
        std::string propertyName;
        bool isPair;
        glm::vec2 from, to;
    };
    struct Move {
        Placement from, to;
        std::vector<Key> keys;
    };
    Move MoveTo(bool isVertical) const;
    template <class T>
    void AddKeys(const std::vector<OrientationKeyData<T>>& entries, bool isVertical, Move& move) const;
    glm::vec2 NearestAnchorInSafeArea(glm::vec2 anchor) const;
    /// From 0 to 1; single numbers follow a curve that goes beyond.
    void Show(const Move& move, float way);
    void EndTransition();

    std::vector<float> canvasGroupsPrevAlpha; ///< While a transition runs.
    engine::Tween transition;
};
