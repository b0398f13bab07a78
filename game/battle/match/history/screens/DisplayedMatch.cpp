#include "game/battle/match/history/screens/DisplayedMatch.h"

#include "engine/ui/widgets/Slider.h"
#include "game/battle/match/GameController.h"
#include "game/battle/screens/hud/HealthBar.h"
#include "game/battle/screens/kit/UI.h"
#include "game/cards/skills/screens/LevelPerkBadge.h"
#include "game/core/texts/AmountText.h"
#include "game/cosmetics/CosmeticResources.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"

#include <fmt/core.h>

static const engine::Registered<DisplayedSide> registeredSide;
static const engine::Registered<DisplayedMatch> registeredDisplayedMatch;

/// Returns `otherwise` if the list is too short. The lists of a record come from a file and may differ in length.
template <class T> static T EntryOr(const std::vector<T>& list, std::size_t index, T otherwise) {
    return index < list.size() ? list[index] : otherwise;
}

/// Returns the most damage that a single card dealt, on either side.
static float MostDamage(const MatchData& record) {
    float most = 0;
    for (const MatchData::Side* side : {&record.player, &record.opponent})
        for (const float damage : side->towerDamage) most = std::max(most, damage);
    return most;
}

void DisplayedSide::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("isPlayer", isPlayer)("nameText", nameText)("avatar", avatar)("frame", frame);
    f("trophiesText", trophiesText)("critText", critText)("hearts", hearts)("roster", roster);
}

void DisplayedSide::Show(const MatchData& record) {
    const MatchData::Side& side = isPlayer ? record.player : record.opponent;
    const bool isCoop = GameController::MatchIsCoop(record.type);
    if (!isPlayer) TextStyles::ShowUsername(*nameText, side.name, side.isVip);
    const int avatarId = isPlayer ? UserData::Instance()->CurrentAvatar() : record.opponentAvatar;
    if (const AvatarCosmetic* known = CosmeticResources::GetAvatar(avatarId)) avatar->SetPicture(known->picture);
    frame->SetPicture(isPlayer || isCoop ? "UI/frame_player" : "UI/frame_opponent");
    trophiesText->SetText(GroupedText(side.trophies));
    critText->object->SetActive(side.crit > 0);
    critText->SetText(fmt::format("{:.0f}%", side.crit * 100));
    // Nobody's lives are known if the player won the duel after its end (see `UnsettledDuel`).
    hearts->object->SetActive(!isCoop && record.player.life + record.opponent.life > 0);
    hearts->SetHealth(side.life);

    const float mostDamage = MostDamage(record);
    for (std::size_t slot = 0; slot < roster->Children().size(); ++slot) {
        engine::SceneObject& tile = *roster->Child(slot);
        const int cardId = EntryOr(side.towerIDs, slot, -1);
        const PlayerInfoStatic* card = TDCore::UI::FindCard(cardId);
        tile.SetActive(card != nullptr);
        if (card == nullptr) continue;
        tile.GetComponentInChildren<SmallCard>()->Show(*card, EntryOr(side.towerLevels, slot, 0));
        tile.GetComponent<TDCore::LevelPerkBadge>()->UpdateVisuals(EntryOr(side.towerPerks, slot, -1));
        const auto performance = std::ranges::find(side.performanceID, cardId) - side.performanceID.begin();
        const int percent = EntryOr(side.towerPercent, performance, 0);
        const engine::SceneObject& share = *tile.Find("Share");
        share.GetComponent<engine::Slider>()->SetValue(static_cast<float>(percent) / 100);
        share.GetComponentInChildren<engine::Label>()->SetText(fmt::format("{}%", percent));
        share.Find("Best")->SetActive(mostDamage > 0 && EntryOr(side.towerDamage, performance, 0.0f) == mostDamage);
    }
}

void DisplayedMatch::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("resultText", resultText)("typeText", typeText)("waveText", waveText)("trophyDiff", trophyDiff);
    f("banner", banner)("player", player)("opponent", opponent);
}

void DisplayedMatch::PopulateData(const MatchData& record) {
    const bool isCoop = GameController::MatchIsCoop(record.type);
    const bool isWon = record.result == MatchResult::Win, isLost = record.result == MatchResult::Lose;
    typeText->Show(isCoop ? "txtHistoryCoop" : "txtHistoryPvp");
    banner->SetPicture(isCoop ? "UI/bar_blue" : isWon ? "UI/bar_green" : isLost ? "UI/bar_red" : "UI/bar_violet");
    resultText->object->SetActive(!isCoop);
    resultText->Show(isWon                                ? "txtHistoryVictory"
                     : isLost                             ? "txtDefeat"
                     : record.result == MatchResult::Draw ? "txtHistoryDraw"
                                                          : "txtHistoryNone");
    waveText->object->SetActive(isCoop);
    waveText->Show({"txtWaveNumber", {std::to_string(record.waveCount)}});
    trophyDiff->object->SetActive(!isCoop);
    trophyDiff->SetText(fmt::format("{}{}", record.trophyDiff > 0 ? "+" : "", record.trophyDiff));
    player->Show(record);
    opponent->Show(record);
}
