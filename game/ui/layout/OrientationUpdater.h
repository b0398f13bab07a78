#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/CanvasGroup.h"

/// One value for each combination of device and orientation.
template <class T> struct ByOrientation {
    T phonePortrait{}, phoneLandscape{}, tabletPortrait{}, tabletLandscape{};

    const T& For(bool isPhone, bool isVertical) const {
        if (isPhone) return isVertical ? phonePortrait : phoneLandscape;
        return isVertical ? tabletPortrait : tabletLandscape;
    }
};

/// A field of any component whose value depends on the orientation.
template <class T> struct OrientationKeyData {
    /// The object that contains the component. `component` is the component's class name.
    engine::Ref<engine::SceneObject> object;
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

/// Gives an element a layout for each kind of device and orientation, and moves it when the screen is rotated.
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
    /// A field that is being animated.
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
    /// Shows the element at a point of the transition. `way` goes from 0 to 1, but an easing curve may exceed this
    /// range. Only fields with a single number then also exceed their final value.
    void Show(const Move& move, float way);
    void EndTransition();

    std::vector<float> canvasGroupsPrevAlpha; ///< Only filled while a transition is running.
    engine::Tween transition;
};
