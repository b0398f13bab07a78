// Lesson events that need no screen, such as gifts and preparations for the next match.

#include "game/battle/match/stakes/ChestCycle.h"
#include "game/economy/Rewards.h"
#include "game/persistence/prefs/NbPrefs.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/chests/ChestSaveContainer.h"
#include "game/quests/QuestManager.h"
#include "game/tutorial/lessons/LessonEffects.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/NextMatchOverrides.h"
#include "game/tutorial/lessons/TutorialReports.h"

namespace rule_effects {
namespace {

using Event = const LessonEvent&;
using Type = TutorialDB::TutorialEventType;

NextMatchOverrides& Next() { return NextMatchOverrides::Instance(); }

// ---------------------------------------------------------------- the next match

void QueueDialog(std::deque<NextMatchOverrides::Dialog>& queue, const ScriptParams& p) {
    if (p.Has(2)) queue.push_back({p[0], p.LooseName(1, TutorialDB::TutorialAssetTiming::Default)});
}

void ForceGame(Event e) {
    Next().forcedMatchType = e.params.LooseName(0, MatchType::Tutorial2);
    e.lesson.OnAdvance([] { Next().forcedMatchType.reset(); });
}

void BoostCardChance(Event e) {
    const ScriptParams& p = e.params;
    if (!p.Has(5)) return;
    Next().SetBoostedCard(p.Int(0), p.Int(1), p.Int(2), p.Int(4));
    if (p.Bool(3)) e.lesson.OnAdvance([] { Next().ClearBoostedCard(); });
}

void QueueCassette(Event e) {
    const ScriptParams& p = e.params;
    if (p.Has(4)) Next().recordingQueue.push_back({p[0], p[1], p.Float(2), p.Bool(3)});
    else if (p.Has(2)) Next().recordingQueue.push_back({p[0], p[1]});
}

void QueueOpponent(Event e) {
    const ScriptParams& p = e.params;
    Next().profileQueue.push_back({p.at(0), p.Int(1), p.Int(2), p.Float(3), p.Int(4)});
    if (!p.LooseBool(5)) return;
    std::vector<MatchCard>& deck = Next().loadoutQueue.emplace_back();
    for (int slot = 0; slot < MatchSide::deckSize; ++slot)
        deck.push_back({.id = p.LooseInt(6 + 2 * slot), .level = p.LooseInt(7 + 2 * slot)});
}

void OverrideEconomyGrant(Event e) {
    for (std::size_t i = 0; auto* queue : {&Next().trophyGainQueue, &Next().coinGainQueue, &Next().ticketGainQueue})
        if (const int amount = e.params.Int(i++, -1); amount >= 0) queue->push_back(amount);
}

void OverrideMenuCanvasContent(Event e) {
    if (!e.params.Has(6)) return;
    NextMatchOverrides::MenuContent content{.startingPage = e.params.LooseInt(5)};
    for (std::size_t page = 0; page < e.params.size(); ++page) content.isLive.push_back(e.params.LooseBool(page));
    Next().overrideMenuCanvasContent = std::move(content);
}

// ---------------------------------------------------------------- gifts

void GrantGameWinChest(Event e) {
    if (ChestSaveContainer::Instance()->NumOccupiedSlots() >= e.params.Int(1, 0)) return;
    for (int left = e.params.Int(0, 0); left > 0; --left)
        ChestCycle::DetermineAndGrantReward(UserData::Instance()->Arena());
}

void BonusCardsInChest(Event e) {
    if (!e.params.Has(2)) return;
    const std::vector<int> cards = e.params.Ints(0), copies = e.params.Ints(1);
    for (std::size_t i = 0; i < std::min(cards.size(), copies.size()); ++i)
        Next().cardQueue.push_back({cards[i], copies[i]});
    if (e.params.Has(3)) Next().isCardReplacement = e.params.LooseBool(2);
}

void AddCustomQuest(Event e) {
    const ScriptParams& p = e.params;
    if (!p.Has(13)) return;
    QuestManager::Instance()->AddCustomQuest({.insertIndex = p.Int(0),
                                              .tracking = p.Int(1),
                                              .category = p.Name<QuestCategory>(2),
                                              .type = p.Name<QuestType>(3),
                                              .target = p.Int(4),
                                              .progress = p.Int(5),
                                              .description = p[6],
                                              .premiumRewards = p.Int(7),
                                              .freemiumRewards = p.Int(8),
                                              .specificIDs = p[9],
                                              .specificNames = p[10],
                                              .gameEndReset = p.Bool(11),
                                              .gameLossReset = p.Bool(12)});
}

void SetMinTrophies(Event e) {
    UserData& player = *UserData::Instance();
    if (player.TotalTrophies() < e.params.Int(0)) player.SetTotalTrophyAmount(e.params.Int(0));
}

void SetPlayerPref(Event e) {
    const ScriptParams& p = e.params;
    switch (p.Name<TutorialDB::VariableType>(1)) {
    case TutorialDB::VariableType::Int: return NbPrefs::SetInt(p[0], p.Int(2));
    case TutorialDB::VariableType::Float: return NbPrefs::SetFloat(p[0], p.Float(2));
    case TutorialDB::VariableType::String: return NbPrefs::SetString(p[0], p.at(2));
    }
}

void Nothing(Event) {}

const LessonEffects effects{
    LessonEffects::Kind::Rule,
    {
        {Type::None, &Nothing},
        {Type::SkipMainMenu, &Nothing},
        {Type::AlertDDOL, &Nothing},
        {Type::WaitForUnlock, &Nothing},
        {Type::SkipTutorials, [](Event) { MenuTutorialController::Instance()->SkipAllTutorials(); }},
        {Type::FlagTutorialDDOL, [](Event) { MenuTutorialController::DDOLFlagged = true; }},
        {Type::FlagAsVisual, [](Event e) { e.lesson.isVisual = e.params.LooseBool(0, e.lesson.isVisual); }},
        {Type::SendTrackingEvent, [](Event e) { Report::TutorialStepReached(e.params.Text(0)); }},
        {Type::SetPlayerPref, &SetPlayerPref},

        {Type::RunTutorialAsset, [](Event e) { QueueDialog(Next().pvpAssetQueue, e.params); }},
        {Type::RunCoopTutorialAsset, [](Event e) { QueueDialog(Next().coopAssetQueue, e.params); }},
        {Type::ForceGame, &ForceGame},
        {Type::BoostCardChance, &BoostCardChance},
        {Type::EndBoostCard, [](Event) { Next().ClearBoostedCard(); }},
        {Type::QueueCassette, &QueueCassette},
        {Type::QueueOpponent, &QueueOpponent},
        {Type::OverrideEconomyGrant, &OverrideEconomyGrant},
        {Type::OverrideTrophyLoss, [](Event e) { Next().trophyLossQueue.push_back(e.params.Int(0, 0)); }},
        {Type::OverrideGameWinChest,
         [](Event e) { Next().chestCycleQueue.push_back(Chests::ChestType{e.params.Int(0, 0)}); }},
        {Type::OverrideMenuCanvasContent, &OverrideMenuCanvasContent},

        {Type::GrantGameWinChest, &GrantGameWinChest},
        {Type::BonusCardsInChest, &BonusCardsInChest},
        {Type::AddCustomQuest, &AddCustomQuest},
        {Type::SetMinTrophies, &SetMinTrophies},
        {Type::SetCoopTickets, [](Event e) { PlayerPrefsHandler::SetGoalTarget(e.params.Int(0, 0)); }},
        {Type::GrantGems, [](Event e) { Rewards::GrantSilently({RewardLine::Gems(e.params.Int(0, 0))}); }},
    }};

} // namespace
} // namespace rule_effects
