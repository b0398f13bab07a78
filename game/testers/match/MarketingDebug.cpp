/*
 * Puts a plain coloured background into the scene, either as an image under a parent or as a
 * sprite in the world. Tester actions look up the component and call one of its colour methods,
 * which all end in `CreateDebugBG`. That method replaces the earlier background, checks the
 * settings, hides the listed objects and then builds the new one. A separate action deletes the
 * prefs.
 */
#include "game/testers/match/MarketingDebug.h"

#include "engine/platform/Prefs.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Image.h"
#include "engine/world/SpriteRenderer.h"
#include "game/core/testers/Option.h"

namespace {

const engine::Registered<MarketingDebug> registeredMarketingDebug;

// Treats a vector as unset if it is shorter than about 0.00001, since the squared length is
// compared. A length of 0.001 gives 0.000001 and counts as given. A position at the exact origin
// can therefore come only from `referenceTransform`.
bool IsGiven(const glm::vec3& custom) { return glm::dot(custom, custom) >= 1e-10f; }

testers::Action BackgroundAction(const char* name, void (MarketingDebug::*show)()) {
    // The component is looked up at each tap, because the scene may have changed since the action
    // was registered.
    return {"Marketing Debug", name, [show] {
                if (auto* found = engine::SceneManager::FindFirst<MarketingDebug>()) (found->*show)();
                else engine::Log::Warning("MarketingDebug component not found in the scene.");
            }};
}

const testers::Action marketingActions[] = {
    BackgroundAction("SetBGColorGreen", &MarketingDebug::ShowGreenDebugBG),
    BackgroundAction("SetBGColorBlue", &MarketingDebug::ShowBlueDebugBG),
    BackgroundAction("SetBGColorPurple", &MarketingDebug::ShowPurpleDebugBG),
    BackgroundAction("SetBGColorYellow", &MarketingDebug::ShowYellowDebugBG),
    {"Saves", "ClearPlayerPrefs", &MarketingDebug::ClearPlayerPrefs, {.asks = "Deletes the prefs of this device."}},
};

} // namespace

void MarketingDebug::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("disableObjects", disableObjects)("DebugBGParent", DebugBGParent)("is3DBackground", is3DBackground);
    f("customPosition", customPosition)("customRotation", customRotation)("customScale", customScale);
    f("referenceTransform", referenceTransform)("sortOrder", sortOrder);
}

void MarketingDebug::ClearPlayerPrefs() {
    engine::Log::Info("Clearing PlayerPrefs");
    engine::Prefs::DeleteAll();
}

void MarketingDebug::CreateDebugBG(const engine::Color& color) {
    // The old background goes first, so it disappears even when a check below stops the new one.
    engine::Destroy(currentDebugBG);
    // In the world, one custom value or a reference is enough. The parent is checked only for the
    // image, so a world object may be created without one.
    if (is3DBackground && !referenceTransform && !IsGiven(customPosition) && !IsGiven(customRotation) &&
        !IsGiven(customScale))
        return engine::Log::Warning("No transform assigned for 3D background (set either "
                                    "customPosition/customRotation/customScale or referenceTransform).");
    if (!is3DBackground && !DebugBGParent) return engine::Log::Warning("DebugBGParent is not assigned.");

    // Runs after the checks, so that a wrong setup doesn't hide objects without showing a
    // background.
    for (const auto& hidden : disableObjects)
        if (hidden) hidden->SetActive(false);
    currentDebugBG = engine::SceneObject::Create("DebugBG", DebugBGParent.Get());
    if (is3DBackground) return PlaceInWorld(color);
    auto& image = *currentDebugBG->AddComponent<engine::Image>();
    image.plain = true;
    // Lets touches through to whatever else is there.
    image.touchable = false;
    image.color = color;
}

void MarketingDebug::PlaceInWorld(const engine::Color& color) {
    engine::Transform& place = currentDebugBG->transform;
    // The reference is applied first, so that custom values can replace parts of it. Each replaces
    // the whole vector: a reference at (1, 2, 3) with a `customPosition` of (0, 0, 5) gives (0, 0,
    // 5), not (1, 2, 5).
    if (referenceTransform) {
        place.SetPosition(referenceTransform->transform.Position());
        place.SetRotation(referenceTransform->transform.Rotation());
        place.SetLocalScale(referenceTransform->transform.LocalScale());
    }
    if (IsGiven(customPosition)) place.SetPosition(customPosition);
    if (IsGiven(customRotation)) place.SetAngles(customRotation);
    if (IsGiven(customScale)) place.SetLocalScale(customScale);

    auto& sprite = *currentDebugBG->AddComponent<engine::SpriteRenderer>();
    sprite.picture = engine::Picture("Themes/Plain");
    // At 1 by 1, the sprite's extent is left to the object's scale.
    sprite.size = {1, 1};
    sprite.color = color;
    sprite.order = sortOrder;
}
