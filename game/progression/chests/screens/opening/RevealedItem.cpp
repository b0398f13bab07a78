#include "game/progression/chests/screens/opening/RevealedItem.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Motions.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/world/ParticleSystem.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/LocText.h"
#include "game/device/AudioManager.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/effects/Celebration.h"

#include <cmath>

using engine::Ease;
using engine::RealSeconds;
using engine::Tween;

static const engine::Registered<RevealedItem> registeredRevealedItem;

void RevealedItem::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("epicBuildUp", epicBuildUp)("legendaryBuildUp", legendaryBuildUp);
    f("prize", prize)("picture", picture)("cardBack", cardBack)("cardFace", cardFace)("celebration", celebration);
    f("aura", aura)("darkness", darkness)("flash", flash)("gathering", gathering);
    f("cardFacts", cardFacts)("cardNew", cardNew)("cardUpgradeable", cardUpgradeable)("about", about);
    f("currencyCount", currencyCount)("cardCountText", cardCountText)("rarityText", rarityText);
    f("descriptionText", descriptionText)("progressText", progressText);
    f("progressBar", progressBar)("progressFill", progressFill);
}

void RevealedItem::Hide() {
    moving.Complete();
    counting.Kill();
    celebration->Hide();
    for (const auto& part : {cardFacts, cardNew, cardUpgradeable}) part->SetActive(false);
    for (engine::SceneObject* part : {picture->object, cardBack->object, cardFace->object, currencyCount->object})
        part->SetActive(false);
}

// ---------------------------------------------------------------- the animation

engine::Routine RevealedItem::Show(ChestItem item, const engine::RectTransform& from) {
    constexpr float flight = 0.22f;
    const glm::vec2 place = prize->AnchoredPosition();
    if (item.card == nullptr) picture->SetPicture(item.picture);
    (item.card != nullptr ? cardBack : picture)->object->SetActive(true);
    prize->Transform().SetPosition(glm::vec3(from.ScreenRect().Center(), 0));
    prize->Transform().SetLocalScale(0.2f);
    moving = Tween::Start(this, AnchorTo(*prize, place, flight).With(Ease::OutCubic))
                 .Join(ScaleTo(*prize->object, 1, flight).With(Ease::OutBack));
    co_await RealSeconds(flight);
    moving.Complete();

    if (item.IsSpecial()) co_await BuildUp(*item.Rarity());
    if (item.card != nullptr) co_await Turn(*item.card);
    else celebration->Play();
    AudioManager::PlaySFX(item.sound);
    TellOf(item);
    // Quick taps must neither skip the best items unseen nor make the screen flash more than three times a second.
    co_await RealSeconds(item.IsSpecial() ? 0.7 : 0.6);
}

/// Light builds up behind the card, which shakes more and more. For a legendary card, everything else gets dark.
engine::Routine RevealedItem::BuildUp(const RarityInfo& rarity) {
    const bool isLegendary = rarity.type == CardType::Legendary;
    const float seconds = isLegendary ? legendaryBuildUp : epicBuildUp;
    const engine::Color color = Celebration::ColorOf(rarity);
    AudioManager::PlaySFX(isLegendary ? "Chest_LegendaryComes" : "Chest_EpicComes");
    gathering->SetStartColor(Lerp(color, {}, 0.4f));
    gathering->object->SetActive(true);
    aura->object->SetActive(true);
    darkness->object->SetActive(isLegendary);
    const auto tremble = [this, color, seconds](double way) {
        const auto share = static_cast<float>(way);
        prize->Transform().SetLocalAngles({0, 0, 3 * share * std::sin(share * seconds * 55)});
        prize->Transform().SetLocalScale(1 + 0.16f * share * seconds);
        aura->color = color.WithAlpha(std::min(1.0f, 0.3f + share));
        aura->Transform().SetLocalScale(0.6f + 0.4f * share);
        darkness->color.a = std::min(0.9f, 3 * share);
    };
    tremble(0);
    moving = Tween::Start(this, engine::Count(0, 1, seconds, tremble).With(Ease::Linear));
    co_await RealSeconds(seconds);

    moving.Kill();
    prize->Transform().SetLocalAngles({0, 0, 0});
    for (engine::SceneObject* part : {gathering->object, aura->object, darkness->object}) part->SetActive(false);
    flash->object->SetActive(true);
    flash->color = Lerp(color, {}, 0.7f).WithAlpha(isLegendary ? 1 : 0.4f);
    Tween::Start(this, AlphaTo(*flash, 0, 0.45f)).OnComplete([this] { flash->object->SetActive(false); });
}

engine::Routine RevealedItem::Turn(const PlayerInfoStatic& card) {
    constexpr float toEdge = 0.07f;
    moving = Tween::Start(this, ScaleTo(*prize->object, {0.02f, 1.1f, 1}, toEdge).With(Ease::InQuad));
    co_await RealSeconds(toEdge);
    moving.Complete();
    cardBack->object->SetActive(false);
    cardFace->object->SetActive(true);
    cardFace->Show(card);
    celebration->Play(RarityInfo::Of(card.rarity));
    moving = Tween::Start(this, ScaleTo(*prize->object, 1, 0.25f).With(Ease::OutBack));
}

// ---------------------------------------------------------------- texts about the item

void RevealedItem::TellOf(const ChestItem& item) {
    if (item.card == nullptr) {
        currencyCount->SetText(item.caption);
        return currencyCount->object->SetActive(true);
    }
    cardFacts->SetActive(true);
    cardCountText->SetText(fmt::format("{}x {}", item.copies, item.card->Name()));
    rarityText->SetText(item.card->Rarity());
    rarityText->color = Lerp(Celebration::ColorOf(*item.Rarity()), {}, 0.35f);
    cardNew->SetActive(item.isNew);
    about->SetActive(item.isNew);
    progressBar->object->SetActive(!item.isNew);
    if (item.isNew) descriptionText->SetText(item.card->Description3());
    else CountCopies(item);
}

void RevealedItem::CountCopies(const ChestItem& item) {
    const PlayerInfoStatic* card = item.card;
    const int before = std::max(0, card->CardCount() - item.copies);
    const auto show = [this, card](double copies) { ShowCopies(*card, static_cast<int>(std::lround(copies))); };
    show(before);
    counting = Tween::Start(this).AppendInterval(0.15f).Append(engine::Count(before, card->CardCount(), 0.5f, show));
}

void RevealedItem::ShowCopies(const PlayerInfoStatic& card, int copies) {
    const int needed = card.GetUpgradeCardCost();
    const bool isTop = card.IsMaxLevel(), isEnough = !isTop && copies >= needed;
    progressBar->SetValueSilently(isTop || isEnough ? 1 : static_cast<float>(copies) / static_cast<float>(needed));
    progressFill->SetPicture(isTop ? "UI/bar_gold" : isEnough ? "UI/bar_green" : "UI/bar_blue");
    progressText->SetText(isTop ? LocText("txtMaxLevel").Get() : GroupedText(copies) + "/" + GroupedText(needed));
    cardUpgradeable->SetActive(isEnough);
}
