#include "game/social/leaderboards/screens/LeaderboardEntry.h"

#include "engine/text/Look.h"
#include "engine/text/Unicode.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/skills/screens/LevelPerkBadge.h"
#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/social/names/NameChoice.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"

static const engine::Registered<LeaderboardEntry> registeredLeaderboardEntry;

void LeaderboardEntry::PopulateData(const LeaderboardEntryData& entry, int place) {
    ShowPlace(place, entry.nickname == UserData::Instance()->Nickname());
    ShowSide("First", entry.nickname, entry.trophies, entry.isVip, entry.deck);
}

void LeaderboardEntry::PopulateData(const CoopLeaderboardEntryData& run, int place) {
    const std::string& own = UserData::Instance()->Nickname();
    ShowPlace(place, run.p1.name == own || run.p2.name == own);
    Parts(*object).Text("Wave/Amount", LocText::Final(std::to_string(run.wave)));
    ShowSide("First", run.p1.name, run.p1.trophies, run.p1.isVip, run.p1.deck);
    ShowSide("Below/Second", run.p2.name, run.p2.trophies, run.p2.isVip, run.p2.deck);
}

void LeaderboardEntry::ShowPlace(int place, bool isOwn) {
    static constexpr std::array medals{"Social/medal_gold", "Social/medal_silver", "Social/medal_bronze"};
    const bool isOnPodium = place <= std::ssize(medals);
    const Parts parts(*object);
    GetComponent<engine::Image>()->SetPicture(isOwn ? "UI/panel_player" : "UI/tile");
    parts.Picture("Place/Medal", engine::Picture(isOnPodium ? medals.at(place - 1) : "Social/medal_plain"));
    parts["Place/Glow"].SetActive(isOnPodium);
    parts["Place/Shine"].SetActive(isOnPodium);
    parts.Text("Place/Number", LocText::Final(std::to_string(place)));
}

void LeaderboardEntry::ShowSide(const char* side, const std::string& name, int trophies, bool isVip,
                                const LeaderboardDeck& deck) {
    constexpr int highestLevel = 99;
    const Parts parts(*object, side);
    const std::u32string letters = engine::unicode::Decode(name).substr(0, NameChoice::MaxNameLength);
    TextStyles::ShowUsername(parts.Get<LocalizedTMPro>("Name"), engine::unicode::Encode(letters), isVip);
    parts.Text("Trophies/Amount", LocText::Final(GroupedText(trophies)));
    for (std::size_t slot = 0; slot < LeaderboardDeck::size; ++slot) {
        engine::SceneObject& tile = *parts["Deck"].Child(slot);
        const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(deck.cards[slot]);
        tile.SetActive(card != nullptr);
        if (card == nullptr) continue;
        tile.GetComponentInChildren<SmallCard>(true)->Show(*card, std::min(deck.levels[slot], highestLevel));
        Parts(tile)["SkillPlate"].SetActive(false); // may be left from the player who was in this row before
        tile.GetComponent<TDCore::LevelPerkBadge>()->UpdateVisuals(deck.perks[slot]);
    }
}
