/*
 * Runs one floating text from `Show` until it deactivates itself. `Show` stores the start values
 * and sets what stays fixed, such as the font size. `ShowAge` then derives the position, colour
 * and scale from the age alone, once at the start and again on each update.
 */
#include "game/battle/screens/overlays/UITextOverlayItem.h"
#include "game/battle/match/GameControl.h"

#include "game/battle/screens/kit/UI.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/texts/LocalizationManager.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace TDCore {

static const engine::Registered<UITextOverlayItem> registeredUITextOverlayItem;

static constexpr float smallest = 0.7f, largest = 0.9f; // relative to the default size
static constexpr float fadeSeconds = 0.25f;

// Estimates a creep's hit points around the boss round, as the measure for `SizeOf`. In coop mode,
// boss round 1 gives 10 times the base and round 3 gives 13 times.
static float UsualCreepHP() {
    const SpawnManager& waves = *SpawnManager::Instance();
    if (GameControl::IsCoopMode())
        return waves.coop.coopBaseCreepHP * (static_cast<float>(waves.coop.coopBossRound) * 1.5f + 8.5f);
    const int round = SpawnManager::GetBossRound();
    return static_cast<float>(ForRound(waves.spawner.creepHPBase, round) +
                              ForRound(waves.spawner.creepHPIncrement, round) * waves.bosses.bossRoundWave);
}

/// Returns a text's relative size. Plain numbers grow with their share of a creep's hit points. Other texts have the
/// largest size.
static float SizeOf(const std::string& message) {
    int value = 0;
    const auto [end, error] = std::from_chars(message.data(), message.data() + message.size(), value);
    // The whole text must be a number that fits an int. "12%", "+5" and an empty text all get the
    // largest size.
    if (error != std::errc() || end != message.data() + message.size()) return largest;
    // With a usual creep of 100 hit points, 40 gives 0.8, while 35 or less gives 0.7 and 45 or
    // more gives 0.9. The lower bound of 1 prevents a division by zero.
    return std::clamp(2 * static_cast<float>(value) / std::max(1.0f, UsualCreepHP()), smallest, largest);
}

void UITextOverlayItem::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("label", label)("critSplash", critSplash)("defaultFontSize", defaultFontSize)("animCurve", animCurve);
}

void UITextOverlayItem::Show(const std::string& message, const glm::vec3& place, const glm::vec3& drift, bool critical,
                             const engine::Color& colour) {
    startPos = place;
    direction = drift;
    isCritical = critical;
    textColour = colour;
    age = 0;
    const float size = SizeOf(message);
    // Maps the sizes 0.7 to 0.9 onto 0.5 to 1, so a size of 0.8 gives a splash scale of 0.75.
    splashScale = std::lerp(0.5f, 1.0f, (size - smallest) / (largest - smallest));
    label->SetFontSize(defaultFontSize * size);
    label->SetText(LocalizationManager::HasText(message) ? LocalizationManager::GetTextWithTag(message) : message);
    critSplash->object->SetActive(isCritical);
    // The item is already among its parent's children, so the last index is their number minus 1.
    if (isCritical) object->SetSiblingIndex(static_cast<int>(object->Parent()->Children().size()) - 1);
    object->SetActive(true);
    // Applies age 0 now, so that a reused item doesn't keep the place and the faded colour of its
    // last text.
    ShowAge();
}

void UITextOverlayItem::OnUpdate() {
    age += engine::Time::Delta();
    ShowAge();
}

void UITextOverlayItem::ShowAge() {
    const float left = (isCritical ? 0.75f : 0.5f) - age;
    if (left <= 0) return object->SetActive(false);
    const float alpha = std::min(1.0f, left / fadeSeconds);
    // The text keeps its full colour until the last quarter of a second, then darkens while
    // `alpha` falls. At the end, about 0.61 of the light is left for a critical text and 0.29 for
    // a normal one.
    const float light = std::exp(-(isCritical ? 2.0f : 5.0f) * std::max(0.0f, fadeSeconds - left));
    UI::PlaceOver(*object, startPos + direction * (isCritical ? age : 1.2f * age));
    label->color = textColour * engine::Color{light, light, light, alpha};
    // Over its whole life, a critical text grows to nearly 1.375 and a normal one shrinks to
    // nearly 0.625.
    label->Transform().SetLocalScale(1 + (isCritical ? 0.5f : -0.75f) * age);
    critSplash->color.a = alpha * animCurve.At(1 - left);
    critSplash->Transform().SetLocalScale(splashScale + 0.6f * age);
}

} // namespace TDCore
