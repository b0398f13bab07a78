/*
 * Draws one cinema stage from its own copy of the entry, either at once through Display or as an
 * animation through Reveal. Both store the entry in `thisEntry`, from which ShowEntry, ShowPrize
 * and Cheer then work. The `opening` tween decides who draws: while it is active, Display leaves
 * the curtain and its contents to it, and taps are ignored.
 */
#include "game/cinema/screens/CinemaItem.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cinema/CinemaPrize.h"
#include "game/core/texts/AmountText.h"
#include "game/device/AudioManager.h"
#include "game/goods/RewardKind.h"
#include "game/ui/effects/Celebration.h"
#include "game/ui/effects/PopIn.h"
#include "game/ui/elements/RandomCardIcon.h"
#include "game/ui/kit/Parts.h"

static const engine::Registered<CinemaItem> registeredCinemaItem;

void CinemaItem::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("Claim", this, &CinemaItem::Claim);
}

void CinemaItem::Claim() {
    if (!opening.IsActive()) onTapped();
}

void CinemaItem::Display(const CinemaEntry& entry, bool isFree, bool canUnlock) {
    thisEntry = entry;
    isClosed = CinemaPrize::IsHidden(entry);
    // An entry that is hidden again ends a running animation, so the code below closes the curtain
    // at once.
    if (isClosed) opening.Kill();
    const Parts parts(*object);
    parts["Locked"].SetActive(canUnlock && !isFree);
    parts["Free"].SetActive(canUnlock && isFree);
    GetComponent<engine::Button>()->SetInteractable(canUnlock || CinemaPrize::IsClaimable(entry));
    // The running tween draws the rest itself and reads `thisEntry` when its turn comes, so it
    // shows the latest entry.
    if (opening.IsActive()) return;
    SetCurtain(isClosed ? 0 : 1);
    ShowEntry();
}

void CinemaItem::Reveal(const CinemaEntry& entry, float delay, bool withSuspense) {
    const auto tremble = [this](double share) {
        // The curtain opens by at most a tenth. As 19 is about six times pi, it twitches six
        // times, each time wider than before.
        SetCurtain(static_cast<float>(0.1 * share * std::abs(std::sin(share * 19))));
    };
    const auto part = [this](double share) { SetCurtain(static_cast<float>(share)); };
    opening = engine::Tween::Start(this).AppendInterval(delay);
    if (withSuspense) {
        opening.Append([] { AudioManager::PlaySFX("Chest_BeforeChestIsOpened"); });
        opening.Append(engine::Count(0, 1, suspenseSeconds, tremble).With(engine::Ease::Linear));
    }
    opening.Append([this, withSuspense] {
        ShowEntry();
        if (withSuspense || thisEntry.Unlocked) Cheer();
    });
    opening.Append(engine::Count(0, 1, 0.3f, part).With(engine::Ease::OutBack));
    // This comes after `opening` is set, so Display stores the entry but doesn't show it early. It
    // also marks the tile as no longer closed, so that the next update doesn't reveal it again.
    Display(entry, false, false);
}

void CinemaItem::SetCurtain(float openShare) {
    constexpr float gathered = 0.2f; // the share of its width that an open curtain keeps
    // An open share of 1 leaves a horizontal scale of 0.2, and the trembling's maximum of 0.1
    // leaves 0.92.
    for (const char* half : {"Stage/Left", "Stage/Right"})
        Parts(*object)[half].transform.SetLocalScale({1 - (1 - gathered) * openShare, 1, 1});
}

void CinemaItem::ShowEntry() {
    const Parts parts(*object);
    const bool isStrike = CinemaPrize::IsStrike(thisEntry), isPrize = !isClosed && !isStrike;
    const bool waits = CinemaPrize::IsClaimable(thisEntry);
    parts["Stage/Shown/Strike"].SetActive(isStrike);
    parts["Stage/Shown/Prize"].SetActive(isPrize);
    parts["Stage/Light"].SetActive(waits);
    parts["Unlocked"].SetActive(waits);
    parts["Claimed"].SetActive(isPrize && thisEntry.Claimed);
    parts["Missed"].SetActive(isPrize && !thisEntry.Unlocked);
    // Entries that wait to be claimed and claimed strikes keep full opacity, while claimed and
    // missed prizes are dimmed.
    parts.Get<engine::CanvasGroup>("Stage/Shown").alpha = waits || (isStrike && thisEntry.Claimed) ? 1 : 0.55f;
    if (isPrize) ShowPrize();
    if (!waits) parts.Get<Celebration>("Cheer").Hide();
}

void CinemaItem::ShowPrize() {
    const auto line = CinemaPrize::LineOf(thisEntry);
    const auto look = line ? RewardLook::Of(*line) : std::nullopt;
    const Parts prize{Parts(*object)["Stage/Shown/Prize"]};
    if (!look) {
        engine::Log::Error("Invalid entry type [{}] in Ad Cinema: {}", thisEntry.Type, thisEntry.Id);
        return Parts(*object)["Stage/Shown/Prize"].SetActive(false);
    }
    const bool isCard = !look->rarity.empty();
    prize["Card"].SetActive(isCard);
    if (isCard) prize.Get<RandomCardIcon>("Card").SetCardRarity(look->rarity);
    prize.Picture("Picture", engine::Picture(look->picture));
    // Chests and Legendary cards show their name. Others show an amount, such as "×3" for three
    // Rare cards.
    const bool isCounted = !CinemaPrize::IsChest(thisEntry) && look->rarity != "Legendary";
    prize.Text("Amount", isCounted ? LocText::Final(fmt::format("{}{}", isCard ? "×" : "", GroupedText(line->amount)))
                                   : look->name);
}

void CinemaItem::Cheer() {
    const Parts parts(*object);
    parts.Get<PopIn>("Stage/Shown").Play();
    if (CinemaPrize::IsStrike(thisEntry)) return AudioManager::PlaySFX("Match_LostLife");
    auto& celebration = parts.Get<Celebration>("Cheer");
    const auto cheer = [&](const RarityInfo& rarity) {
        AudioManager::PlaySFX(Celebration::SoundOf(rarity));
        celebration.Play(rarity);
    };
    const auto line = CinemaPrize::LineOf(thisEntry);
    // This type is checked before the line, so it gets the last rarity's cheer whatever chest its
    // Id names.
    if (thisEntry.Type == "ChestLegendary") return cheer(RarityInfo::all.back());
    if (line && line->Is("Card")) return cheer(RarityInfo::Of(line->rewardId));
    AudioManager::PlaySFX("UI_Reward");
    celebration.Play();
}
