/*
 * Fills the row of an arena: its picture and rank, the cards it unlocks and the bosses met there.
 * SetDisplay creates the tiles once, while UpdateDisplay only changes the ribbon, the lock and the
 * text for what is missing. Whether the arena is reached depends on trophies alone and is worked
 * out anew on each call, so a tap on a card also gives the current answer.
 */
#include "game/progression/road/screens/ArenaRoadSectionThreshold.h"

#include "engine/core/Text.h"
#include "engine/scene/Layout.h"
#include "engine/text/Look.h"
#include "engine/ui/Image.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/core/texts/AmountText.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/arenas/screens/BossGateDisplay.h"
#include "game/progression/arenas/screens/MiniArenaWindow.h"
#include "game/progression/road/screens/RoadTexts.h"
#include "game/ui/cards/SmallCard.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/kit/Parts.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/notices/TooltipPrefab.h"
#include "game/ui/widgets/ArenaIconDisplay.h"

static const engine::Registered<ArenaRoadSectionThreshold> registeredArenaRoadSectionThreshold;

/// Returns the names and abilities of the gate's bosses, unless they are random.
static LocText BossExplained(const TDCore::BossArenaInfo::BossGate& gate) {
    // Random bosses have no names or hints of their own to look up, so one general text stands for
    // them.
    if (gate.bossName.starts_with("Random")) return "txtRoadRandomBosses";
    std::string text;
    // The name holds one or more text keys joined by underscores. For "A_B" this looks up A,
    // AHint, B and BHint, and puts each name in bold above its hint. Only the entries after the
    // first begin with a line break.
    for (const std::string_view boss : engine::text::Split(gate.bossName, '_'))
        text += fmt::format("{}<b>{}</b>\n{}", text.empty() ? "" : "\n", LocText(std::string(boss)).Get(),
                            LocText(std::string(boss) + "Hint").Get());
    return LocText::Final(text);
}

void ArenaRoadSectionThreshold::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("OnArenaIconClick", this, &ArenaRoadSectionThreshold::OnArenaIconClick);
}

bool ArenaRoadSectionThreshold::IsReached() const {
    return UserData::Instance()->TotalTrophies() >= sectionInfo.trophy;
}

void ArenaRoadSectionThreshold::SetDisplay() {
    const Parts plate(*object, "Plate");
    const ArenaInfo& arena = sectionInfo.thresholdInfo->arenaInfo;
    plate.Picture("Head/Island", engine::Picture(ArenaCatalog::Current().GetArenaPicture(arena.id)));
    plate.Text("Head/Ribbon/Name", LocText::Final(arena.Name()));
    plate.Get<ArenaIconDisplay>("Head/Rank").SetArena(arena.id);
    // Equality, not a minimum: the mark appears only on an arena that starts exactly at the reset
    // level.
    plate["Reset"].SetActive(sectionInfo.trophy == SeasonRollover::trophyResetLevel);
    // ShowCards and ShowBosses append tiles without removing earlier ones, so SetDisplay should
    // run only once for each row.
    ShowCards();
    ShowBosses();
}

void ArenaRoadSectionThreshold::UpdateDisplay(bool) {
    const Parts plate(*object, "Plate");
    plate.Picture("Head/Ribbon", engine::Picture(IsReached() ? "UI/ribbon" : "UI/ribbon_purple"));
    plate["Head/Lock"].SetActive(!IsReached());
    // The empty text removes the message once the arena is reached. Missing would otherwise go on
    // to talk about critical damage.
    plate.Text("Missing", IsReached() ? LocText() : RoadTexts::Missing(sectionInfo));
}

void ArenaRoadSectionThreshold::ShowCards() {
    const Parts plate(*object, "Plate");
    const std::vector<const PlayerInfoStatic*> cards = sectionInfo.thresholdInfo->UnlockedCards();
    // The title and the container are hidden together, so an arena without new cards leaves no
    // empty heading.
    for (const char* part : {"CardsTitle", "Cards"}) plate[part].SetActive(!cards.empty());
    for (const PlayerInfoStatic* card : cards) {
        engine::SceneObject& tile =
            *engine::Instantiate(engine::Layout::Template("road/UnlockedCard"), &plate["Cards"]);
        tile.GetComponent<SmallCard>()->Show(*card);
        tile.Find("Pass")->SetActive(card->VIPExclusive());
        // The handler keeps a reference to the tile. That holds because the button which calls it
        // is a component of this same tile.
        tile.GetComponent<NbButton>()->onClick.Subscribe(this, [this, card, &tile] { OnCardClick(*card, tile); });
    }
}

void ArenaRoadSectionThreshold::ShowBosses() {
    const Parts plate(*object, "Plate");
    const int arena = sectionInfo.thresholdInfo->arenaInfo.id;
    auto gates = TDCore::BossArenaInfo::BossesAtArena(arena);
    // Puts the bosses that first appear in this arena at the front and keeps the order within both
    // groups. For arena 3, gates with minimums 1, 3, 2, 3 become 3, 3, 1, 2.
    std::ranges::stable_partition(gates, [arena](const auto& gate) { return gate.arenaMin == arena; });
    for (const char* part : {"BossesTitle", "Bosses"}) plate[part].SetActive(!gates.empty());
    for (const TDCore::BossArenaInfo::BossGate& gate : gates) {
        engine::SceneObject& tile = *engine::Instantiate(engine::Layout::Template("road/Boss"), &plate["Bosses"]);
        tile.GetComponent<BossGateDisplay>()->Init(gate);
        // In arena 0 nothing is marked as new, although bosses may start there, since no arena
        // comes before it.
        tile.Find("New")->SetActive(arena > 0 && gate.arenaMin == arena);
        // The gate is captured by value because `gates` is a local list that is gone when the
        // player taps.
        tile.GetComponent<NbButton>()->onClick.Subscribe(
            this, [gate, &tile] { TooltipPrefab::Show(BossExplained(gate), tile); });
    }
}

void ArenaRoadSectionThreshold::OnCardClick(const PlayerInfoStatic& card, engine::SceneObject& tile) const {
    TooltipPrefab::Show(LocText::Final(fmt::format("<b>{}</b>\n{}", card.Name(), card.Description3())), tile);
    // The tooltip describes the card, and the toast adds how to get it: from chests once the arena
    // is reached, or by gaining the trophies before that.
    ToasterManager::Toast(IsReached() ? LocText("txtChanceInChests")
                                      : LocText("txtUnlocksAtTrophies", {GroupedText(sectionInfo.trophy)}));
}

void ArenaRoadSectionThreshold::OnArenaIconClick() {
    // The ribbon is passed along as the object that the small window belongs to.
    MiniArenaWindow::Show(sectionInfo.thresholdInfo->arenaInfo, Parts(*object)["Plate/Head/Ribbon"]);
}
