/*
 * Fills a reward tile with either a picture and a name or a signed number that runs from the value
 * last shown to the new one, easing out over 0.7 seconds.
 */
#include "game/battle/screens/results/RewardTile.h"

#include "engine/text/Look.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <cmath>
#include <fmt/core.h>

namespace TDCore {

static const engine::Registered<RewardTile> registeredRewardTile;

void RewardTile::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("icon", icon)("amountText", amountText)("caption", caption)("boostMark", boostMark);
}

void RewardTile::ShowAmount(int amount, bool isBoosted) {
    object->SetActive(true);
    boostMark->SetActive(isBoosted);
    amountText->color = engine::Look::ColorNamed(amount < 0 ? "dangerLight" : "text");
    SetAmount(shownAmount);
    // An interrupted count leaves shownAmount where it stood, so the next one goes on from there:
    // stopped at 12 on the way to 30, a new target of 20 is counted from 12.
    counting.Kill();
    const auto show = [this](double shown) { SetAmount(static_cast<float>(shown)); };
    counting = engine::Tween::Start(this, engine::Count(shownAmount, amount, 0.7f, show).With(engine::Ease::OutCubic));
}

void RewardTile::SetAmount(float amount) {
    shownAmount = amount;
    amountText->SetText(fmt::format("{:+}", std::lround(amount)));
}

void RewardTile::ShowThing(const std::string& picture, const LocText& name, bool isGrey) {
    object->SetActive(true);
    icon->SetPicture(picture);
    icon->greyscale = isGrey;
    caption->Show(name);
}

} // namespace TDCore
