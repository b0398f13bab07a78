#include "game/tutorial/lessons/NextMatchOverrides.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/fight/MatchRandom.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/match/TutorialHooks.h"
#include "game/battle/match/stakes/ChestCycle.h"
#include "game/battle/match/stakes/MatchSetup.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/opponents/recordings/CassettePlayer.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/tutorial/lessons/TutorialProfiles.h"
#include "game/tutorial/scripts/ScriptedRecording.h"

template <class T> static std::optional<T> TakeFirst(std::deque<T>& queue) {
    if (queue.empty()) return {};
    T first = std::move(queue.front());
    queue.pop_front();
    return first;
}

NextMatchOverrides& NextMatchOverrides::Instance() {
    static NextMatchOverrides overrides;
    return overrides;
}

void NextMatchOverrides::Connect() {
    MatchSetup::scriptOpponent = [this] { return ScriptOpponent(); };
    MatchSetup::onCompleted.Subscribe(MenuTutorialController::Instance().Get(), [this] { GameStartDequeue(); });
    TDCore::onMatchReadyE.Subscribe(MenuTutorialController::Instance().Get(), [this] { OnMatchReady(); });

    // Both functions first start the lessons that begin at this moment, because these may still queue something.
    ChestCycle::overrideChest = [this](int position) {
        MenuTutorialController::Raise(TriggerTiming::DetermineReward, {{std::to_string(position)}});
        return TakeFirst(chestCycleQueue);
    };
    ChestRolls::bonusCards = [this](const ChestInfo& chest) {
        MenuTutorialController::Raise(TriggerTiming::ChestOpened,
                                      {{std::to_string(static_cast<int>(chest.chestType))}});
        std::vector<ChestRolls::Bonus> cards;
        while (const auto next = TakeFirst(cardQueue)) cards.push_back({next->card, next->copies, isCardReplacement});
        isCardReplacement = false;
        return cards;
    };
}

void NextMatchOverrides::ClearQueues() {
    pvpAssetQueue.clear();
    coopAssetQueue.clear();
    chestCycleQueue.clear();
    cardQueue.clear();
    profileQueue.clear();
    loadoutQueue.clear();
    ClearRecordingQueue();
}

bool NextMatchOverrides::KeepsPagesBack() const {
    constexpr std::size_t pages = 5;
    return overrideMenuCanvasContent &&
           std::ranges::count(overrideMenuCanvasContent->isLive | std::views::take(pages), false) > 0;
}

// ---------------------------------------------------------------- the kind of match

std::optional<TutorialDB::TutorialAssetTiming> NextMatchOverrides::AssetTiming(bool isCoop) const {
    const auto& queue = isCoop ? coopAssetQueue : pvpAssetQueue;
    return queue.empty() ? std::nullopt : std::optional(queue.front().timing);
}

std::optional<std::string> NextMatchOverrides::TakeAsset(bool isCoop) {
    const auto dialog = TakeFirst(isCoop ? coopAssetQueue : pvpAssetQueue);
    return dialog ? std::optional(dialog->name) : std::nullopt;
}

// ---------------------------------------------------------------- the opponent

bool NextMatchOverrides::PlayCustomRecording() const {
    return !recordingQueue.empty() && !GameController::IsSpecialEventGame();
}

void NextMatchOverrides::ClearRecordingQueue() { recordingQueue.clear(); }

bool NextMatchOverrides::ScriptOpponent() {
    TutorialHooks::recordingFromQueue = usingOpponentOverride = usingLoadoutOverride = false;
    const MatchType type = GameController::match.type;
    if (GameController::IsTutorialGame()) {
        TutorialProfiles::SetTutorialProfiles(type == MatchType::Tutorial2, type == MatchType::CoopTutorial);
        return true;
    }
    if (GameController::IsMultiplayerGame()) return false; // if no player is found, the bot is set up separately
    TutorialHooks::recordingFromQueue = PlayCustomRecording() && AssignCustomRecording();
    if (!profileQueue.empty()) SetOpponentProfile();
    return TutorialHooks::recordingFromQueue || usingOpponentOverride;
}

bool NextMatchOverrides::AssignCustomRecording() {
    engine::Log::Info("MenuTutorialController is assigning a custom recording");
    try {
        const Recording& next = recordingQueue.front();
        CassettePlayer::SetRecording(GameController::match.opponent,
                                     LoadScriptedRecording(next.recording, next.metadata));
    } catch (...) {
        engine::Log::CurrentException("Loading a lesson's recording");
        recordingQueue.pop_front(); // otherwise, later matches would try to load it again
        return false;
    }
    engine::Log::Info("MenuTutorialController is done queuing a custom recording");
    return true;
}

void NextMatchOverrides::SetOpponentProfile() {
    MatchSide& opponent = GameController::match.opponent;
    const Profile& profile = profileQueue.front();
    if (!profile.nickname.empty()) opponent.name = profile.nickname;
    if (profile.trophies >= 0) opponent.trophies = profile.trophies;
    if (profile.avatar >= 0) opponent.avatar = profile.avatar;
    if (profile.critMultiplier >= 0) opponent.critMultiplier = profile.critMultiplier;
    if (profile.arena >= 0) opponent.arena = std::max(profile.arena - 1, 0);
    usingOpponentOverride = true;
    usingLoadoutOverride = !loadoutQueue.empty();
    if (usingLoadoutOverride && !opponent.recording)
        opponent.deck = loadoutQueue.front(); // unless it is a replay, which needs its own cards
}

void NextMatchOverrides::GameStartDequeue() {
    if (TutorialHooks::recordingFromQueue) TakeFirst(recordingQueue);
    if (std::exchange(usingOpponentOverride, false)) TakeFirst(profileQueue);
    if (std::exchange(usingLoadoutOverride, false)) TakeFirst(loadoutQueue);
    if (GameController::match.type == MatchType::Tutorial2) TutorialProfiles::LevelThePlayer();

    // These are taken only once per match, because the stake, the result and the screens all need the same values.
    TutorialHooks::economy = {TakeFirst(trophyGainQueue), TakeFirst(trophyLossQueue), TakeFirst(coinGainQueue),
                              TakeFirst(ticketGainQueue)};
}

void NextMatchOverrides::OnMatchReady() {
    using namespace TDCore;
    if (!GameController::CountsForPlayer()) return;
    if (const auto tickets = TutorialHooks::economy.tickets)
        SpawnManager::Instance()->tutorial.ticketOverride = *tickets;
    auto& chooseCard = TowerManager::Instance()->rules.chooseCard;
    if (boost.chance > 0 && !chooseCard) chooseCard = [this](bool /*isPurchase*/) { return CheckNewCardFeature(); };
}

// ---------------------------------------------------------------- a card that is drawn more often

void NextMatchOverrides::SetBoostedCard(int card, int chance, int decay, int backupCard) {
    const bool takesBackup = backupCard >= 0 && !Inventory::Instance()->IsPlayerInActiveRoster(card);
    boost = {takesBackup ? backupCard : card, chance, decay};
}

int NextMatchOverrides::CheckNewCardFeature() {
    if (boost.chance < 1 || TDCore::MatchRandom::Get().Range(0, 100) >= boost.chance) return -1;
    const int slot = GameController::match.player.SlotOf(boost.card);
    boost.chance -= boost.decay;
    if (slot < 0 || boost.chance <= 0) ClearBoostedCard();
    return slot;
}

// ---------------------------------------------------------------- rewards

ChestInfo NextMatchOverrides::WithBonusCards(ChestInfo chest) const {
    for (const BonusCard& bonus : cardQueue) {
        const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(bonus.card);
        if (card == nullptr) continue;
        int& guaranteed = chest.cards[RarityInfo::Of(card->rarity).Order()].guaranteed;
        guaranteed = isCardReplacement ? std::max(guaranteed, bonus.copies) : guaranteed + bonus.copies;
    }
    return chest;
}
